// Covers a scene and blocks its taps while a Hold exists, for example during an animation that taps
// would disturb:
//
//     TapCover::Hold hold(*cover);
//
// Taps work again when the Hold is destroyed, however its scope ends.
#pragma once
#include "platform/widgets/TouchTarget.h"

class TapCover : public Blocker {
  public:
    class Hold {
      public:
        explicit Hold(TapCover& target) : cover(&target) { target.ChangeHolds(1); }
        Hold(const Hold&) = delete;
        ~Hold() { Lift(); }
        void Lift() {
            if (cover) cover->ChangeHolds(-1);
            cover = nullptr;
        }

      private:
        Ref<TapCover> cover;
    };

  private:
    void ChangeHolds(int difference);
    int holds = 0;  // several can exist at a time
};
