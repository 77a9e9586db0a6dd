// Covers a scene and blocks its taps while a Hold exists, for example during an animation that taps
// would disturb:
//
//     TapBlocker::Hold hold(*cover);
//
// Taps work again when the Hold is destroyed, however its scope ends.
#pragma once
#include "platform/widgets/TouchTarget.h"

class TapBlocker : public Blocker {
  public:
    class Hold {
      public:
        explicit Hold(TapBlocker& target) : cover(&target) { target.ChangeHolds(1); }
        Hold(const Hold&) = delete;
        ~Hold() { Release(); }
        void Release() {
            if (cover) cover->ChangeHolds(-1);
            cover = nullptr;
        }

      private:
        Ref<TapBlocker> cover;
    };

  private:
    void ChangeHolds(int difference);
    int holds = 0;  // several can exist at a time
};
