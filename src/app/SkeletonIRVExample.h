// Checks whether the game is online. When that changes, it posts "NetworkStatus" with {"online": true} or false to
// the NotificationCenter, for downloads, the shop and the game server.
#pragma once
#include "state/Singleton.h"

class SkeletonIRVExample : public Singleton<SkeletonIRVExample> {
  public:
    static bool HasInternet();

    void OnEnable() override;

  private:
    bool online = false;
};
