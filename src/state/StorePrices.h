// The app store's prices in the player's currency. They are unknown until the app store has answered.
#pragma once
#include <string>

bool ArePricesKnown();
std::string getIAPPriceText(const std::string& key, const std::string& default_value = "");
float getIAPPriceInt(const std::string& key);  // 0 if the price is unknown
