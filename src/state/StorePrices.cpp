/*
 * Answers price queries from two separate maps in GameSetting, one of texts and one of numbers.
 */
#include "state/StorePrices.h"

#include "state/GameSetting.h"

bool ArePricesKnown() { return !GameSetting.localPriceDictionary.empty(); }

// `key` is the product's id in the app store.
std::string getIAPPriceText(const std::string& key, const std::string& default_value) {
    // Unlike operator[], find() adds no entry for an unknown key, which would make
    // ArePricesKnown() return true.
    auto found = GameSetting.localPriceDictionary.find(key);
    return found == GameSetting.localPriceDictionary.end() ? default_value : found->second;
}

float getIAPPriceInt(const std::string& key) {
    auto found = GameSetting._priceDictionary.find(key);
    return found == GameSetting._priceDictionary.end() ? 0 : found->second;
}
