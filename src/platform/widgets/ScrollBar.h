// The scroll bar beside a list; belongs on the node of its track. The thumb shows how much of the list is
// visible, and where. If all of it is visible, track and thumb are hidden and the list moves to the middle of its window.
#pragma once
#include "platform/widgets/ScrollView.h"

class ScrollBar : public Component {
  public:
    Ref<ScrollView> scrollView;
    Ref<Node> thumb;

    void Fields(FieldList& f) override;
    void OnStart() override;
    void OnUpdate() override;

  private:
    float contentX = 0;  // where the list lies while the bar is visible
};
