/*
 * Limits rewarded ads by comparing stored counts and times with the current time when a limit is
 * asked for. Films of the map and the shop share one stored day, while doubled wins store how many
 * are left instead of how many were used. Each Count() stores its values in one batch.
 */
#include "state/FilmsToday.h"

#include "platform/store/KeyValueStore.h"
#include "state/ConnectDB.h"
#include "state/GameSetting.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
constexpr int64_t DayLong = 86400;
constexpr const char *Day = "DayWatchAds", *FirstAfterShop = "DAY_IAPADS", *AfterShop = "Num_IAPAds";

bool CountsAreOfToday() {
    auto day = StoredTime(Day);
    return day && day->DayNumber() == Now().DayNumber();
}

bool IsADayAfterShop() {
    auto first = StoredTime(FirstAfterShop);
    return first && Now() - *first < DayLong;
}
}  // namespace

constinit const DailyFilms FilmsOfMap{"CountWatchAdsMap", &AppSetting::MaxWatchAds},
    FilmsOfShop{"CountWatchAdsShop", &AppSetting::MaxWatchShop};

int DailyFilms::Left() const {
    int watched = CountsAreOfToday() ? Store().GetInt(key) : 0;
    return std::max(0, GameSetting.*most - watched);
}

void DailyFilms::Count() const {
    Store().Batch([this] {
        // Both counts depend on the same stored day, so both are zeroed before it is renewed.
        // Otherwise the other one's old count would pass for today's.
        if (!CountsAreOfToday())
            for (const DailyFilms& one : {FilmsOfMap, FilmsOfShop}) UserDataUtils::SetInt(one.key, 0);
        UserDataUtils::SetString(Day, Now().Text());
        UserDataUtils::SetInt(key, Store().GetInt(key) + 1);
    });
}

// At second 90000, which is in day 1, this gives 2 * 86400 - 90000 = 82800.
int SecondsToNewFilms() { return static_cast<int>((Now().DayNumber() + 1) * DayLong - Now().seconds); }

int DoubledWins::Left() {
    ConnectDB.CheckMaxDoubleCoin();
    return Store().HasKey("MaxDoubleCoin") ? 0 : GameSetting._countDoubleCoin;
}

void DoubledWins::Count() {
    Store().Batch([] {
        int left = GameSetting._countDoubleCoin = std::max(0, Left() - 1);
        Store().SetInt("_countDoubleCoin", left);
        Store().SetString("DayDoubleCoin", Now().Text());
        if (left == 0) Store().SetString("MaxDoubleCoin", Now().Text());
    });
}

int FilmsAfterShop::Left() {
    int watched = IsADayAfterShop() ? Store().GetInt(AfterShop) : 0;
    return std::max(0, GameSetting.IAPAds_State - watched);
}

void FilmsAfterShop::Count() {
    Store().Batch([] {
        // Must be determined before the time is stored, which would make it false. Later ads don't
        // move the start of the 24 hours.
        bool isFirst = !IsADayAfterShop();
        if (isFirst) UserDataUtils::SetString(FirstAfterShop, Now().Text());
        UserDataUtils::SetInt(AfterShop, isFirst ? 1 : Store().GetInt(AfterShop) + 1);
    });
}
