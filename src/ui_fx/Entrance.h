// How one thing on a screen comes in: a button slides in and bounces, a page scrolls, a prize fades in and turns. The words
// stand in the templates; what they do stands in one table in Entrance.cpp.
#pragma once
#include <span>

#include "platform/scene/FieldList.h"
#include "platform/scene/Node.h"

// clang-format off
enum class MoveType {
    MoveLeftToRight, MoveRightToLeft, MoveUpToDown, MoveDownToUp,                   // grows while it slides
    None, Scale, Show,                                                              // Show: fades in after its delay
    MoveLeftToRNoScale, MoveRightToLNoScale, MoveUptoDNocale, MoveDownToUNoscale,   // slides at full size
    Rotion, FaceIn_Out,                                                             // FaceIn_Out: HideCombo takes it away
    PageScrollLeftR, PageScrollRighttL, PageScrollUptD, PageScrollDowtU
};
// clang-format on
std::span<const std::string_view> NamesOf(MoveType);

// Its place and size at rest are those it had before it first moved, so it ends there whatever interrupts it. What slides up
// may be moved sideways meanwhile, and the other way round: a button makes room for a price that has just come.
class Entrance {
  public:
    Entrance() = default;
    Entrance(Node& what, ::MoveType how) : ob(what), MoveType(how) {}

    Ref<Node> ob;
    ::MoveType MoveType = ::MoveType::Scale;
    float duration = 0, durationShowFull = 0;  // delay in seconds, also of the fading; the second one on a full page

    struct Timing {
        float TimeBack = 0.4f;
        float Range = 50;  // where slides begin; pages come from five times as far
        bool full = false;
    };
    void Hide();  // until it begins
    void Begin(const Timing& timing);
    void Rest();               // where it belongs, at once
    void FadeOut();            // over its duration
    bool PulsesPanel() const;  // the panel gives a little when it lands
    bool Goes() const { return MoveType == ::MoveType::FaceIn_Out; }

    void Fields(FieldList& f);

  private:
    void Put(Vec2 place);  // along its way only

    bool sized = false, placed = false;  // its size, its place at rest is known
    Vec2 at, scale{1, 1};
    float opacity = 1, rotation = 0;
};
