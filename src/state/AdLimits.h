// Counts the rewarded ads that the player has watched today, separately for the map and the shop. The count starts
// again at midnight, even if the game stays open.
#pragma once

struct AppSetting;

struct DailyAdLimit {
    const char* key;
    int AppSetting::*most;  // allowed per day

    int Left() const;
    void RecordWatched() const;  // counts one more
};

extern const DailyAdLimit MapAds, ShopAds;

int SecondsToNewAds();  // until midnight

struct DoubledWins {  // wins whose coins were doubled by watching an ad
    static int Left();
    static void RecordWatched();
};

// Ads offered after the player closes the shop: only so many within 24 hours of the first one.
struct AfterShopAds {
    static int Left();
    static void RecordWatched();
};
