// Hangs on the track beside a list: its thumb tells how much of the list is seen, and where. Both hide while all of it
// is, and the list moves from beside the track to the middle of its window.
#pragma once
#include "platform/widgets/ScrollView.h"

class ScrollBar : public Component {
  public:
    Ref<ScrollView> of;
    Ref<Node> thumb;

    void Fields(FieldList& f) override;
    void OnStart() override;
    void OnUpdate() override;

  private:
    float besideTrack = 0;  // where the list lies then
};
