// The settings of a new team: its type, and how many stars players need to join it. Only the testers' OnlineTab
// shows them, because no server creates teams yet.
#pragma once
#include <algorithm>
#include <array>
#include <string>

class CreateTeam {
  public:
    static constexpr std::array strTypeTeam{"Private", "Public"};

    void NextTeamType() { type = (type + 1) % strTypeTeam.size(); }
    void PrevTeamType() { type = (type + strTypeTeam.size() - 1) % strTypeTeam.size(); }
    void NextLevel();  // requires one more star, but no more than the player has
    void PrevLevel() { requiredStars = std::max(0, requiredStars - 1); }

    const char* Type() const { return strTypeTeam[type]; }
    int RequiredStars() const { return requiredStars; }
    static std::string URL_CREATE_TEAM();  // where the request would be sent

  private:
    size_t type = 0;
    int requiredStars = 0;
};
