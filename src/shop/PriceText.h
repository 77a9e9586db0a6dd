// What the store asks, as the player reads it: "$4.99", "₫1,149,000".
#pragma once
#include <string>

std::string GetCurrencySymbol(const std::string& code);  // the code itself if there is no sign, or our fonts lack it
std::string PriceText(double price, const std::string& currency);
