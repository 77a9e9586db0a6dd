// How one part of a screen appears, such as a button that slides in and bounces. The table in Entrance.cpp defines
// the motion for each MoveType. Scene files may name any of them, but none does at present; EFPopupBtn gives buttons
// MoveDownToUp or Scale.
#pragma once
#include <span>
#include <string_view>

#include "platform/scene/FieldList.h"
#include "platform/scene/Node.h"

// clang-format off
enum class MoveType {
    MoveLeftToRight, MoveRightToLeft, MoveUpToDown, MoveDownToUp,                  // grow while they slide
    None, Scale, Show,                                                             // no motion; grow; grow, fade in
    MoveLeftToRNoScale, MoveRightToLNoScale, MoveUptoDNocale, MoveDownToUNoscale,  // slide at full size
    Rotion, FaceIn_Out,                                                            // grow, fade in; Rotion turns too
    PageScrollLeftR, PageScrollRighttL, PageScrollUptD, PageScrollDowtU            // scroll in from further away
};
// clang-format on
std::span<const std::string_view> NamesOf(MoveType);

// Remembers the position, scale, rotation and opacity that its node had before it first moved; SnapToRest()
// restores them if the motion is interrupted. A slide changes only one coordinate: while a button slides up, a
// screen may move it sideways to make space for a price.
class Entrance {
  public:
    Entrance() = default;
    Entrance(Node& node, ::MoveType type) : ob(node), MoveType(type) {}

    Ref<Node> ob;  // the part that appears
    ::MoveType MoveType = ::MoveType::Scale;
    // Despite their names, these are delays: seconds until a part starts to fade, turn or scroll. Slides, None and
    // Scale ignore them. `durationShowFull` applies when the shop expands to show all its packs. `duration` is also
    // how long a fade takes.
    float duration = 0, durationShowFull = 0;

    struct Timing {
        float TimeBack = 0.4f;    // seconds; each step of a motion takes a fraction of this
        float Range = 50;         // distance of a slide; pages come from five times as far
        bool isFullPage = false;  // the shop has expanded, so `durationShowFull` applies
    };
    void Hide();                       // shrinks the part to nothing until Begin() is called
    void Begin(const Timing& timing);  // does nothing unless Hide() was called before
    void SnapToRest();                 // stops the motion and restores the values at rest
    void FadeOut();                    // takes `duration` seconds
    // True if this part slides in. The panel then shrinks a little for a moment, except in a UIPopup.
    bool PulsesPanel() const;
    // Whether this part fades out when the event HideCombo is dispatched. At present, only tests dispatch it.
    bool FadesOutOnHideCombo() const { return MoveType == ::MoveType::FaceIn_Out; }

    void Fields(FieldList& f);

  private:
    void SetPosition(Vec2 newPosition);  // changes only the coordinate along which it slides

    // Whether the values below have been stored. hasRestScale also stands for the opacity and rotation.
    bool hasRestScale = false, hasRestPosition = false;
    Vec2 restPosition, restScale{1, 1};
    float restOpacity = 1, restRotation = 0;
};
