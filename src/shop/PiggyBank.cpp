#include "shop/PiggyBank.h"

#include <algorithm>

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char *EndTimeKey = "COUNT_DOWN_TIMER_PIGGYBANK", *EndedKey = "Buy_piggy_bank",
                     *GemsKey = "gemCollect", *EnabledKey = "OpenPiggy";
constexpr const char* Expired = "Ok";  // "OK" means that it was bought

void BeginOrEnd() {
    const int64_t left = SecondsToEnd(EndTimeKey), duration = int64_t{3600} * GameSetting.TimePiggy;
    if (left > 0 && Storage().GetString(EndedKey) == Expired)
        UserDataUtils::DeleteKey(EndedKey);  // the clock was ahead when it expired
    bool isTooLong = left > duration;        // the clock was ahead when it began
    if (GameSetting.OpenPiggy && (!Storage().HasKey(EndTimeKey) || isTooLong) && !Storage().HasKey(EndedKey))
        UserDataUtils::SetString(EndTimeKey, (Now() + duration).Text());
    if (Storage().HasKey(EndTimeKey) && !Storage().HasKey(EndedKey) && SecondsToEnd(EndTimeKey) == 0)
        UserDataUtils::SetString(EndedKey, Expired);
}

void BeginAnew() {  // with each new restaurant, if the last one was bought or has expired
    const Restaurant* restaurant = FindRestaurant(GameSetting.IDRestaurant);
    bool isFirstLevel = restaurant && restaurant->id != 1 && GameSetting.Num_Levels == restaurant->firstLevel;
    if (!isFirstLevel || !Storage().HasKey(EndedKey)) return;
    for (const char* key : {EndedKey, GemsKey, EndTimeKey, "Open_Piggy_min", "Open_Piggy_max"})
        UserDataUtils::DeleteKey(key);
}

void AddGems() {
    int gems = PiggyBank::Gems();
    if (gems >= GameSetting.GemPiggyMax) return;
    bool belowMinimum = gems < GameSetting.GemPiggyMin;
    int newGems = belowMinimum ? gems + GameSetting.GemColPiggy1
                               : std::min(gems + GameSetting.GemColPiggy2, GameSetting.GemPiggyMax);
    GameSetting.CollectPiggy = true;
    GameSetting.GemCollectPiggy = newGems - gems;
    UserDataUtils::SetInt(GemsKey, newGems);
}
}  // namespace

int PiggyBank::Gems() { return Storage().GetInt(GemsKey); }

int PiggyBank::SecondsLeft() { return SecondsToEnd(EndTimeKey); }

bool PiggyBank::IsRunning() { return !Storage().HasKey(EndedKey) && SecondsLeft() > 0; }
bool PiggyBank::CanBeBought() { return !Storage().HasKey(EndedKey) && Gems() >= GameSetting.GemPiggyMin; }

void PiggyBank::Update() {
    if (Storage().GetInt(EnabledKey, -1) != GameSetting.OpenPiggy)
        UserDataUtils::SetInt(EnabledKey, GameSetting.OpenPiggy);  // remembered for starts without internet
    BeginOrEnd();
}

void PiggyBank::RecordWin() {
    BeginAnew();
    BeginOrEnd();
    if (Storage().HasKey(EndTimeKey) && !Storage().HasKey(EndedKey)) AddGems();
}
