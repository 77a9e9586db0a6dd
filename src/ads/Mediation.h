// The advertising networks the game knows. They differ in what the statistics are told and how long a film is announced;
// which one plays is told by the version file.
#pragma once
#include <array>
#include <string>

#include "platform/peers/AdNetwork.h"

enum class FilmMoment { Asked, Missing, Shown, Watched, Closed };

struct Mediation {
    int type;
    const char* name;
    float (*before)();                         // seconds in which the film is announced
    std::array<const char*, 5> gift, between;  // the events, by moment; none: nobody is told
    void (*tell)(const std::string& event, const std::string& place, bool hasBegun);
    bool tellsEveryClose = false;  // also of one that was watched
    float secondTry = 0;  // seconds after which a film between levels shows that was missing; 0: never

    void Tell(Film film, FilmMoment moment, const std::string& place) const;
};

const Mediation* FindMediation(int type);  // none for an unknown one
