// Knows whether the game is online, and tells when that changes: NotificationCenter posts "NetworkStatus" with
// {"online": true}, for whoever downloads, sells or talks to the game server.
#pragma once
#include "state/Singleton.h"

class SkeletonIRVExample : public Singleton<SkeletonIRVExample> {
  public:
    static bool HasInternet();

    void OnEnable() override;

  private:
    bool online = false;
};
