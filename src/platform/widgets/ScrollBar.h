// The scroll bar beside a list. Belongs on the track, the node along which the thumb moves. If the whole list
// fits into its scroll view, the bar is invisible and the list is centred horizontally. The player can drag the thumb,
// or tap the track above or below it to turn a page.
#pragma once
#include "platform/widgets/ScrollView.h"

class ScrollBar : public TouchTarget {
  public:
    Ref<ScrollView> scrollView;
    Ref<Node> thumb;

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDown(const Pointer& pointer) override;
    void OnTapped(const Pointer& pointer) override;
    bool OnDrag(const Pointer& pointer) override;
    bool OnWheel(Vec2 lines) override { return scrollView->OnWheel(lines); }
    bool HitTest(Vec2 canvasPosition) const override;

  private:
    float contentX = 0;        // x position of the list while the bar is visible
    float fractionAtDown = 0;  // the list's scroll fraction when the finger went down
};
