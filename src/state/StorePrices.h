// The app store's prices in the player's currency. They are unknown until the app store has answered. `key` is the
// product's id in the app store, such as GameConstan.IAP_10_GEMS.
#pragma once
#include <string>

bool ArePricesKnown();
std::string getIAPPriceText(const std::string& key, const std::string& default_value = "");
float getIAPPriceInt(const std::string& key);  // the price as a number, with decimals; 0 if it is unknown
