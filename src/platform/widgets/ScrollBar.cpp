#include "platform/widgets/ScrollBar.h"

#include <algorithm>

#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(ScrollBar);

namespace {
constexpr float MinThumbHeight = 48;  // keeps the thumb visible in very long lists; its round ends alone need 24
}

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

void ScrollBar::Fields(FieldList& f) {
    f("of", scrollView);  // the scroll view that this bar belongs to
    f("thumb", thumb);
}
