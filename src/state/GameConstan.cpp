#include "state/GameConstan.h"

#include <charconv>
#include <optional>
#include <system_error>
#include <utility>
#include <vector>

#include "platform/storage/KeyValueStore.h"
#include "state/AppHooks.h"
#include "state/Restaurants.h"
#include "state/StoredKeys.h"

GameConstanState GameConstan;

namespace {
// Splits a text into whole numbers: "1.0.9" gives 1, 0, 9. Returns nullopt if one of them isn't a number.
std::optional<std::vector<int>> SplitNumbers(const std::string& text, char separator) {
    std::vector<int> numbers;
    const char *position = text.data(), *end = position + text.size();
    while (true) {
        int number = 0;
        auto [next, error] = std::from_chars(position, end, number);
        if (error != std::errc()) return {};
        numbers.push_back(number);
        if (next == end) return numbers;
        if (*next != separator) return {};
        position = next + 1;
    }
}
}  // namespace

bool GameConstanState::HasInternet() { return AppHooks.HasInternet(); }

bool GameConstanState::compareString(const std::string& oldVersion, const std::string& newVersion) {
    auto oldNumbers = SplitNumbers(oldVersion, '.'), newNumbers = SplitNumbers(newVersion, '.');
    return oldNumbers && newNumbers && *newNumbers > *oldNumbers;  // 1.2.0 comes after 1.2
}

std::string GameConstanState::getMaxLevelPassed() {
    // The stored text numbers the levels of all worlds consecutively: "82-2" is level 12 of world 2 and gives
    // "12-2".
    auto best = SplitNumbers(Storage().GetString(BestLevelKey), '-');
    return best && best->size() == 2 ? _getLevel(best->front(), best->back()) : "1-1";
}

std::string GameConstanState::_getLevel(int globalLevel, int star) {
    return std::to_string(ToWorldLevel(globalLevel).level) + "-" + std::to_string(star);
}

void GameConstanState::CheckIDAdmob(const std::map<std::string, std::string>* remoteSettings) {
    auto findSetting = [&](const char* name) -> const std::string* {
        if (!remoteSettings) return nullptr;
        auto found = remoteSettings->find(name);
        return found == remoteSettings->end() ? nullptr : &found->second;
    };
    KeyValueStore& storage = Storage();
    // "idadmob" is the version of the ad settings. They are stored again only when it changes.
    if (auto* version = findSetting("idadmob");
        version && (!storage.HasKey("idadmob") || storage.GetString("idadmob") != *version))
        storage.Batch([&] {
            for (auto [name, key] : {std::pair{"android_interstitial", "id_interstitial"},
                                     {"android_reward", "id_reward"},
                                     {"android_iron_source_key", "iron_source_key"}})
                if (auto* id = findSetting(name)) storage.SetString(key, *id);
            // The mediation type is stored only if it is a single whole number.
            if (auto* mediation = findSetting("mediation_type"))
                if (auto number = SplitNumbers(*mediation, ' '); number && number->size() == 1)
                    storage.SetInt("mediation_type", number->front());
            storage.SetString("idadmob", *version);
        });

    auto stored = [&](const char* key) {
        return storage.HasKey(key) ? std::optional(storage.GetString(key)) : std::nullopt;
    };
    AdSettings ads{.interstitial = stored("id_interstitial"),
                   .reward = stored("id_reward"),
                   .ironSource = stored("iron_source_key"),
                   .mediation = {}};
    if (storage.HasKey("mediation_type")) ads.mediation = storage.GetInt("mediation_type");
    AppHooks.StartAds(ads);
}
