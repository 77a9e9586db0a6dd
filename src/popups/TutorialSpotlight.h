// The spotlight of a tutorial, in kitchens, on maps and in the resort. Everything but the lit places goes dark, a ring and a hand
// mark the target, and a guide speaks. The light follows moving targets, and only what is lit takes taps. The guide and her
// words appear away from everything the player must see, and stay put so that they can be read.
//
//     auto& light = *TheStage().Spawn("tutorial", TheStage().Root()).Get<TutorialSpotlight>();
//     light.Show({.textKey = "TusMap5", .lit = {AreaOf(button)}});
#pragma once
#include <array>
#include <functional>
#include <string>
#include <vector>

#include "platform/draw/Painter.h"
#include "platform/scene/Component.h"

class Shade;

using HighlightedArea = std::function<Hole()>;  // on the canvas; called every step
HighlightedArea AreaOf(Node& node);             // its last place once the node is gone

class TutorialSpotlight : public Component {
  public:
    struct Panel {
        std::string textKey{};
        std::vector<HighlightedArea> lit{};   // the ring surrounds the first one
        HighlightedArea hand{};               // what the hand points at; if empty, the first lit place
        std::vector<HighlightedArea> seen{};  // not lit, but must not be covered
        bool anywhere = false;  // a tap anywhere continues: a hint says so, and there is no hand
        bool dark = true;       // false: only the guide appears, and the player watches
    };
    void Show(Panel next);
    // False at first, so that a player who is tapping away in the kitchen doesn't skip the text. The hint that a tap
    // continues appears once this is true.
    bool CanHaveBeenRead() const { return time >= 1; }
    void Hide();                 // blocks all taps until the next panel
    void StepAside(bool aside);  // makes way for a screen that opens above the tutorial

    void OnCreate() override;
    void OnUpdate() override;

  private:
    struct Placement {
        Vec2 guide;
        bool mirrored = false;  // the words are to the left of the guide
    };
    static std::array<Hole, 2> GuideAndWords(const Placement& candidate);
    float CoveredLight(const Placement& candidate) const;
    float Covered(const Placement& candidate) const;
    Placement BestPlacement() const;
    void PlaceGuide(const Placement& from);
    void RingAround(const Hole& area);
    void PointAt(const Hole& area);

    Panel panel;
    Placement placement;
    Ref<Shade> veil;
    bool shown = false, isAside = false;
    float time = 0;        // seconds since the panel appeared
    float coveredFor = 0;  // seconds that the guide or her words have covered a lit place
};
