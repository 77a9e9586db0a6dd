// What the store asks for its products, in the player's money. Known once the store has answered.
#pragma once
#include <string>

bool ArePricesKnown();
std::string getIAPPriceText(const std::string& key, const std::string& default_value = "");
float getIAPPriceInt(const std::string& key);  // 0 for an unknown one
