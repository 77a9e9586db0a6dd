#include "shop/PiggyBank.h"

#include <algorithm>
#include <cstdint>

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
// Stored keys. They are read with Storage(), but written with UserDataUtils, which also syncs them with the game
// server.
constexpr const char *EndTimeKey = "COUNT_DOWN_TIMER_PIGGYBANK", *GemsKey = "gemCollect";
using PiggyBank::EndedKey;
constexpr const char* ExpiredValue = "Ok";  // of EndedKey; "OK" means that the piggy bank was bought

int64_t DurationSeconds() { return int64_t{3600} * GameSetting.TimePiggy; }  // TimePiggy is in hours

void StartOrExpire() {
    if (PiggyBank::SecondsLeft() > 0 && Storage().GetString(EndedKey) == ExpiredValue)
        UserDataUtils::DeleteKey(EndedKey);  // the device's clock was ahead when it expired
    if (GameSetting.OpenPiggy && !Storage().HasKey(EndTimeKey) && !Storage().HasKey(EndedKey))
        UserDataUtils::SetString(EndTimeKey, (Now() + DurationSeconds()).ToString());
    if (Storage().HasKey(EndTimeKey) && !Storage().HasKey(EndedKey) && PiggyBank::SecondsLeft() == 0)
        UserDataUtils::SetString(EndedKey, ExpiredValue);
}

// A win in the first level of any restaurant but the donut shop, even a repeated one, clears a piggy bank that was
// bought or has expired, so that another can start.
void ResetAfterFirstLevel() {
    const Restaurant* restaurant = FindRestaurant(GameSetting.IDRestaurant);
    bool isFirstLevel = restaurant && restaurant->id != 1 && GameSetting.Num_Levels == restaurant->firstLevel;
    if (!isFirstLevel || !Storage().HasKey(EndedKey)) return;
    // The last two keys say that the map has already offered the piggy bank at its minimum and maximum.
    for (const char* key : {EndedKey, GemsKey, EndTimeKey, PiggyBank::MinOfferedKey, PiggyBank::MaxOfferedKey})
        UserDataUtils::DeleteKey(key);
}

// A win adds GemColPiggy1 gems until the piggy bank holds enough to be bought, and GemColPiggy2 after that.
void AddGems() {
    int gems = PiggyBank::Gems();
    if (gems >= GameSetting.GemPiggyMax) return;
    bool isBelowMinimum = gems < GameSetting.GemPiggyMin;
    int newTotal = isBelowMinimum ? gems + GameSetting.GemColPiggy1
                                  : std::min(gems + GameSetting.GemColPiggy2, GameSetting.GemPiggyMax);
    GameSetting.CollectPiggy = true;  // the map then shows how the new gems arrive
    GameSetting.GemCollectPiggy = newTotal - gems;
    UserDataUtils::SetInt(GemsKey, newTotal);
}
}  // namespace

int PiggyBank::Gems() { return Storage().GetInt(GemsKey); }

int PiggyBank::SecondsLeft() { return SecondsUntilEnd(EndTimeKey, DurationSeconds()); }

bool PiggyBank::IsRunning() { return !Storage().HasKey(EndedKey) && SecondsLeft() > 0; }
bool PiggyBank::CanBeBought() { return !Storage().HasKey(EndedKey) && Gems() >= GameSetting.GemPiggyMin; }

void PiggyBank::Update() {
    if (Storage().GetInt(EnabledKey, -1) != GameSetting.OpenPiggy)
        UserDataUtils::SetInt(EnabledKey, GameSetting.OpenPiggy);  // remembered for starts without internet
    StartOrExpire();
}

void PiggyBank::RecordWin() {
    ResetAfterFirstLevel();
    StartOrExpire();
    if (Storage().HasKey(EndTimeKey) && !Storage().HasKey(EndedKey)) AddGems();
}
