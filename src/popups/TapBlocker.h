// Covers a scene and blocks its taps while a Hold exists, for example during an animation that taps
// would disturb:
//
//     TapBlocker::Hold hold(*blocker);
//
// Taps work again when the last Hold is destroyed or released.
#pragma once
#include "platform/widgets/TouchTarget.h"

class TapBlocker : public Blocker {
  public:
    class Hold {
      public:
        explicit Hold(TapBlocker& target) : blocker(&target) { target.ChangeHoldCount(1); }
        Hold(const Hold&) = delete;
        ~Hold() { Release(); }
        void Release() {
            if (blocker) blocker->ChangeHoldCount(-1);
            blocker = nullptr;
        }

      private:
        Ref<TapBlocker> blocker;
    };

  private:
    void ChangeHoldCount(int difference);
    int holdCount = 0;
};
