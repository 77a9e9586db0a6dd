#include "popups/TutorialSpotlight.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/PlayerName.h"
#include "platform/draw/Layers.h"
#include "platform/motion/Tween.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Shade.h"
#include "platform/widgets/TouchTarget.h"
#include "popups/Parts.h"

REGISTER_COMPONENT(TutorialSpotlight);

namespace {
constexpr float Darkness = 0.66f, FadeOutSeconds = 0.12f;
constexpr Vec2 DefaultGuidePosition{-404, 126};  // as in content/art/more/tutorial.svg
constexpr Vec2 GuideToBubble{370, 13};
constexpr Vec2 GuideCentre{0, 20}, GuideHalfSize{112, 138}, BubbleHalfSize{262, 84};  // with a small margin
constexpr float NegligibleArea = 200;  // in square canvas units; the guide may cover this much without moving
constexpr float MaxCoveredSeconds = 0.4f;  // how long a hole stays covered before the guide moves

// The type Hole also describes areas that aren't holes, such as those of the guide and the speech bubble.
float OverlapArea(const Hole& a, const Hole& b) {
    float width = std::min(a.centre.x + a.halfSize.x, b.centre.x + b.halfSize.x) -
                  std::max(a.centre.x - a.halfSize.x, b.centre.x - b.halfSize.x);
    float height = std::min(a.centre.y + a.halfSize.y, b.centre.y + b.halfSize.y) -
                   std::max(a.centre.y - a.halfSize.y, b.centre.y - b.halfSize.y);
    return std::max(0.0f, width) * std::max(0.0f, height);
}
}

TrackedArea AreaOf(Node& node) {
    return [target = Ref<Node>(&node), last = Hole{}]() mutable {
        if (target) last = HoleAround(*target);
        return last;
    };
}

void TutorialSpotlight::OnCreate() {
    overlay = Part(*this, "veil").Get<Shade>();
    constexpr float OuterRingWidth = 7;  // the part of the ring outside the hole
    overlay->edgeMargin = OuterRingWidth;
    node().opacity = 0;
}

void TutorialSpotlight::Show(Panel newPanel) {
    // The holes shrink from beyond the edges of the screen. If it is still dark from the last panel, it would flash.
    const bool isDarkAlready = node().opacity > 0 && panel.isDark;
    startMargin = isDarkAlready ? 60 : 1200;
    panel = std::move(newPanel);
    isShown = true;
    time = coveredSeconds = 0;
    SetTextKey(*this, "tutorial-text", panel.textKey, {PlayerName()});
    overlay->colour.a = panel.isDark ? Darkness : 0;
    for (const char* name : {"halo", "spot-ring", "sparkle", "sparkle-2", "sparkle-3"})
        ShowPart(*this, name, !panel.highlights.empty());
    ShowPart(*this, "hint-hand", !panel.tapAnywhere && !panel.highlights.empty());
    ShowPart(*this, "tutorial-next", panel.tapAnywhere);
    OnUpdate();  // makes the holes, which the guide should not cover
    PlaceGuide(BestPlacement());
}

void TutorialSpotlight::Hide() {
    isShown = false;
    overlay->holes.clear();
}

void TutorialSpotlight::FadeAway() {
    SetEnabled(false);  // otherwise OnUpdate() would set the opacity
    auto* touchGroup = Get<TouchGroup>();
    (touchGroup ? *touchGroup : node().Add<TouchGroup>()).ignoresTouch = true;
    Animate(node()).FadeAllTo(0).Over(FadeOutSeconds).RealTime().Then([this] { node().Remove(); });
}

void TutorialSpotlight::StepAside(bool aside) {
    isAside = aside;
    // Moves the tutorial behind the screen that has opened, because even an invisible overlay blocks taps.
    node().layer = aside ? Layer::Interface : Layer::Top;
}

void TutorialSpotlight::OnUpdate() {
    constexpr float FadeInSeconds = 0.25f, HintFadeSeconds = 0.15f;
    const float targetOpacity = isShown && !isAside ? 1.0f : 0.0f,
                maxChange = StepSeconds / (targetOpacity > 0 ? FadeInSeconds : FadeOutSeconds);
    node().opacity = std::clamp(targetOpacity, node().opacity - maxChange, node().opacity + maxChange);
    if (!isShown) return;
    overlay->holes.clear();
    for (const TrackedArea& getArea : panel.highlights) overlay->holes.push_back(getArea());
    if (!panel.highlights.empty()) {
        PlaceRing(overlay->DrawnHole(overlay->holes.front()));
        PlaceHand(panel.handTarget ? panel.handTarget() : overlay->holes.front());
    }
    time += StepSeconds;
    constexpr float ShrinkSeconds = 0.4f;
    const float remaining = std::max(0.0f, 1 - time / ShrinkSeconds);
    overlay->drawMargin = startMargin * remaining * remaining;
    Node& tapToContinue = Part(*this, "tutorial-next");
    tapToContinue.opacity =
        std::clamp(tapToContinue.opacity + (CanContinue() ? StepSeconds / HintFadeSeconds : -1), 0.0f, 1.0f);
    const bool mustStay = panel.tapAnywhere && CanContinue();  // the player may be about to tap the bubble
    coveredSeconds = mustStay || CoveredHoleArea(placement) < NegligibleArea ? 0 : coveredSeconds + StepSeconds;
    if (coveredSeconds < MaxCoveredSeconds) return;
    coveredSeconds = 0;
    if (Placement better = BestPlacement(); CoveredHoleArea(placement) - CoveredHoleArea(better) > NegligibleArea)
        PlaceGuide(better);
}

void TutorialSpotlight::PlaceRing(const Hole& area) {
    constexpr std::pair<const char*, Vec2> Offsets[]{{"halo", {}},
                                                     {"spot-ring", {}},
                                                     {"sparkle", {0.86f, 0.68f}},
                                                     {"sparkle-2", {-0.86f, 0.91f}},
                                                     {"sparkle-3", {1.16f, -0.54f}}};
    for (auto [name, offset] : Offsets)
        Part(*this, name).position = area.centre + Vec2{offset.x * area.halfSize.x, offset.y * area.halfSize.y};
    float pulse = std::sin(time * 7);
    // Like the hole, the halo has smaller corners if the area is small.
    constexpr float HaloCornerRadius = 54, HaloWidth = 70;
    float haloScale = std::clamp(std::min(area.halfSize.x, area.halfSize.y) / HaloCornerRadius, 0.1f, 1.0f);
    Part(*this, "halo").scale = {haloScale, haloScale};
    Part(*this, "halo").size = area.halfSize * (2 / haloScale) + Vec2{2 * HaloWidth, 2 * HaloWidth};
    // It grows by the same amount in width and height. Otherwise, a wide ring would cover what is beside it.
    const float growth = 3 + 3 * pulse;
    Part(*this, "spot-ring").size = area.halfSize * 2 + Vec2{growth, growth};
}

// The hand is to the left of the area and below it. Close to the left or lower edge of the screen, it changes sides.
void TutorialSpotlight::PlaceHand(const Hole& area) {
    float pulse = std::sin(time * 7);
    // 1: to the right of the area, or above it; -1: to the left, or below.
    float sideX = area.centre.x < -420 ? 1.0f : -1.0f, sideY = area.centre.y < -200 ? 1.0f : -1.0f;
    Node& hand = Part(*this, "hint-hand");
    hand.position = area.centre + Vec2{sideX * (area.halfSize.x + 34 + 5 * pulse),
                                       sideY * (area.halfSize.y * 0.4f + 40 + 4 * pulse)};
    hand.scale = {-sideX * 1.35f, -sideY * 1.35f};
    hand.rotation = -sideY * sideX * 62;
}

std::array<Hole, 2> TutorialSpotlight::GuideAndBubbleAreas(const Placement& candidate) {
    Vec2 toBubble{candidate.mirrored ? -GuideToBubble.x : GuideToBubble.x, GuideToBubble.y};
    return {{{candidate.guide + GuideCentre, GuideHalfSize}, {candidate.guide + toBubble, BubbleHalfSize}}};
}

float TutorialSpotlight::CoveredHoleArea(const Placement& candidate) const {
    float covered = 0;
    for (const Hole& part : GuideAndBubbleAreas(candidate))
        for (const Hole& hole : overlay->holes) covered += OverlapArea(part, hole);
    return covered;
}

// The weights say what is worst to cover: a hole, then the hand, then what should stay visible.
float TutorialSpotlight::CostOf(const Placement& candidate) const {
    float cost = 20 * CoveredHoleArea(candidate);
    for (const Hole& part : GuideAndBubbleAreas(candidate)) {
        for (const TrackedArea& getArea : panel.keepVisible) cost += OverlapArea(part, getArea());
        if (!panel.tapAnywhere && !panel.highlights.empty())
            cost += 3 * OverlapArea(part, HoleAround(Part(*this, "hint-hand"), /*margin=*/0));
    }
    return cost;
}

// Tries a grid of positions, with the bubble on either side, and returns the one with the lowest cost.
// Among similar ones, the closest to the default position wins.
TutorialSpotlight::Placement TutorialSpotlight::BestPlacement() const {
    Placement best{DefaultGuidePosition};
    float lowestCost = CostOf(best);
    for (bool mirrored : {false, true})
        for (float y = DefaultGuidePosition.y; y >= -240; y -= 26)
            for (float x = -530; x <= 30; x += 28) {
                Placement candidate{{mirrored ? -x : x, y}, mirrored};
                float cost = CostOf(candidate) + (candidate.guide - DefaultGuidePosition).Length();
                if (cost < lowestCost) {
                    lowestCost = cost;
                    best = candidate;
                }
            }
    return best;
}

void TutorialSpotlight::PlaceGuide(const Placement& newPlacement) {
    placement = newPlacement;
    float side = placement.mirrored ? -1.0f : 1.0f;
    Node &guide = Part(*this, "guide"), &bubble = Part(*this, "tutorial-bubble");
    // The bubble may be mirrored, but not what is in it.
    for (const char* name : {"tutorial-text", "tutorial-picture", "tutorial-next"}) {
        Node& part = Part(*this, name);
        part.scale.x = side * std::abs(part.scale.x);
    }
    StopTweens(guide);
    StopTweens(bubble);
    // Both start a little lower and spring up to their positions.
    Vec2 bubblePosition = placement.guide + Vec2{side * GuideToBubble.x, GuideToBubble.y};
    guide.position = placement.guide - Vec2{0, 24};
    guide.scale = {side * 1.15f, 1.15f};
    bubble.position = bubblePosition - Vec2{0, 24};
    bubble.scale = {side * 0.9f, 0.9f};
    Animate(guide).MoveTo(placement.guide).Over(0.3f).Ease(Ease::OutBack).RealTime();
    Animate(bubble).MoveTo(bubblePosition).ScaleTo(Vec2{side, 1}).Over(0.3f).Ease(Ease::OutBack).RealTime();
}
