// Asks the web host for newer versions of packs, settings and the configuration database, and downloads the
// database. The title screen waits a few seconds for this. If it takes longer, the download continues while the
// player plays, and the new database is used from the next start.
#pragma once
#include <chrono>

#include "platform/base/Json.h"
#include "state/Singleton.h"

class UpdateCheck : public Singleton<UpdateCheck> {
  public:
    void Start();                  // does nothing if a check is still running
    bool ShouldTitleWait() const;  // the check isn't done, and the time limit isn't reached
    const Json& Versions() const { return versions; }  // from the web host; null until it has answered

  private:
    Task Fetch();
    Task DownloadDB();

    using Clock = std::chrono::steady_clock;  // real time, because the network doesn't follow the game's clock
    Clock::time_point startTime;
    Json versions;
    TaskHandle task;
};
