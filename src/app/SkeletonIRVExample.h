// Despite its name, this class has nothing to do with skeletons: it checks once a second whether the device is
// connected to a network. When that changes, it posts the notification "NetworkStatus" with {"online": true} or
// {"online": false}.
#pragma once
#include "state/Singleton.h"

class SkeletonIRVExample : public Singleton<SkeletonIRVExample> {
  public:
    static bool HasInternet();  // doesn't check whether servers can be reached

    void OnEnable() override;

  private:
    bool isOnline = false;
};
