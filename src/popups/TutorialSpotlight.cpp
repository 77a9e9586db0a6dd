#include "popups/TutorialSpotlight.h"

#include "app/PlayerName.h"
#include "platform/draw/Layers.h"
#include "platform/motion/Tween.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Shade.h"
#include "popups/Parts.h"

REGISTER_COMPONENT(TutorialSpotlight);

namespace {
constexpr float Darkness = 0.66f;
constexpr Vec2 GuideInDrawing{-404, 126}, ToWords{370, 13};
constexpr Vec2 GuideCentre{0, 20}, GuideHalf{112, 138}, WordsHalf{262, 84};  // with a small margin
constexpr float MinGain = 200;             // square units of lit area that a move has to uncover
constexpr float MaxCoveredSeconds = 0.4f;  // how long a lit place stays covered before the guide moves

float Overlap(const Hole& a, const Hole& b) {
    float width = std::min(a.centre.x + a.half.x, b.centre.x + b.half.x) -
                  std::max(a.centre.x - a.half.x, b.centre.x - b.half.x);
    float height = std::min(a.centre.y + a.half.y, b.centre.y + b.half.y) -
                   std::max(a.centre.y - a.half.y, b.centre.y - b.half.y);
    return std::max(0.0f, width) * std::max(0.0f, height);
}
}

HighlightedArea AreaOf(Node& node) {
    return [shown = Ref<Node>(&node), last = Hole{}]() mutable {
        if (shown) last = HoleAround(*shown);
        return last;
    };
}

void TutorialSpotlight::OnCreate() {
    veil = Part(*this, "veil").Get<Shade>();
    node().opacity = 0;
}

void TutorialSpotlight::Show(Panel next) {
    panel = std::move(next);
    shown = true;
    time = coveredFor = 0;
    SetTextKey(*this, "tutorial-text", panel.textKey, {PlayerName()});
    veil->colour.a = panel.dark ? Darkness : 0;
    for (const char* name : {"halo", "spot-ring", "sparkle", "sparkle-2", "sparkle-3"})
        ShowPart(*this, name, !panel.lit.empty());
    ShowPart(*this, "hint-hand", !panel.anywhere && !panel.lit.empty());
    ShowPart(*this, "tutorial-next", panel.anywhere);
    OnUpdate();
    PlaceGuide(BestPlacement());
}

void TutorialSpotlight::Hide() {
    shown = false;
    veil->holes.clear();
}

void TutorialSpotlight::StepAside(bool aside) {
    isAside = aside;
    node().layer = aside ? Layer::Interface : Layer::Top;
}

void TutorialSpotlight::OnUpdate() {
    float targetOpacity = shown && !isAside ? 1.0f : 0.0f,
          step = StepSeconds / (targetOpacity > 0 ? 0.25f : 0.12f);
    node().opacity = std::clamp(targetOpacity, node().opacity - step, node().opacity + step);
    if (!shown) return;
    veil->holes.clear();
    for (const HighlightedArea& place : panel.lit) veil->holes.push_back(place());
    if (!panel.lit.empty()) {
        RingAround(veil->holes.front());
        PointAt(panel.hand ? panel.hand() : veil->holes.front());
    }
    time += StepSeconds;
    constexpr float CloseSeconds = 0.4f, WholeScreen = 1200;
    const float open = std::max(0.0f, 1 - time / CloseSeconds);
    veil->wider = WholeScreen * open * open;
    constexpr float FadeSeconds = 0.15f;
    Node& next = Part(*this, "tutorial-next");
    next.opacity = std::clamp(next.opacity + (CanHaveBeenRead() ? StepSeconds / FadeSeconds : -1), 0.0f, 1.0f);
    const bool isBeingTapped = panel.anywhere && CanHaveBeenRead();  // nothing may move away from under the finger
    coveredFor = isBeingTapped || CoveredLight(placement) < MinGain ? 0 : coveredFor + StepSeconds;
    if (coveredFor < MaxCoveredSeconds) return;
    coveredFor = 0;
    if (Placement better = BestPlacement(); CoveredLight(placement) - CoveredLight(better) > MinGain)
        PlaceGuide(better);
}

void TutorialSpotlight::RingAround(const Hole& area) {
    constexpr std::pair<const char*, Vec2> Offsets[]{{"halo", {}},
                                                     {"spot-ring", {}},
                                                     {"sparkle", {0.86f, 0.68f}},
                                                     {"sparkle-2", {-0.86f, 0.91f}},
                                                     {"sparkle-3", {1.16f, -0.54f}}};
    for (auto [name, offset] : Offsets)
        Part(*this, name).position = area.centre + Vec2{offset.x * area.half.x, offset.y * area.half.y};
    float pulse = std::sin(time * 7);
    Part(*this, "halo").size = area.half * 3.4f;
    Part(*this, "spot-ring").size = area.half * 2;
    Part(*this, "spot-ring").scale = Vec2{1, 1} * (1.02f + 0.02f * pulse);
}

// Places the hand on the side where the screen has room for it.
void TutorialSpotlight::PointAt(const Hole& area) {
    float pulse = std::sin(time * 7);
    float side = area.centre.x < -420 ? 1.0f : -1.0f, above = area.centre.y < -200 ? 1.0f : -1.0f;
    Node& hand = Part(*this, "hint-hand");
    hand.position = area.centre +
                    Vec2{side * (area.half.x + 34 + 5 * pulse), above * (area.half.y * 0.4f + 40 + 4 * pulse)};
    hand.scale = {-side * 1.35f, -above * 1.35f};
    hand.rotation = -above * side * 62;
}

std::array<Hole, 2> TutorialSpotlight::GuideAndWords(const Placement& candidate) {
    Vec2 toWords{candidate.mirrored ? -ToWords.x : ToWords.x, ToWords.y};
    return {{{candidate.guide + GuideCentre, GuideHalf}, {candidate.guide + toWords, WordsHalf}}};
}

float TutorialSpotlight::CoveredLight(const Placement& candidate) const {
    float covered = 0;
    for (const Hole& part : GuideAndWords(candidate))
        for (const Hole& lit : veil->holes) covered += Overlap(part, lit);
    return covered;
}

// How much of what the player must see would be hidden by the guide and her words. Lit places count most.
float TutorialSpotlight::Covered(const Placement& candidate) const {
    float covered = 20 * CoveredLight(candidate);
    for (const Hole& part : GuideAndWords(candidate)) {
        for (const HighlightedArea& place : panel.seen) covered += Overlap(part, place());
        if (!panel.anywhere && !panel.lit.empty())
            covered += 3 * Overlap(part, HoleAround(Part(*this, "hint-hand"), 0));
    }
    return covered;
}

// The placement that hides least, as near as possible to where the layout has the guide.
TutorialSpotlight::Placement TutorialSpotlight::BestPlacement() const {
    Placement best{GuideInDrawing};
    float lowestCost = Covered(best);
    for (bool mirrored : {false, true})
        for (float y = GuideInDrawing.y; y >= -240; y -= 26)
            for (float x = 0; x <= 560; x += 28) {
                Placement candidate{{mirrored ? 530 - x : x - 530, y}, mirrored};
                float cost = Covered(candidate) + (candidate.guide - GuideInDrawing).Length();
                if (cost < lowestCost) lowestCost = cost, best = candidate;
            }
    return best;
}

void TutorialSpotlight::PlaceGuide(const Placement& from) {
    placement = from;
    float side = from.mirrored ? -1.0f : 1.0f;
    Node &guide = Part(*this, "guide"), &bubble = Part(*this, "tutorial-bubble");
    // Text and picture must not be mirrored with the bubble.
    for (const char* name : {"tutorial-text", "tutorial-picture", "tutorial-next"}) {
        Node& part = Part(*this, name);
        part.scale.x = side * std::abs(part.scale.x);
    }
    StopTweens(guide);
    StopTweens(bubble);
    Vec2 bubblePlace = from.guide + Vec2{side * ToWords.x, ToWords.y};
    guide.position = from.guide - Vec2{0, 24};
    guide.scale = {side * 1.15f, 1.15f};
    bubble.position = bubblePlace - Vec2{0, 24};
    bubble.scale = {side * 0.9f, 0.9f};
    Animate(guide).MoveTo(from.guide).Over(0.3f).Ease(Ease::OutBack).RealTime();
    Animate(bubble).MoveTo(bubblePlace).ScaleTo(Vec2{side, 1}).Over(0.3f).Ease(Ease::OutBack).RealTime();
}
