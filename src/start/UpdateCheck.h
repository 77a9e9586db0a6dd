// Fetches the web host's version file, which lists the newest versions of the configuration database and of all
// packs, and some settings. Then downloads the database if there is a newer one. The title screen waits a few
// seconds for this. If it takes longer, the download continues while the player plays, and the game uses the new
// database from the next start.
#pragma once
#include <chrono>

#include "platform/base/Json.h"
#include "state/Singleton.h"

class UpdateCheck : public Singleton<UpdateCheck> {
  public:
    void Start();                  // does nothing if a check is still running
    bool ShouldTitleWait() const;  // the check isn't done, and the time limit isn't reached
    const Json& Versions() const { return versions; }  // the version file; null until it has arrived

  private:
    Task FetchUpdates();
    Task DownloadDB();

    using SteadyClock = std::chrono::steady_clock;  // real time, because the network doesn't follow the game's clock
    SteadyClock::time_point startTime;
    Json versions;
    TaskHandle task;
};
