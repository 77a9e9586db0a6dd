// The scroll bar beside a list; belongs on the node of its track. The size and position of the thumb show which
// part of the list is visible. If the whole list is, the bar is hidden and the list moves to the middle of its
// window.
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
    float contentX = 0;  // x position of the list while the bar is visible
};
