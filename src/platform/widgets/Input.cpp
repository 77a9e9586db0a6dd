#include "platform/widgets/Input.h"

#include <algorithm>
#include <utility>

#include "platform/draw/Clip.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/ScrollView.h"
#include "platform/widgets/Shade.h"
#include "platform/widgets/TextInput.h"

namespace {
constexpr float DragDistance = 12;  // canvas units that a finger has to move before it drags
constexpr double HoldSeconds = 0.5;
constexpr double PauseSeconds = 0.7;     // a player who taps a place again after so long has looked at it
constexpr float SamePlaceDistance = 60;  // two taps that are closer than this are on the same place

struct Hit {  // a target at some position, with its drawing order
    TouchTarget* target;
    int layer, order;
};
// Collects the hits on this node and below it, in tree order. `layer` and `order` are those of the parent.
void CollectHits(const Node& node, int layer, int order, Vec2 position, std::vector<Hit>& hits) {
    if (!node.IsActive()) return;
    if (auto* group = node.Get<TouchGroup>(); group && group->ignoresTouch) return;
    if (node.layer != Node::Inherit) layer = node.layer;
    if (node.order != Node::Inherit) order = node.order;
    if (auto* target = node.Get<TouchTarget>();
        target && target->IsActiveAndEnabled() && target->HitTest(position))
        hits.push_back({target, layer, order});
    if (node.Get<Clip>() && !node.Bounds().Contains(node.ToCanvas().Inverse() * position)) return;
    for (int i = 0; i < node.ChildCount(); ++i) CollectHits(node.Child(i), layer, order, position, hits);
}

// The visible button that a tap on this background was meant for: the player just missed it, or it doesn't take taps
// yet. Null if there is none.
Button* MissedButton(const TouchTarget& target, Vec2 position) {
    constexpr float MaxDistance = 30;
    const bool isBackground = dynamic_cast<const Blocker*>(&target) || dynamic_cast<const Shade*>(&target) ||
                              dynamic_cast<const ScrollView*>(&target);
    const Node* screen = target.node().Parent();
    if (!isBackground || !screen) return nullptr;
    std::vector<Button*> buttons = screen->GetAllActive<Button>();
    std::erase_if(buttons, [&](const Button* button) {
        const Hole area = HoleAround(button->node(), MaxDistance);
        return button->node().IsTransparent() ||
               !Rect{area.centre - area.halfSize, area.halfSize * 2}.Contains(position);
    });
    auto distanceTo = [&](const Button* button) {
        return (HoleAround(button->node()).centre - position).Length();
    };
    auto nearest = std::ranges::min_element(buttons, {}, distanceTo);
    return nearest == buttons.end() ? nullptr : *nearest;
}
}

Input& TheInput() {
    static Input input;
    return input;
}

Input::Input() {
    TheStage().EachStep(Stage::Phase::BeforeUpdates, [this] { Step(); });
}

std::vector<TouchTarget*> Input::TargetsAt(Vec2 position) const {
    std::vector<Hit> hits;
    CollectHits(TheStage().Root(), 0, 0, position, hits);
    CollectHits(TheStage().Persistent(), 0, 0, position, hits);
    // From bottom to top, as they are drawn.
    std::ranges::stable_sort(hits, [](const Hit& a, const Hit& b) {
        return std::pair(a.layer, a.order) < std::pair(b.layer, b.order);
    });
    std::vector<TouchTarget*> targets;
    for (auto hit = hits.rbegin(); hit != hits.rend(); ++hit) {
        targets.push_back(hit->target);
        if (!hit->target->passesThrough) break;
    }
    return targets;
}

TouchTarget* Input::TopmostTargetAt(Vec2 position) const {
    auto targets = TargetsAt(position);
    return targets.empty() ? nullptr : targets.front();
}

std::vector<Pointer> Input::ActivePointers() const {
    std::vector<Pointer> pointers;
    for (auto& [number, finger] : fingers) pointers.push_back(finger.pointer);
    return pointers;
}

void Input::Down(Vec2 position, int finger) {
    pendingEvents.push_back([=, this] { FingerDown(position, finger); });
}
void Input::Move(Vec2 position, int finger) {
    pendingEvents.push_back([=, this] {
        if (auto found = fingers.find(finger); found != fingers.end()) FingerMoved(found->second, position);
    });
}
void Input::Up(Vec2 position, int finger) {
    pendingEvents.push_back([=, this] { FingerUp(finger, position); });
}
void Input::Wheel(Vec2 position, Vec2 lines) {
    pendingEvents.push_back([=, this] {
        for (TouchTarget* touched : TargetsAt(position))
            for (Node* node = &touched->node(); node; node = node->Parent())
                if (auto* target = node->Get<TouchTarget>(); target && target->OnWheel(lines)) return;
    });
}
void Input::Type(const std::string& text, bool isFinished) {
    pendingEvents.push_back([=, this] {
        if (focusedInput) focusedInput->Type(text, isFinished);
    });
}
void Input::Press(Key key) {
    pendingEvents.push_back([=, this] { KeyPressed(key); });
}

void Input::KeyPressed(Key key) {
    if (key == Key::Back && !focusedInput) {
        if (onBack) onBack();
        return;
    }
    // Enter returns to the text field that Back has just left.
    if (!focusedInput && key == Key::Enter && inputToRefocus && inputToRefocus->node().IsActive())
        inputToRefocus->SetFocus(true);
    if (!focusedInput) return;
    if (key == Key::Back) inputToRefocus = focusedInput;
    if (key == Key::Backspace) focusedInput->Backspace();
    else if (key == Key::Enter) focusedInput->Enter();
    else focusedInput->SetFocus(false);  // Key::Back
}

void Input::FingerDown(Vec2 position, int number) {
    if (auto lost = fingers.extract(number)) Release(lost.mapped());  // its last Up event got lost
    Finger finger;
    finger.pointer = {.finger = number, .position = position, .start = position, .delta = {}};
    for (TouchTarget* target : TargetsAt(position)) finger.targets.emplace_back(target);
    // Stops a gliding list, so that the button in it doesn't slide away from under the finger. While the list is fast,
    // the player can't have aimed at a button, so the touch reaches only the list.
    if (!finger.targets.empty())
        if (auto* list = finger.targets.front()->node().GetInParents<ScrollView>()) {
            if (list->IsFast()) finger.targets = {Ref<TouchTarget>(list)};
            list->StopMomentum();
        }
    CheckForStrayTap(finger);
    if (focusedInput && (finger.targets.empty() || finger.targets.front() != focusedInput.Get()))
        focusedInput->SetFocus(false);
    fingers[number] = finger;
    inputToRefocus = {};
    lastDownTime = TheStage().realTime;  // popups use this and the position to ignore stray taps
    lastDownPosition = position;
    lastDownTarget = finger.targets.empty() ? nullptr : finger.targets.front();
    for (auto& callback : onAnyDown) callback(finger.pointer);
    for (auto& target : finger.targets)
        if (target) Stage::CallAndLogErrors(target.Get(), [&] { target->OnDown(finger.pointer); });
}

// Sets `isStray` and `tap` of a finger that has just gone down.
void Input::CheckForStrayTap(Finger& finger) {
    const Vec2 position = finger.pointer.position;
    const double now = TheStage().realTime;
    TouchTarget* hit = finger.targets.empty() ? nullptr : finger.targets.front().Get();
    TouchTarget* missed = hit ? MissedButton(*hit, position) : nullptr;
    std::erase_if(recentTaps, [&](const Tap& tap) { return now - tap.time > PauseSeconds; });
    auto makesStray = [&](const Tap& tap) {
        const bool isSecondTry = tap.missed && tap.missed.Get() == (missed ? missed : hit);
        return !isSecondTry && (position - tap.position).Length() < SamePlaceDistance;
    };
    finger.isStray = std::ranges::any_of(recentTaps, makesStray);
    for (auto& [number, other] : fingers) finger.isStray |= makesStray(other.tap);
    finger.tap = {position, now, finger.isStray ? nullptr : missed};
}

void Input::FingerMoved(Finger& finger, Vec2 position) {
    Pointer& pointer = finger.pointer;
    pointer.delta = position - pointer.position;
    pointer.position = position;
    if (!finger.hasMovedFar && (position - pointer.start).Length() < DragDistance) return;
    finger.hasMovedFar = true;
    if (finger.dragTarget)
        return Stage::CallAndLogErrors(finger.dragTarget.Get(), [&] { finger.dragTarget->OnDrag(pointer); });
    if (finger.targets.empty() || !finger.targets.front()) return;
    // Offers the drag to the topmost target and then to those on its parents, such as a scroll view.
    for (Node* node = &finger.targets.front()->node(); node; node = node->Parent()) {
        auto* target = node->Get<TouchTarget>();
        bool handlesDrag = false;
        if (target) Stage::CallAndLogErrors(target, [&] { handlesDrag = target->OnDrag(pointer); });
        if (!handlesDrag) continue;
        finger.dragTarget = target;
        // The other targets are released and won't count as tapped.
        for (auto& other : finger.targets)
            if (other && other != target) Stage::CallAndLogErrors(other.Get(), [&] { other->OnUp(pointer); });
        finger.targets = {finger.dragTarget};
        return;
    }
}

void Input::FingerUp(int number, Vec2 position) {
    auto found = fingers.find(number);
    if (found == fingers.end()) return;
    Finger finger = found->second;
    fingers.erase(found);
    finger.hasMovedFar |= (position - finger.pointer.start).Length() >= DragDistance;  // without a Move on the way
    finger.pointer.position = position;
    finger.tap.time = TheStage().realTime;
    if (!finger.dragTarget) recentTaps.push_back(finger.tap);
    isStrayTap = finger.isStray;
    for (auto& target : finger.targets) {
        if (target) Stage::CallAndLogErrors(target.Get(), [&] { target->OnUp(finger.pointer); });
        // This is a tap even if the finger has moved, as long as it is still on the target and nothing was dragged. A
        // finger that hasn't moved always is, although a pressed button shrinks away from under it at the edge.
        const bool isOnTarget = target && (!finger.hasMovedFar || target->HitTest(position));
        if (!finger.dragTarget && isOnTarget && target->IsActiveAndEnabled())
            Stage::CallAndLogErrors(target.Get(), [&] { target->OnTapped(finger.pointer); });
    }
    isStrayTap = false;
}

void Input::Release(const Finger& finger) {
    for (auto& target : finger.targets)
        if (target) Stage::CallAndLogErrors(target.Get(), [&] { target->OnUp(finger.pointer); });
}

void Input::CancelTouches() {
    recentTaps.clear();
    for (auto& [number, finger] : std::exchange(fingers, {})) Release(finger);
}

void Input::Step() {
    for (auto& event : std::exchange(pendingEvents, {})) Stage::CallAndLogErrors(nullptr, event);
    for (auto& [number, finger] : fingers) {
        finger.pointer.heldSeconds += StepSeconds;
        if (finger.dragTarget || finger.holdReported || finger.pointer.heldSeconds < HoldSeconds ||
            finger.targets.empty())
            continue;
        auto& target = finger.targets.front();
        // An unsteady finger moves, but it still holds the target if it stays there and drags nothing.
        if (target && finger.hasMovedFar && !target->HitTest(finger.pointer.position)) continue;
        finger.holdReported = true;
        if (target) Stage::CallAndLogErrors(target.Get(), [&, &f = finger] { target->OnHeld(f.pointer); });
    }
}
