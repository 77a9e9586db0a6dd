// Asks the web host for newer packs, settings and tables. The title waits a few seconds for the answer. Tables that
// take longer go on downloading while the player plays, and are used from the next start.
#pragma once
#include <chrono>

#include "platform/base/Json.h"
#include "state/Singleton.h"

class UpdateCheck : public Singleton<UpdateCheck> {
  public:
    void Start();
    bool IsAwaited() const;
    const Json& Versions() const { return versions; }  // null until they are read

  private:
    Task Fetch();
    Task DownloadDB();

    using Clock = std::chrono::steady_clock;  // real time, because the network doesn't follow the game's steps
    Clock::time_point startTime;
    Json versions;
    TaskHandle work;
};
