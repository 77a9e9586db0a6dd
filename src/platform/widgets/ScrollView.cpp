#include "platform/widgets/ScrollView.h"

#include <algorithm>

#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Layout.h"

REGISTER_COMPONENT(ScrollView);

namespace {
constexpr float WheelDistance = 60;   // units per line of the mouse wheel
constexpr float MinSpeed = 20;        // units per second; slower scrolling stops
constexpr float AimingSpeed = 400;    // the player can't aim at a button in a faster list
constexpr double RestSeconds = 0.1;   // a finger that has rested for so long leaves the list there
constexpr float PageFraction = 0.7f;  // of the viewport, so that a row cut off at its edge is then shown whole
constexpr float PageSeconds = 0.2f;
constexpr float PullBeyondEnds = 0.4f;  // beyond its ends, the content follows the finger by this fraction
}

void ScrollView::OnCreate() {
    if (!content && node().ChildCount() > 0) content = node().Child(0);
    if (!content) return;
    if (content->Get<Layout>()) {  // keeps the beginning of a list in place when the list grows
        if (horizontal) content->pivot.x = 0;
        if (vertical) content->pivot.y = 1;
    }
    SetScrollFraction({0, 0});
}

Vec2 ScrollView::StartPosition() const {
    Rect viewport = node().Bounds();
    Vec2 size = content->size, pivot = content->pivot;
    return {viewport.origin.x + size.x * pivot.x, viewport.origin.y + viewport.size.y - size.y * (1 - pivot.y)};
}

// The same as the start position if the content fits into the viewport.
Vec2 ScrollView::EndPosition() const {
    Vec2 excess = content->size - node().Bounds().size;
    return StartPosition() + Vec2{-std::max(0.0f, excess.x), std::max(0.0f, excess.y)};
}

// Scrolling right moves the content left, and scrolling down moves it up: `end` has the smaller x and the larger y.
Vec2 ScrollView::Clamped(Vec2 position) const {
    Vec2 start = StartPosition(), end = EndPosition();
    if (horizontal) position.x = std::clamp(position.x, end.x, start.x);
    if (vertical) position.y = std::clamp(position.y, start.y, end.y);
    return position;
}

void ScrollView::ScrollBy(Vec2 offset) {
    content->position += offset;
    if (elastic || content->position == Clamped(content->position)) return;
    content->position = Clamped(content->position);
    StopMomentum();
}

Vec2 ScrollView::ScrollFraction() const {
    Vec2 start = StartPosition(), range = EndPosition() - start, scrolled = content->position - start;
    return {range.x == 0 ? 0 : scrolled.x / range.x, range.y == 0 ? 0 : scrolled.y / range.y};
}

void ScrollView::SetScrollFraction(Vec2 fraction) {
    Vec2 start = StartPosition(), range = EndPosition() - start;
    if (horizontal) content->position.x = start.x + range.x * std::clamp(fraction.x, 0.0f, 1.0f);
    if (vertical) content->position.y = start.y + range.y * std::clamp(fraction.y, 0.0f, 1.0f);
    StopMomentum();
}

void ScrollView::ScrollTo(const Node& target, float seconds, Vec2 offsetFromMiddle) {
    Vec2 targetPosition;  // not calculated on the canvas, where a popup that is about to open still has scale 0
    for (const Node* child = &target; child && child != &node(); child = child->Parent())
        targetPosition = child->ToParent() * targetPosition;
    Vec2 offset = node().Bounds().Centre() + offsetFromMiddle - targetPosition;
    MoveTo(content->position + Vec2{horizontal ? offset.x : 0, vertical ? offset.y : 0}, seconds);
}

void ScrollView::TurnPage(int direction) {
    const float page = PageFraction * node().Bounds().size.y;
    MoveTo(content->position + Vec2{0, static_cast<float>(direction) * page}, PageSeconds);
}

void ScrollView::MoveTo(Vec2 position, float seconds) {
    Stop();
    position = Clamped(position);
    if (seconds > 0)
        Animate(*content).MoveTo(position).Over(seconds).Ease(Ease::InOutQuad).RealTime().Named("scroll");
    else content->position = position;
}

void ScrollView::Stop() {
    StopMomentum();
    if (content) StopTweens(*content, "scroll");
}

bool ScrollView::IsFast() const { return !isFingerDown && velocity.Length() > AimingSpeed; }

void ScrollView::OnDown(const Pointer&) {
    isFingerDown = true;
    Stop();
}
void ScrollView::OnUp(const Pointer&) {
    isFingerDown = false;
    if (TheStage().realTime - lastDragTime > RestSeconds) StopMomentum();
}

bool ScrollView::OnDrag(const Pointer& pointer) {
    if (!content || blockMove) return false;
    Vec2 movement{horizontal ? pointer.delta.x : 0, vertical ? pointer.delta.y : 0};
    // A drag that began on a child, such as a button, and moves only across the scrolling direction is left to this
    // node's parents.
    if (movement == Vec2{} && !isFingerDown) return false;
    isFingerDown = true;
    Vec2 overshoot = content->position - Clamped(content->position);
    if (overshoot.Length() > 0) movement *= PullBeyondEnds;
    ScrollBy(movement);
    velocity = velocity * 0.6f + movement * (0.4f / StepSeconds);  // a moving average
    lastDragTime = TheStage().realTime;
    return true;
}

bool ScrollView::OnWheel(Vec2 lines) {
    if (!content || blockMove) return false;
    StopTweens(*content, "scroll");
    // A horizontal list follows both a sideways swipe on a touchpad and an ordinary mouse wheel.
    const Vec2 movement = vertical ? Vec2{0, -lines.y} : Vec2{lines.x + lines.y, 0};
    content->position = Clamped(content->position + movement * WheelDistance);
    return true;
}

void ScrollView::OnUpdate() {
    if (!content || isFingerDown || HasTweens(*content)) return;
    if (velocity.Length() > MinSpeed) {
        ScrollBy(velocity * StepSeconds);
        velocity *= 0.94f;  // friction
    }
    // Springs back if it is beyond its ends.
    Vec2 restPosition = Clamped(content->position), distance = restPosition - content->position;
    if (distance == Vec2{}) return;
    content->position = distance.Length() < 0.5f ? restPosition : content->position + distance * 0.2f;
    velocity *= 0.5f;
}

void ScrollView::Fields(FieldList& f) {
    f("content", content);
    f("horizontal", horizontal);
    f("vertical", vertical);
    f("elastic", elastic);
    TouchTarget::Fields(f);
}
