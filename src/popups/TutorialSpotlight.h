// The dark veil of a tutorial, in kitchens, on maps and in the resort. Its holes light up what the tutorial is
// about; a ring and a hand mark the target, and a guide explains it. The holes follow moving targets, and only
// they let taps through. The guide and her speech bubble appear where they cover nothing that the player must
// see, and stay there so that the text can be read.
//
//     auto& spotlight = *TheStage().Spawn("tutorial", TheStage().Root()).Get<TutorialSpotlight>();
//     spotlight.Show({.textKey = "TusMap5", .highlights = {AreaOf(button)}});
#pragma once
#include <array>
#include <functional>
#include <string>
#include <vector>

#include "platform/draw/Painter.h"
#include "platform/scene/Component.h"

class Shade;

using HighlightedArea = std::function<Hole()>;  // on the canvas; called every step
HighlightedArea AreaOf(Node& node);  // follows the node; after its removal, stays where it was last

class TutorialSpotlight : public Component {
  public:
    struct Panel {  // what one step of a tutorial shows
        std::string textKey{};
        std::vector<HighlightedArea> highlights{};   // the holes; the ring surrounds the first one
        HighlightedArea handTarget{};                // what the hand points at; if empty, the first hole
        std::vector<HighlightedArea> keepVisible{};  // not lit, but the guide must not cover it
        bool tapAnywhere = false;  // a tap anywhere continues: a hint says so, and there is no hand
        bool isDark = true;        // if false, the veil is invisible, but still blocks taps
    };
    void Show(Panel newPanel);
    // False for the first second, so that a player who is still tapping in the kitchen doesn't skip the text.
    // The hint that a tap continues appears when this becomes true.
    bool CanHaveBeenRead() const { return time >= 1; }
    void Hide();                 // blocks all taps until the next panel
    void StepAside(bool aside);  // makes way for a screen that opens above the tutorial

    void OnCreate() override;
    void OnUpdate() override;

  private:
    struct Placement {
        Vec2 guide;
        bool mirrored = false;  // the speech bubble is to the left of the guide
    };
    static std::array<Hole, 2> GuideAndBubble(const Placement& candidate);
    float CoveredHoleArea(const Placement& candidate) const;
    float CostOf(const Placement& candidate) const;
    Placement BestPlacement() const;
    void PlaceGuide(const Placement& newPlacement);
    void PlaceRing(const Hole& area);
    void PlaceHand(const Hole& area);

    Panel panel;
    Placement placement;
    Ref<Shade> veil;
    bool isShown = false, isAside = false;
    float time = 0;            // seconds since the panel appeared
    float coveredSeconds = 0;  // how long the guide or her bubble has been covering a hole
};
