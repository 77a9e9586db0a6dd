#include "state/StorePrices.h"

#include "state/GameSetting.h"

bool ArePricesKnown() { return !GameSetting.localPriceDictionary.empty(); }

std::string getIAPPriceText(const std::string& key, const std::string& default_value) {
    auto known = GameSetting.localPriceDictionary.find(key);
    return known == GameSetting.localPriceDictionary.end() ? default_value : known->second;
}

float getIAPPriceInt(const std::string& key) {
    auto known = GameSetting._priceDictionary.find(key);
    return known == GameSetting._priceDictionary.end() ? 0 : known->second;
}
