// The overlay of a tutorial, in kitchens, on maps and in the resort. It dims the screen except for holes around
// what the tutorial is about. A ring and a hand mark the target, and a guide explains it. The holes follow
// moving targets, and only they let taps through. The guide and the speech bubble appear where they cover as
// little as possible of what the player must see. Later, they move only if one of them covers a hole.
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

using TrackedArea = std::function<Hole()>;  // returns where the area is now on the canvas
TrackedArea AreaOf(Node& node);  // follows the node; after its removal, stays where the node was last

class TutorialSpotlight : public Component {
  public:
    struct Panel {  // one page of a tutorial
        std::string textKey{};
        std::vector<TrackedArea> highlights{};   // the holes; the ring surrounds the first one
        TrackedArea handTarget{};                // what the hand points at; the first hole unless set
        std::vector<TrackedArea> keepVisible{};  // areas without holes that the guide should not cover
        // A hint says that a tap anywhere continues, and there is no hand. The caller handles the tap.
        bool tapAnywhere = false;
        bool isDark = true;  // if false, the overlay is transparent, but still blocks taps
    };
    void Show(Panel newPanel);
    // False for the first second, so that a player who is still tapping in the kitchen doesn't skip the text.
    // The hint that a tap continues appears when this becomes true.
    bool CanContinue() const { return time >= 1; }
    // Fades out, but the overlay still blocks all taps. To let them through, remove the node or set ignoresTouch of
    // its TouchGroup.
    void Hide();
    void FadeAway();  // lets taps through at once, and removes the node when it has faded out
    // Call this with true when a screen opens above the tutorial, and with false when it has closed. In between,
    // the tutorial is invisible.
    void StepAside(bool aside);

    void OnCreate() override;
    void OnUpdate() override;

  private:
    struct Placement {
        Vec2 guide;
        bool mirrored = false;  // the speech bubble is to the left of the guide
    };
    static std::array<Hole, 2> GuideAndBubbleAreas(const Placement& candidate);
    float CoveredHoleArea(const Placement& candidate) const;
    float CostOf(const Placement& candidate) const;  // higher if it covers more of what the player must see
    Placement BestPlacement() const;
    void PlaceGuide(const Placement& newPlacement);
    void PlaceRing(const Hole& area);
    void PlaceHand(const Hole& area);

    Panel panel;
    Placement placement;
    Ref<Shade> overlay;
    bool isShown = false, isAside = false;
    float time = 0;            // seconds since the panel appeared
    float startMargin = 0;     // how much larger the holes are at first; then they shrink to what they show
    float coveredSeconds = 0;  // how long the guide or the bubble has been covering a hole
};
