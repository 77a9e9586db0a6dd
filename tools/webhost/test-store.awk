# Writes the price list of the test store. The prices in shop.txt are rounded up: 5 becomes 4.99.
# In a KeysIAP sheet, ID 1 lists the product names and ID 3 their prices, with the same row numbers.
BEGIN { FS = "[ \t]*[|][ \t]*" }
/^sheet/ { split($0, fields, " "); sheet = fields[2]; id = fields[4] }
/^[0-9]/ && sheet ~ /^KeysIAP/ {
    split($1, fields, " ")
    key = sheet fields[1]
    if (id == 1) product[key] = $2
    else if (product[key]) list = list (list ? ",\n" : "") sprintf("  \"%s\": %.2f", product[key], $2 - 0.01)
}
END { printf "{ \"currency\": \"USD\", \"prices\": {\n%s } }\n", list }
