#include "platform/widgets/ScrollBar.h"

#include <algorithm>

#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(ScrollBar);

namespace {
constexpr float MinThumbHeight = 48;  // keeps the thumb visible in very long lists; its round ends alone need 24
// Wide enough for a finger. The touch area reaches further to the right, because the rows are on the left.
constexpr float TouchWidth = 60, TouchShift = 6;
}

void ScrollBar::OnCreate() { minTouchSize = {TouchWidth, 0}; }

void ScrollBar::OnStart() {
    if (scrollView && scrollView->content) contentX = scrollView->content->position.x;
    OnUpdate();
}

void ScrollBar::OnUpdate() {
    if (!scrollView || !scrollView->content || !thumb) return;
    float trackHeight = node().size.y, viewHeight = scrollView->node().Bounds().size.y,
          listHeight = scrollView->content->size.y;
    bool canScroll = listHeight > viewHeight + 1;
    node().opacity = canScroll ? 1.0f : 0.0f;  // SetActive(false) would stop these updates for good
    thumb->SetActive(canScroll);
    // A list that needs no scroll bar is centred.
    scrollView->content->position.x = canScroll ? contentX : scrollView->node().Bounds().Centre().x;
    if (!canScroll) return;
    thumb->size.y =
        std::clamp(trackHeight * viewHeight / listHeight, std::min(MinThumbHeight, trackHeight), trackHeight);
    float freeHeight = trackHeight - thumb->size.y;
    float scrollFraction = std::clamp(scrollView->ScrollFraction().y, 0.0f, 1.0f);  // 0 at the top, 1 at the bottom
    Vec2 thumbCentre = node().Bounds().Centre() + Vec2{0, freeHeight * (0.5f - scrollFraction)};
    thumb->SetCanvasPosition(node().ToCanvas() * thumbCentre);
}

bool ScrollBar::HitTest(Vec2 position) const {
    return scrollView && thumb && thumb->IsActive() && TouchTarget::HitTest(position - Vec2{TouchShift, 0});
}

void ScrollBar::OnDown(const Pointer&) {
    scrollView->Stop();
    fractionAtDown = std::clamp(scrollView->ScrollFraction().y, 0.0f, 1.0f);
}

void ScrollBar::OnTapped(const Pointer& pointer) {
    const Rect bounds = thumb->Bounds();
    const float y = (thumb->ToCanvas().Inverse() * pointer.position).y;
    if (y < bounds.origin.y) scrollView->TurnPage(1);
    if (y > bounds.origin.y + bounds.size.y) scrollView->TurnPage(-1);
}

// The thumb moves as far as the finger, also if the player has just missed it and drags the track.
bool ScrollBar::OnDrag(const Pointer& pointer) {
    const Matrix toTrack = node().ToCanvas().Inverse();
    const float distanceDown = (toTrack * pointer.start - toTrack * pointer.position).y;
    const float freeHeight = node().size.y - thumb->size.y;
    scrollView->SetScrollFraction({0, fractionAtDown + distanceDown / freeHeight});
    return true;
}

void ScrollBar::Fields(FieldList& f) {
    f("of", scrollView);  // the scroll view that this bar belongs to
    f("thumb", thumb);
}
