// Daily limits for some of the rewarded ads. The map and the shop have separate limits, which are reset at midnight,
// even if the game stays open.
#pragma once

struct AppSetting;

struct DailyAdLimit {
    const char* countKey;        // stored key of the number of ads watched today
    int AppSetting::*maxPerDay;  // the setting with the limit

    int Remaining() const;
    void RecordWatched() const;
};

extern const DailyAdLimit MapAdLimit, ShopAdLimit;

int SecondsUntilAdReset();  // until midnight

// Ads that double the coins of a win, with a daily limit of their own.
struct DoubledWinAdLimit {
    // Stored keys: how many wins can still be doubled today, and when the player last doubled one and reached the limit.
    static constexpr const char *RemainingKey = "_countDoubleCoin", *LastDoubledKey = "DayDoubleCoin",
                                *ReachedKey = "MaxDoubleCoin";

    static int Remaining();
    static void RecordWatched();
};

// Ads offered when the player closes the shop. Their limit applies to the 24 hours after the first one.
struct AfterShopAdLimit {
    static int Remaining();
    static void RecordWatched();
};
