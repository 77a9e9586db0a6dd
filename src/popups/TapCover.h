// Lies over a scene and blocks its taps while something happens that they must not disturb, that is, while a Hold exists. The
// scene is free again when the Hold is destroyed, however its scope ends:
//     TapCover::Hold quiet(*cover);
#pragma once
#include "platform/widgets/TouchTarget.h"

class TapCover : public Blocker {
  public:
    class Hold {
      public:
        explicit Hold(TapCover& over) : cover(&over) { over.Add(1); }
        Hold(const Hold&) = delete;
        ~Hold() { Lift(); }
        void Lift() {
            if (cover) cover->Add(-1);
            cover = nullptr;
        }

      private:
        Ref<TapCover> cover;
    };

  private:
    void Add(int holds);  // holds may overlap
    int held = 0;
};
