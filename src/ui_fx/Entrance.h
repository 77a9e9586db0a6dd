// How one part of a screen appears: a button slides in and bounces, a page scrolls, a reward fades in and turns. Templates name
// the type; the table in Entrance.cpp defines the motion.
#pragma once
#include <span>

#include "platform/scene/FieldList.h"
#include "platform/scene/Node.h"

// clang-format off
enum class MoveType {
    MoveLeftToRight, MoveRightToLeft, MoveUpToDown, MoveDownToUp,                   // grow while they slide
    None, Scale, Show,                                                              // Show: fades in after its delay
    MoveLeftToRNoScale, MoveRightToLNoScale, MoveUptoDNocale, MoveDownToUNoscale,   // slide at full size
    Rotion, FaceIn_Out,                                                             // FaceIn_Out: fades out on HideCombo
    PageScrollLeftR, PageScrollRighttL, PageScrollUptD, PageScrollDowtU
};
// clang-format on
std::span<const std::string_view> NamesOf(MoveType);

// Remembers the place and size that its node had before it first moved, and ends there whatever interrupts it. It moves the
// node only along the slide: a button that slides up may be moved sideways meanwhile, to make room for a new price.
class Entrance {
  public:
    Entrance() = default;
    Entrance(Node& node, ::MoveType type) : ob(node), MoveType(type) {}

    Ref<Node> ob;
    ::MoveType MoveType = ::MoveType::Scale;
    // Delays in seconds; the second one applies on a full page. `duration` is also how long fading takes.
    float duration = 0, durationShowFull = 0;

    struct Timing {
        float TimeBack = 0.4f;
        float Range = 50;  // distance of a slide; pages come from five times as far
        bool full = false;
    };
    void Hide();  // until Begin
    void Begin(const Timing& timing);
    void SnapToRest();         // snaps to its final place
    void FadeOut();            // takes `duration` seconds
    bool PulsesPanel() const;  // does the panel yield a little when it lands?
    bool FadesOut() const { return MoveType == ::MoveType::FaceIn_Out; }

    void Fields(FieldList& f);

  private:
    void Put(Vec2 newPosition);  // only in the direction of the slide

    bool sized = false, placed = false;  // are its size and its place at rest known?
    Vec2 position, scale{1, 1};
    float opacity = 1, rotation = 0;
};
