#include "state/GameConstan.h"

#include <charconv>

#include "platform/store/KeyValueStore.h"
#include "state/Outside.h"
#include "state/Restaurants.h"

GameConstanState GameConstan;

namespace {
// Splits a text into whole numbers: "1.0.9" gives 1, 0, 9. Returns nullopt if one of them isn't a number.
std::optional<std::vector<int>> Numbers(const std::string& text, char mark) {
    std::vector<int> numbers;
    const char *at = text.data(), *end = at + text.size();
    while (true) {
        int number = 0;
        auto [next, error] = std::from_chars(at, end, number);
        if (error != std::errc()) return {};
        numbers.push_back(number);
        if (next == end) return numbers;
        if (*next != mark) return {};
        at = next + 1;
    }
}
}  // namespace

bool GameConstanState::HasInternet() { return Outside.HasInternet(); }

bool GameConstanState::compareString(const std::string& oldVersion, const std::string& newVersion) {
    auto was = Numbers(oldVersion, '.'), is = Numbers(newVersion, '.');
    return was && is && *is > *was;  // 1.2.0 comes after 1.2
}

std::string GameConstanState::getMaxLevelPassed() {
    auto best = Numbers(Store().GetString("MAX_LEVEL"), '-');
    return best && best->size() == 2 ? _getLevel(best->front(), best->back()) : "1-1";
}

std::string GameConstanState::_getLevel(int level, int rank) {
    return std::to_string(InItsWorld(level).level) + "-" + std::to_string(rank);
}

void GameConstanState::CheckIDAdmob(const std::map<std::string, std::string>* lstInfo) {
    auto told = [&](const char* name) -> const std::string* {
        if (!lstInfo) return nullptr;
        auto found = lstInfo->find(name);
        return found == lstInfo->end() ? nullptr : &found->second;
    };
    KeyValueStore& store = Store();
    if (auto* edition = told("idadmob");
        edition && (!store.HasKey("idadmob") || store.GetString("idadmob") != *edition))
        store.Batch([&] {
            for (auto [name, key] : {std::pair{"android_interstitial", "id_interstitial"},
                                     {"android_reward", "id_reward"},
                                     {"android_iron_source_key", "iron_source_key"}})
                if (auto* id = told(name)) store.SetString(key, *id);
            if (auto* mediation = told("mediation_type"))
                if (auto number = Numbers(*mediation, ' '); number && number->size() == 1)
                    store.SetInt("mediation_type", number->front());
            store.SetString("idadmob", *edition);
        });

    auto stored = [&](const char* key) {
        return store.HasKey(key) ? std::optional(store.GetString(key)) : std::nullopt;
    };
    AdSettings ads{stored("id_interstitial"), stored("id_reward"), stored("iron_source_key"), {}};
    if (store.HasKey("mediation_type")) ads.mediation = store.GetInt("mediation_type");
    Outside.StartAds(ads);
}
