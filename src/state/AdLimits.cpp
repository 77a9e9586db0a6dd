#include "state/AdLimits.h"

#include <algorithm>

#include "platform/storage/KeyValueStore.h"
#include "state/ConnectDB.h"
#include "state/GameSetting.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char *DayKey = "DayWatchAds", *AfterShopStartKey = "DAY_IAPADS",
                     *AfterShopCountKey = "Num_IAPAds";

bool AreCountsFromToday() {
    auto day = StoredTime(DayKey);
    return day && day->DaysSince1970() == Now().DaysSince1970();
}

// Ads offered when the player closes the shop have a limit for 24 hours, counted from the first such ad.
bool IsAfterShopPeriodRunning() {
    auto start = StoredTime(AfterShopStartKey);
    return start && Now() - *start < SecondsPerDay;
}
}  // namespace

constinit const DailyAdLimit MapAdLimit{"CountWatchAdsMap", &AppSetting::MaxWatchAds},
    ShopAdLimit{"CountWatchAdsShop", &AppSetting::MaxWatchShop};

int DailyAdLimit::Remaining() const {
    int watched = AreCountsFromToday() ? Storage().GetInt(countKey) : 0;
    return std::max(0, GameSetting.*maxPerDay - watched);
}

void DailyAdLimit::RecordWatched() const {
    Storage().Batch([this] {
        if (!AreCountsFromToday())  // both limits share DayKey, so both counts start again
            for (const DailyAdLimit& limit : {MapAdLimit, ShopAdLimit})
                UserDataUtils::SetInt(limit.countKey, 0);
        UserDataUtils::SetString(DayKey, Now().ToString());
        UserDataUtils::SetInt(countKey, Storage().GetInt(countKey) + 1);
    });
}

int SecondsUntilAdReset() {
    return static_cast<int>((Now().DaysSince1970() + 1) * SecondsPerDay - Now().seconds);
}

// GameSetting._countDoubleCoin is the number of wins that can still be doubled today. ReachedKey is stored when
// the daily limit is reached. CheckMaxDoubleCoin() resets both on a new day.
int DoubledWinAdLimit::Remaining() {
    ConnectDB.CheckMaxDoubleCoin();
    return Storage().HasKey(ReachedKey) ? 0 : GameSetting._countDoubleCoin;
}

// Storage() keeps these values on this device; the other limits use UserDataUtils, which also syncs them.
void DoubledWinAdLimit::RecordWatched() {
    Storage().Batch([] {
        int remaining = GameSetting._countDoubleCoin = std::max(0, Remaining() - 1);
        Storage().SetInt(RemainingKey, remaining);
        Storage().SetString(LastDoubledKey, Now().ToString());
        if (remaining == 0) Storage().SetString(ReachedKey, Now().ToString());
    });
}

int AfterShopAdLimit::Remaining() {
    int watched = IsAfterShopPeriodRunning() ? Storage().GetInt(AfterShopCountKey) : 0;
    return std::max(0, GameSetting.IAPAds_State - watched);  // IAPAds_State is the limit
}

void AfterShopAdLimit::RecordWatched() {
    Storage().Batch([] {
        bool isFirst = !IsAfterShopPeriodRunning();
        if (isFirst) UserDataUtils::SetString(AfterShopStartKey, Now().ToString());
        UserDataUtils::SetInt(AfterShopCountKey, isFirst ? 1 : Storage().GetInt(AfterShopCountKey) + 1);
    });
}
