// The store's prices in the player's currency. They are known once the store has answered.
#pragma once
#include <string>

bool ArePricesKnown();
std::string getIAPPriceText(const std::string& key, const std::string& default_value = "");
float getIAPPriceInt(const std::string& key);  // 0 for an unknown one
