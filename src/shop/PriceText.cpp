#include "shop/PriceText.h"

#include <cmath>
#include <map>

// Currencies that are missing here show their code. Our fonts lack some symbols, such as those of the hryvnia, the
// tenge and the lari.
std::string GetCurrencySymbol(const std::string& code) {
    static const std::map<std::string, std::string> symbols{
        {"ALL", "Lek"},  {"ARS", "$"},   {"AUD", "$"},   {"AZN", "man."}, {"BAM", "KM"},   {"BGN", "лв."},
        {"BND", "$"},    {"BOB", "Bs"},  {"BRL", "R$"},  {"BYR", "р."},   {"BZD", "BZ$"},  {"CAD", "$"},
        {"CHF", "fr."},  {"CLP", "$"},   {"CNY", "¥"},   {"COP", "$"},    {"CRC", "₡"},    {"CSD", "Din."},
        {"CZK", "Kč"},   {"DKK", "kr."}, {"DOP", "RD$"}, {"EEK", "kr"},   {"EUR", "€"},    {"GBP", "£"},
        {"GTQ", "Q"},    {"HKD", "HK$"}, {"HNL", "L."},  {"HRK", "kn"},   {"HUF", "Ft"},   {"IDR", "Rp"},
        {"ILS", "₪"},    {"INR", "रु"},   {"ISK", "kr."}, {"JMD", "J$"},   {"JPY", "¥"},    {"KES", "S"},
        {"KGS", "сом"},  {"KRW", "₩"},   {"LAK", "₭"},   {"LKR", "Rs."},  {"LTL", "Lt"},   {"LVL", "Ls"},
        {"MKD", "ден."}, {"MNT", "₮"},   {"MVR", "Rf."}, {"MXN", "$"},    {"MYR", "RM"},   {"NIO", "C$"},
        {"NOK", "kr"},   {"NPR", "रु"},   {"NZD", "$"},   {"PAB", "B/."},  {"PEN", "S/."},  {"PHP", "₱"},
        {"PKR", "Rs"},   {"PLN", "zł"},  {"PYG", "Gs"},  {"RON", "lei"},  {"RSD", "Din."}, {"RUB", "р."},
        {"SEK", "kr"},   {"SGD", "$"},   {"THB", "฿"},   {"TJS", "т.р."}, {"TMT", "m."},   {"TRY", "TL"},
        {"TTD", "TT$"},  {"TWD", "NT$"}, {"USD", "$"},   {"UYU", "$U"},   {"UZS", "so'm"}, {"VEF", "Bs. F."},
        {"VND", "₫"},    {"ZAR", "R"},   {"ZWL", "Z$"},
    };
    auto symbol = symbols.find(code);
    return symbol == symbols.end() ? code : symbol->second;
}

// `currency` is a code such as "USD". Whole amounts are shown without decimals, but deliberately with at least two
// digits: "$05".
std::string PriceText(double price, const std::string& currency) {
    auto cents = std::llround(price * 100);
    std::string units = std::to_string(cents / 100), decimals = std::to_string(cents % 100);
    bool isWhole = cents % 100 == 0;
    if (isWhole && units.size() < 2) units = "0" + units;
    for (auto position = static_cast<int>(units.size()) - 3; position > 0; position -= 3)
        units.insert(static_cast<size_t>(position), ",");
    return GetCurrencySymbol(currency) + units + (isWhole ? "" : (decimals.size() < 2 ? ".0" : ".") + decimals);
}
