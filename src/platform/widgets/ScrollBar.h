// The scroll bar beside a list. Belongs on the track, the node along which the thumb moves. If the whole list
// fits into its scroll view, the bar is invisible and the list is centred horizontally.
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
