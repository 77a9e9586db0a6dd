// The light of a lesson, in kitchens, on maps and in the resort: all but one place grows dark, a ring lies around it, a hand
// points there and a guide speaks. The light follows its place wherever that goes, and only what is lit takes taps. Guide
// and words begin away from it and from all else the player must see, and stay there to be read.
//
//     auto& light = *TheStage().Spawn("lesson", TheStage().Root()).Get<LessonLight>();
//     light.Show({.term = "TusMap5", .lit = {PlaceOf(button)}});
#pragma once
#include <array>
#include <functional>
#include <string>
#include <vector>

#include "platform/draw/Painter.h"
#include "platform/scene/Component.h"

class Shade;

using ShownPlace = std::function<Hole()>;  // on the canvas, asked in each step
ShownPlace PlaceOf(Node& node);            // where it was last, once it is gone

class LessonLight : public Component {
  public:
    struct Panel {
        std::string term{};
        std::vector<ShownPlace> lit{};   // the first one wears the ring
        ShownPlace hand{};               // what the hand points at in there; none: at all of it
        std::vector<ShownPlace> seen{};  // neither lit nor covered
        bool anywhere = false;  // a tap goes on wherever it falls: the words say so, and no hand points
        bool dark = true;       // else there is only the guide, and the player looks on
    };
    void Show(Panel next);
    // Whoever is just tapping in the kitchen turns no page: only now the words say that a tap goes on.
    bool CanHaveBeenRead() const { return time >= 1; }
    void Hide();                 // no tap goes through until the next panel shows
    void StepAside(bool aside);  // for a screen that opens above the lesson

    void OnCreate() override;
    void OnUpdate() override;

  private:
    struct Stand {
        Vec2 guide;
        bool mirrored = false;  // the words stand left of her
    };
    static std::array<Hole, 2> GuideAndWords(const Stand& stand);
    float CoveredLight(const Stand& stand) const;
    float Covered(const Stand& stand) const;
    Stand BestStand() const;
    void Speak(const Stand& from);
    void RingAround(const Hole& place);
    void PointAt(const Hole& place);

    Panel panel;
    Stand stands;
    Ref<Shade> veil;
    bool shown = false, isAside = false;
    float time = 0;   // since the panel shows
    float hides = 0;  // how long guide or words have lain over what is lit
};
