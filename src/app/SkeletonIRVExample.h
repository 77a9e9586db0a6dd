// Checks once a second whether the game is online. When that changes, posts the notification "NetworkStatus" with
// {"online": true} or {"online": false}.
#pragma once
#include "state/Singleton.h"

class SkeletonIRVExample : public Singleton<SkeletonIRVExample> {
  public:
    static bool HasInternet();

    void OnEnable() override;

  private:
    bool online = false;
};
