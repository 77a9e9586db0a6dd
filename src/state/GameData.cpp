#include "state/GameData.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "platform/storage/KeyValueStore.h"
#include "state/BoosterTable.h"
#include "state/Common.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "state/UserDataUtils.h"

GameDataState GameData;

namespace {
// Returns the bonus in percent, or 0 if the current outfit gives another kind of bonus. "TYPE_USE_BURGER" stores
// which bonus the outfit gives: the key under which the percentage is stored. Despite "BURGER" in the keys, outfits
// count in all restaurants.
float OutfitBonus(const std::string& bonusKey) {
    return Storage().GetString(GameData.ActiveBonusKey) == bonusKey ? Storage().GetFloat(bonusKey) : 0;
}

std::string OutfitKey(int id) { return "IS_BOUGHT_CHARACTER_BURGER" + std::to_string(id); }
}  // namespace

StoredBoosterCount::operator int() const {
    constexpr int MaxCount = 1'000'000;  // a damaged saved game could contain any number
    return std::clamp(
        Storage().GetInt(BoosterRows[boosterNumber - 1].countKey, GameDataState::DEFAULT_BOOST_QUANTITY),
        -MaxCount, MaxCount);
}

StoredBoosterCount& StoredBoosterCount::operator=(int count) {
    UserDataUtils::SetInt(BoosterRows[boosterNumber - 1].countKey, count);  // also queues it for the game server
    return *this;
}

StoredBoosterCount& GameDataState::BoosterCount(int number) {
    if (number < 1 || number > BoosterKindCount)
        throw std::out_of_range("there is no booster " + std::to_string(number));
    // These are other objects than the fields such as boostTimer, but they read and write the same stored values.
    static std::map<int, StoredBoosterCount> counts;
    return counts.try_emplace(number, number).first->second;
}

int GameDataState::OnGetLevel() {
    int level = LevelProgress::CurrentLevel(GameSetting.IDWorldMap);
    const World* world = FindWorld(GameSetting.IDWorldMap);
    return world ? std::min(level, world->levelCount) : level;  // a damaged saved game could contain a higher level
}

bool GameDataState::IsBoughtCharacter(int id) { return Storage().HasKey(OutfitKey(id)); }

void GameDataState::OnSaveBoughtCharacter(int id) {
    UserDataUtils::SetInt(OutfitKey(id), 0);  // only whether the key exists matters
    Storage().Flush();
}

int GameDataState::OnGetUseCharacter() { return Storage().GetInt("USE_CHARACTER_BURGER"); }
void GameDataState::OnSetUseCharacter(int id) { UserDataUtils::SetInt("USE_CHARACTER_BURGER", id); }

float GameDataState::OnGetDeltaSpeed() {
    // Despite the name, this is a time: the seconds that the chef saves on each step across the walking grid.
    return Common.TimeWalkChar * OutfitBonus("DELTA_SPEED_CHARACTER_BURGER") / 100;
}
float GameDataState::OnGetDeltaTimeWait() {
    return GameSetting.TIME_CUS * OutfitBonus("DELTA_CUSTOMER_PATIENCE_BURGER") / 100;
}
float GameDataState::OnGetDeltaTipCombo() { return OutfitBonus("DELTA_TIPS_BURGER"); }

std::string GameDataState::UserFacebookEmail() { return Storage().GetString("USER_FACEBOOK_EMAIL"); }
void GameDataState::SetUserFacebookEmail(const std::string& address) {
    UserDataUtils::SetString("USER_FACEBOOK_EMAIL", address);
}
bool GameDataState::IsNewsletterSubscriber() { return Storage().HasKey("isSubscriber"); }
void GameDataState::SubscribeToNewsletter() { UserDataUtils::SetInt("isSubscriber", 1); }
