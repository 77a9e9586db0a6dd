#include "platform/widgets/ScrollBar.h"

#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(ScrollBar);

namespace {
constexpr float MinThumbHeight = 48;  // for very long lists; the round ends alone take 24
}

void ScrollBar::OnStart() {
    if (scrollView && scrollView->content) contentX = scrollView->content->position.x;
    OnUpdate();
}

void ScrollBar::OnUpdate() {
    if (!scrollView || !scrollView->content || !thumb) return;
    float track = node().size.y, window = scrollView->node().Bounds().size.y, list = scrollView->content->size.y;
    bool scrolls = list > window + 1;
    node().opacity = scrolls ? 1.0f : 0.0f;  // SetActive(false) would stop these updates for good
    thumb->SetActive(scrolls);
    scrollView->content->position.x = scrolls ? contentX : scrollView->node().Bounds().Centre().x;
    if (!scrolls) return;
    thumb->size.y = std::clamp(track * window / list, std::min(MinThumbHeight, track), track);
    float range = track - thumb->size.y, position = std::clamp(scrollView->ScrollFraction().y, 0.0f, 1.0f);
    Vec2 middle = node().Bounds().Centre() + Vec2{0, range * (0.5f - position)};
    thumb->SetCanvasPosition(node().ToCanvas() * middle);
}

void ScrollBar::Fields(FieldList& f) {
    f("of", scrollView);
    f("thumb", thumb);
}
