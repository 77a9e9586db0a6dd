// Counts the rewarded ads that the player has watched today, separately for the map and the shop. The count starts
// again at midnight, even if the game stays open.
#pragma once

struct AppSetting;

struct DailyFilms {
    const char* key;
    int AppSetting::*most;  // allowed per day

    int Left() const;
    void Count() const;  // counts one more
};

extern const DailyFilms FilmsOfMap, FilmsOfShop;

int SecondsToNewFilms();  // until midnight

struct DoubledWins {  // wins whose coins were doubled by watching an ad
    static int Left();
    static void Count();
};

// Ads offered after the player closes the shop: only so many within 24 hours of the first one.
struct FilmsAfterShop {
    static int Left();
    static void Count();
};
