// The advertising networks that the game supports. They differ in what they report to the statistics and in how long an ad is
// announced. The version file says which one is used.
#pragma once
#include <array>
#include <string>

#include "platform/peers/AdNetwork.h"

enum class FilmMoment { Asked, Missing, Shown, Watched, Closed };

struct Mediation {
    int type;
    const char* name;
    float (*before)();                         // seconds for which an ad is announced
    std::array<const char*, 5> gift, between;  // names of events, by moment; null: not reported
    void (*tell)(const std::string& event, const std::string& place, bool hasBegun);
    bool tellsEveryClose = false;  // even if the ad was watched to its end
    float secondTry = 0;  // seconds until an ad between levels that wasn't ready is tried again; 0: never

    void Tell(Film format, FilmMoment moment, const std::string& place) const;
};

const Mediation* FindMediation(int type);  // null if there is none
