// Formats app store prices for display: "$4.99", "₫1,149,000".
#pragma once
#include <string>

std::string GetCurrencySymbol(const std::string& code);  // or the code if there is no symbol, or our fonts lack it
std::string PriceText(double price, const std::string& currency);
