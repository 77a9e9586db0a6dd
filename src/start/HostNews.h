// What the web host has new: versions of packs, settings, tables. The title waits a few seconds for it. Tables that take longer
// go on coming while the player plays, for the next start.
#pragma once
#include <chrono>

#include "platform/base/Json.h"
#include "state/Singleton.h"

class HostNews : public Singleton<HostNews> {
  public:
    void Ask();
    bool IsAwaited() const;
    const Json& Versions() const { return told; }  // null while none were read

  private:
    Task Fetch();
    Task DownloadDB();

    using Clock = std::chrono::steady_clock;  // a network keeps no step with the game
    Clock::time_point asked;
    Json told;
    TaskHandle work;
};
