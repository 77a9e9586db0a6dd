#include "platform/widgets/ScrollView.h"

#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Layout.h"

REGISTER_COMPONENT(ScrollView);

void ScrollView::OnCreate() {
    if (!content && node().ChildCount() > 0) content = node().Child(0);
    if (!content) return;
    if (content->Get<Layout>()) {  // keeps the first row visible while the list grows
        if (horizontal) content->pivot.x = 0;
        if (vertical) content->pivot.y = 1;
    }
    SetPosition({0, 0});
}

// If the content is smaller than the window, both ends are the same place.
Vec2 ScrollView::First() const {
    Rect window = node().Bounds();
    Vec2 size = content->size, pivot = content->pivot;
    return {window.at.x + size.x * pivot.x, window.at.y + window.size.y - size.y * (1 - pivot.y)};
}

Vec2 ScrollView::Last() const {
    Vec2 room = content->size - node().Bounds().size;
    return First() + Vec2{-std::max(0.0f, room.x), std::max(0.0f, room.y)};
}

Vec2 ScrollView::Clamped(Vec2 place) const {
    Vec2 first = First(), last = Last();
    if (horizontal) place.x = std::clamp(place.x, last.x, first.x);
    if (vertical) place.y = std::clamp(place.y, first.y, last.y);
    return place;
}

void ScrollView::Push(Vec2 offset) {
    content->at += offset;
    if (!gives) content->at = Clamped(content->at);
}

Vec2 ScrollView::Position() const {
    Vec2 first = First(), range = Last() - first, scrolled = content->at - first;
    return {range.x == 0 ? 0 : scrolled.x / range.x, range.y == 0 ? 0 : scrolled.y / range.y};
}

void ScrollView::SetPosition(Vec2 position) {
    Vec2 first = First(), range = Last() - first;
    if (horizontal) content->at.x = first.x + range.x * std::clamp(position.x, 0.0f, 1.0f);
    if (vertical) content->at.y = first.y + range.y * std::clamp(position.y, 0.0f, 1.0f);
    Stop();
}

void ScrollView::Show(const Node& target, float overSeconds, Vec2 beside) {
    Vec2 inWindow = node().ToCanvas().Inverse() * target.PlaceOnCanvas();
    Vec2 offset = node().Bounds().Centre() + beside - inWindow;
    Vec2 place = Clamped(content->at + Vec2{horizontal ? offset.x : 0, vertical ? offset.y : 0});
    Stop();
    StopTweens(*content, "scroll");
    if (overSeconds > 0)
        Animate(*content).MoveTo(place).Over(overSeconds).Ease(Ease::InOutQuad).RealTime().Named("scroll");
    else content->at = place;
}

void ScrollView::OnDown(const Pointer&) {
    held = true;
    Stop();
    if (content) StopTweens(*content, "scroll");
}
void ScrollView::OnUp(const Pointer&) { held = false; }

bool ScrollView::OnDrag(const Pointer& pointer) {
    if (!content) return false;
    Vec2 moved{horizontal ? pointer.moved.x : 0, vertical ? pointer.moved.y : 0};
    if (moved == Vec2{} && !held) return false;
    held = true;
    Vec2 beyond = content->at - Clamped(content->at);
    if (beyond.Length() > 0) moved *= 0.4f;
    Push(moved);
    velocity = velocity * 0.6f + moved * (0.4f / StepSeconds);
    return true;
}

bool ScrollView::OnWheel(float lines) {
    if (!content) return false;
    StopTweens(*content, "scroll");
    content->at = Clamped(content->at + (vertical ? Vec2{0, -lines * 60} : Vec2{lines * 60, 0}));
    return true;
}

void ScrollView::OnUpdate() {
    if (!content || held || HasTweens(*content)) return;
    if (velocity.Length() > 20) {
        Push(velocity * StepSeconds);
        velocity *= 0.94f;
    }
    Vec2 target = Clamped(content->at), beyond = target - content->at;
    if (beyond == Vec2{}) return;
    content->at = beyond.Length() < 0.5f ? target : content->at + beyond * 0.2f;
    velocity *= 0.5f;
}

void ScrollView::Fields(FieldList& f) {
    f("content", content);
    f("horizontal", horizontal);
    f("vertical", vertical);
    f("gives", gives);
    TouchTarget::Fields(f);
}
