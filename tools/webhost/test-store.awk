# The price list of the store for testers, from the shop's own whole prices: 5 becomes 4.99.
# Row 1 of a sheet of keys names the products, row 3 their prices, in the same positions.
BEGIN { FS = "[ \t]*[|][ \t]*" }
/^sheet/ { split($0, words, " "); sheet = words[2]; row = words[4] }
/^[0-9]/ && sheet ~ /^KeysIAP/ {
    split($1, words, " ")
    place = sheet words[1]
    if (row == 1) product[place] = $2
    else if (product[place]) list = list (list ? ",\n" : "") sprintf("  \"%s\": %.2f", product[place], $2 - 0.01)
}
END { printf "{ \"currency\": \"USD\", \"prices\": {\n%s } }\n", list }
