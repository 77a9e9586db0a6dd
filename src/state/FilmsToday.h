// How many films the player has watched for a gift today, on the map and for the choice of the shop. Another date means none,
// whenever it is asked: also while the game stays open over midnight.
#pragma once

struct AppSetting;

struct DailyFilms {
    const char* key;
    int AppSetting::*most;  // a day

    int Left() const;
    void Count() const;  // one more was watched
};

extern const DailyFilms FilmsOfMap, FilmsOfShop;

int SecondsToNewFilms();  // until midnight

struct DoubledWins {  // by a film each
    static int Left();
    static void Count();
};

// After shopping there are some within a day of the first one.
struct FilmsAfterShop {
    static int Left();
    static void Count();
};
