// Formats app store prices for display: "$4.99", "₫1,149,000".
#pragma once
#include <string>

std::string GetCurrencySymbol(const std::string& code);  // "$" for "USD"; the code if the symbol is unknown
std::string PriceText(double price, const std::string& currency);
