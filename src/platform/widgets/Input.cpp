#include "platform/widgets/Input.h"

#include "platform/draw/Clip.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/TextInput.h"

namespace {
constexpr float DragDistance = 12;  // canvas units
constexpr double HoldSeconds = 0.5;

// Something that can be touched, with its drawing order. Targets are collected in tree order.
struct Target {
    TouchTarget* touch;
    int layer, order;
};
void CollectTargets(const Node& node, int layer, int order, Vec2 position, std::vector<Target>& targets) {
    if (!node.IsActive()) return;
    if (auto* group = node.Get<TouchGroup>(); group && group->ignoresTouch) return;
    if (node.layer != Node::Inherit) layer = node.layer;
    if (node.order != Node::Inherit) order = node.order;
    if (auto* target = node.Get<TouchTarget>(); target && target->IsRunning() && target->HitTest(position))
        targets.push_back({target, layer, order});
    if (node.Get<Clip>() && !node.Bounds().Contains(node.ToCanvas().Inverse() * position)) return;
    for (int i = 0; i < node.ChildCount(); ++i)
        CollectTargets(node.Child(i), layer, order, position, targets);
}
}

Input& TheInput() {
    static Input input;
    return input;
}

Input::Input() {
    TheStage().EachStep(Stage::Phase::Input, [this] { Step(); });
}

std::vector<TouchTarget*> Input::TargetsAt(Vec2 position) const {
    std::vector<Target> targets;
    CollectTargets(TheStage().Root(), 0, 0, position, targets);
    CollectTargets(TheStage().Persistent(), 0, 0, position, targets);
    std::ranges::stable_sort(targets, [](const Target& a, const Target& b) {
        return std::pair(a.layer, a.order) < std::pair(b.layer, b.order);
    });
    std::vector<TouchTarget*> found;
    for (auto target = targets.rbegin(); target != targets.rend(); ++target) {
        found.push_back(target->touch);
        if (!target->touch->passesThrough) break;
    }
    return found;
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
    events.push_back([=, this] { FingerDown(position, finger); });
}
void Input::Move(Vec2 position, int finger) {
    events.push_back([=, this] {
        if (auto found = fingers.find(finger); found != fingers.end()) FingerMoved(found->second, position);
    });
}
void Input::Up(Vec2 position, int finger) {
    events.push_back([=, this] { FingerUp(finger, position); });
}
void Input::Wheel(Vec2 position, float lines) {
    events.push_back([=, this] {
        for (TouchTarget* hit : TargetsAt(position))
            for (Node* node = &hit->node(); node; node = node->Parent())
                if (auto* target = node->Get<TouchTarget>(); target && target->OnWheel(lines)) return;
    });
}
void Input::Type(const std::string& text) {
    events.push_back([=, this] {
        if (focusedInput) focusedInput->Type(text);
    });
}
void Input::Press(Key key) {
    events.push_back([=, this] { KeyPressed(key); });
}

void Input::KeyPressed(Key key) {
    if (key == Key::Back && !focusedInput) {
        if (onBack) onBack();
        return;
    }
    if (!focusedInput && key == Key::Enter && inputLeftByBack && inputLeftByBack->node().IsActive())
        inputLeftByBack->Focus(true);
    if (!focusedInput) return;
    if (key == Key::Back) inputLeftByBack = focusedInput;
    if (key == Key::Backspace) focusedInput->Backspace();
    else if (key == Key::Enter) focusedInput->Enter();
    else focusedInput->Focus(false);
}

void Input::FingerDown(Vec2 position, int number) {
    if (fingers.contains(number)) FingerUp(number, position);
    Finger finger;
    finger.pointer = {number, position, position, {}, 0};
    for (TouchTarget* target : TargetsAt(position)) finger.targets.emplace_back(target);
    if (focusedInput && (finger.targets.empty() || finger.targets.front() != focusedInput.Get()))
        focusedInput->Focus(false);
    fingers[number] = finger;
    inputLeftByBack = {};
    lastDownTime = TheStage().realTime, lastDownPosition = position;
    for (auto& callback : onAnyDown) callback(finger.pointer);
    for (auto& touch : finger.targets)
        if (touch) Stage::Guard(touch.Get(), [&] { touch->OnDown(finger.pointer); });
}

void Input::FingerMoved(Finger& finger, Vec2 position) {
    Pointer& pointer = finger.pointer;
    pointer.delta = position - pointer.position;
    pointer.position = position;
    if (!finger.hasMoved && (position - pointer.start).Length() < DragDistance) return;
    finger.hasMoved = true;
    if (finger.dragTarget)
        return Stage::Guard(finger.dragTarget.Get(), [&] { finger.dragTarget->OnDrag(pointer); });
    if (finger.targets.empty() || !finger.targets.front()) return;
    for (Node* node = &finger.targets.front()->node(); node; node = node->Parent()) {
        auto* target = node->Get<TouchTarget>();
        bool takesDrag = false;
        if (target) Stage::Guard(target, [&] { takesDrag = target->OnDrag(pointer); });
        if (!takesDrag) continue;
        finger.dragTarget = target;
        for (auto& other : finger.targets)
            if (other && other != target) Stage::Guard(other.Get(), [&] { other->OnUp(pointer); });
        finger.targets = {finger.dragTarget};
        return;
    }
}

void Input::FingerUp(int number, Vec2 position) {
    auto found = fingers.find(number);
    if (found == fingers.end()) return;
    Finger finger = found->second;
    fingers.erase(found);
    finger.pointer.position = position;
    for (auto& touch : finger.targets) {
        if (touch) Stage::Guard(touch.Get(), [&] { touch->OnUp(finger.pointer); });
        // A moved finger still taps if nothing has taken over the drag and the finger is still on the target.
        if (!finger.dragTarget && touch && touch->IsRunning() && touch->HitTest(position))
            Stage::Guard(touch.Get(), [&] { touch->OnClicked(finger.pointer); });
    }
}

void Input::CancelTouches() {
    for (auto& [number, finger] : std::exchange(fingers, {}))
        for (auto& touch : finger.targets)
            if (touch) Stage::Guard(touch.Get(), [&, &f = finger] { touch->OnUp(f.pointer); });
}

void Input::Step() {
    for (auto& event : std::exchange(events, {})) Stage::Guard(nullptr, event);
    for (auto& [number, finger] : fingers) {
        finger.pointer.heldSeconds += StepSeconds;
        if (finger.hasMoved || finger.holdReported || finger.pointer.heldSeconds < HoldSeconds ||
            finger.targets.empty())
            continue;
        finger.holdReported = true;
        if (auto& touch = finger.targets.front())
            Stage::Guard(touch.Get(), [&, &f = finger] { touch->OnHeld(f.pointer); });
    }
}
