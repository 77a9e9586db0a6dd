# Writes the price list of the test store from shop.txt, which has round prices: 5 there becomes 4.99.
# Each KeysIAP sheet has several parts with the same row numbers: ID 1 lists the names of the products, ID 3 their
# prices.
BEGIN { FS = "[ \t]*[|][ \t]*" }
/^sheet/ { split($0, fields, " "); sheet = fields[2]; id = fields[4] }
/^[0-9]/ && sheet ~ /^KeysIAP/ {
    split($1, fields, " ")
    key = sheet fields[1]
    if (id == 1) product[key] = $2
    else if (product[key]) list = list (list ? ",\n" : "") sprintf("  \"%s\": %.2f", product[key], $2 - 0.01)
}
END { printf "{ \"currency\": \"USD\", \"prices\": {\n%s } }\n", list }
