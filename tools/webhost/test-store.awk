# Writes the price list of the test store from the whole prices in shop.txt: 5 becomes 4.99.
# Row 1 of a KeysIAP sheet names the products, row 3 has their prices in the same positions.
BEGIN { FS = "[ \t]*[|][ \t]*" }
/^sheet/ { split($0, words, " "); sheet = words[2]; row = words[4] }
/^[0-9]/ && sheet ~ /^KeysIAP/ {
    split($1, words, " ")
    place = sheet words[1]
    if (row == 1) product[place] = $2
    else if (product[place]) list = list (list ? ",\n" : "") sprintf("  \"%s\": %.2f", product[place], $2 - 0.01)
}
END { printf "{ \"currency\": \"USD\", \"prices\": {\n%s } }\n", list }
