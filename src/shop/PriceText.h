// Store prices as the player reads them: "$4.99", "₫1,149,000".
#pragma once
#include <string>

std::string GetCurrencySymbol(const std::string& code);  // the code itself if there is no symbol, or our fonts lack it
std::string PriceText(double price, const std::string& currency);
