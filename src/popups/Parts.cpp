/*
 * Finds nodes below a screen's node by name and changes their visibility, text, picture, scale or
 * place. The functions that take a name go through Part(), which throws instead of returning null,
 * so a misspelt name fails at once. ShowPart() and ShrinkAway() work on the same parts and notice
 * each other through the name of the shrinking tween.
 */
#include "popups/Parts.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "platform/base/Names.h"
#include "platform/device/Device.h"
#include "platform/motion/Tween.h"
#include "platform/scene/Node.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "ui_fx/Pulsing.h"

namespace {
constexpr std::string_view ShrinkingName = "shrink away";

// Depth first, without the node itself. Runs only after a lookup has failed, to collect the
// candidates for the spelling hint.
void CollectNames(const Node& node, std::vector<std::string>& names) {
    for (Node* child : node.Children()) {
        names.push_back(child->name);
        CollectNames(*child, names);
    }
}

template <class T>
T& Get(const Node& part) {
    T* found = part.Get<T>();
    if (!found) throw std::runtime_error(part.Path() + " has no " + NameOfType(typeid(T)));
    return *found;
}
template <class T>
T& Get(const Component& screen, std::string_view name) {
    return Get<T>(Part(screen, name));
}
}

Node& Part(const Component& screen, std::string_view name) {
    if (Node* part = screen.node().Find(name)) return *part;
    std::vector<std::string> names;
    CollectNames(screen.node(), names);
    // The log names the component and its node before this message.
    throw std::runtime_error("has no part " + std::string(name) + SpellingHint(std::string(name), names));
}

void ShowPart(const Component& screen, std::string_view name, bool shown) {
    Node& part = Part(screen, name);
    if (!shown && HasTweens(part, ShrinkingName)) return;  // it will be gone in a moment
    // Finishing the tween runs `hide` from ShrinkAway(), which restores the scale but also
    // deactivates the part, so SetActive() must come afterwards.
    FinishTweens(part, ShrinkingName);
    part.SetActive(shown);
}
void SetText(const Component& screen, std::string_view name, const std::string& text) {
    Get<Text>(screen, name).SetText(text);
}
void SetText(const Component& screen, std::string_view name, int number) {
    SetText(screen, name, std::to_string(number));
}
void SetTextKey(const Component& screen, std::string_view name, std::string_view textKey,
                std::vector<std::string> values) {
    Get<Text>(screen, name).SetTextKey(textKey, std::move(values));
}
void ShowPicture(const Component& screen, std::string_view name, std::string_view picture) {
    Get<Image>(screen, name).SetPicture(picture);
}

void FitPicture(Node& node, std::string_view picture, Vec2 centre, Vec2 maxSize, float maxScale) {
    auto& image = Get<Image>(node);
    image.SetPicture(picture);
    const Rect bounds = image.picture ? image.picture.Bounds() : Rect{};
    // The tightest of the three limits wins: a 200 x 100 picture in a 100 x 100 area gets min(1,
    // 0.5, 1) = 0.5. Sizes below 1 count as 1, so an empty picture doesn't divide by zero.
    const float scale = std::min(
        {maxScale, maxSize.x / std::max(1.0f, bounds.size.x), maxSize.y / std::max(1.0f, bounds.size.y)});
    node.scale = {scale, scale};
    // The middle of the picture may lie away from the node's origin; that offset shrinks with the
    // picture, hence the factor.
    node.position = centre - bounds.Centre() * scale;
}
void FitPicture(const Component& screen, std::string_view name, std::string_view picture, Vec2 centre,
                Vec2 maxSize, float maxScale) {
    FitPicture(Part(screen, name), picture, centre, maxSize, maxScale);
}

void ShrinkAway(Node& part) {
    if (!part.IsSelfActive() || HasTweens(part, ShrinkingName)) return;
    FinishTweens(part);  // gives it its full size: a button is still springing back from the tap
    // Another tap or pulse would enlarge it again.
    auto setLively = [&part](bool isLively) {
        if (auto* button = part.Get<Button>()) button->interactable = isLively;
        if (auto* pulse = part.Get<Pulsing>()) pulse->SetEnabled(isLively);
    };
    setLively(false);
    // Reads the scale after the running tweens have finished and before the new one starts, so a
    // later ShowPart() finds the full size.
    auto hide = [&part, setLively, fullScale = part.scale] {
        part.SetActive(false);
        part.scale = fullScale;
        setLively(true);
    };
    Animate(part).ScaleTo(0).Over(0.2f).RealTime().Named(ShrinkingName).Then(hide);
}

void FadeIn(Node& part, float seconds) {
    FinishTweens(part, "fade in");
    // Had an earlier fade not been finished first, its half-way opacity would become the target
    // here.
    const float opacity = std::exchange(part.opacity, 0.0f);
    Animate(part).FadeAllTo(opacity).Over(seconds).RealTime().Named("fade in");
}

void JumpIn(Node& figure, float delay) {
    constexpr float HighestHat = 220;  // how far a figure may reach above the middle of the screen
    const Vec2 place = figure.position;
    // Half the canvas height brings the middle of the screen down to its lower edge, and the rest
    // hides what reaches above the middle.
    figure.position.y -= TheDevice().canvasSize.y / 2 + HighestHat;
    Animate(figure).MoveTo(place).Over(0.45f).Delay(delay).Ease(Ease::OutBack).RealTime();
}

Task ShowFor(float seconds, Ref<Node> part) {
    if (!part) co_return;
    part->SetActive(true);
    co_await Seconds(seconds);
    // The node may have been destroyed during the wait, so the reference is checked again.
    if (part) part->SetActive(false);
}

void CollapseRow(const Component& screen, std::string_view row, float gap) {
    Node& removed = Part(screen, row);
    // A second call for the same row must not shrink the panel again.
    if (!removed.IsSelfActive()) return;
    removed.SetActive(false);
    Node& panel = *removed.Parent();
    // With rows of 80 and a gap of 20, the panel loses 100. Rows at 100 and -100 around a removed
    // one at 0 move to 50 and -50, again 100 apart.
    float height = removed.size.y + gap;
    panel.size.y -= height;
    // Positions count from the centre of the panel, so the rows on each side move by half the height.
    for (Node* other : panel.Children())
        other->position.y += (other->position.y > removed.position.y ? -height : height) / 2;
}
