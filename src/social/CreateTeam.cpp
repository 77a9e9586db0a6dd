#include "social/CreateTeam.h"

#include "platform/device/Settings.h"
#include "state/GameSetting.h"

// A team's level is the number of stars that players need to join it.
void CreateTeam::NextLevel() {
    const int ownStars =
        GameSetting.CurrentStarWorld1 + GameSetting.CurrentStarWorld2 + GameSetting.CurrentStarWorld3;
    if (requiredStars < ownStars) ++requiredStars;
}

std::string CreateTeam::URL_CREATE_TEAM() { return TheSettings().serverAddress + "apix/team_create"; }
