#include "shop/PiggyBank.h"

#include <algorithm>

#include "platform/store/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char *Timer = "COUNT_DOWN_TIMER_PIGGYBANK", *Over = "Buy_piggy_bank", *Held = "gemCollect",
                     *Switch = "OpenPiggy";
constexpr const char* TimeIsUp = "Ok";  // means that it expired; "OK" means that it was bought

void BeginOrEnd() {
    const int64_t left = SecondsToEnd(Timer), lasts = int64_t{3600} * GameSetting.TimePiggy;
    if (left > 0 && Store().GetString(Over) == TimeIsUp)
        UserDataUtils::DeleteKey(Over);  // the clock was ahead when it expired
    bool isTooLong = left > lasts;       // the clock was ahead when it began
    if (GameSetting.OpenPiggy && (!Store().HasKey(Timer) || isTooLong) && !Store().HasKey(Over))
        UserDataUtils::SetString(Timer, (Now() + lasts).Text());
    if (Store().HasKey(Timer) && !Store().HasKey(Over) && SecondsToEnd(Timer) == 0)
        UserDataUtils::SetString(Over, TimeIsUp);
}

void BeginAnew() {  // with each new restaurant, if the last one was bought or has expired
    const Restaurant* restaurant = FindRestaurant(GameSetting.IDRestaurant);
    bool first = restaurant && restaurant->id != 1 && GameSetting.Num_Levels == restaurant->firstLevel;
    if (!first || !Store().HasKey(Over)) return;
    for (const char* key : {Over, Held, Timer, "Open_Piggy_min", "Open_Piggy_max"})
        UserDataUtils::DeleteKey(key);
}

void Feed() {
    int held = PiggyBank::Gems();
    if (held >= GameSetting.GemPiggyMax) return;
    bool belowMinimum = held < GameSetting.GemPiggyMin;
    int now = belowMinimum ? held + GameSetting.GemColPiggy1
                           : std::min(held + GameSetting.GemColPiggy2, GameSetting.GemPiggyMax);
    GameSetting.CollectPiggy = true;
    GameSetting.GemCollectPiggy = now - held;
    UserDataUtils::SetInt(Held, now);
}
}  // namespace

int PiggyBank::Gems() { return Store().GetInt(Held); }

int PiggyBank::SecondsLeft() { return SecondsToEnd(Timer); }

bool PiggyBank::IsRunning() { return !Store().HasKey(Over) && SecondsLeft() > 0; }
bool PiggyBank::CanBeBought() { return !Store().HasKey(Over) && Gems() >= GameSetting.GemPiggyMin; }

void PiggyBank::KeepTime() {
    if (Store().GetInt(Switch, -1) != GameSetting.OpenPiggy)
        UserDataUtils::SetInt(Switch, GameSetting.OpenPiggy);  // remembered for starts without internet
    BeginOrEnd();
}

void PiggyBank::RecordWin() {
    BeginAnew();
    BeginOrEnd();
    if (Store().HasKey(Timer) && !Store().HasKey(Over)) Feed();
}
