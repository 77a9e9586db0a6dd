// Lies over a scene, hidden until something happens there that no tap may disturb. Whoever needs that holds it, and however
// his steps end, the scene is free again:
//     TapCover::Hold quiet(*cover);
#pragma once
#include "platform/widgets/Touch.h"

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
    void Add(int holds);  // several may overlap
    int held = 0;
};
