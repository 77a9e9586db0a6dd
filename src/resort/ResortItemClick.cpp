#include "resort/ResortItemClick.h"

#include <algorithm>

#include "platform/motion/Tween.h"
#include "platform/scene/Stage.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Input.h"
#include "popups/Tooltip.h"
#include "resort/ManageResort.h"
#include "resort/ManageResortItem.h"

REGISTER_COMPONENT(ResortItemClick);

bool ResortItemClick::HitTest(Vec2 position) const {
    // Roofs, treetops and sunshades leave the upper corners of a picture empty, and something behind it may be visible
    // there. So the upper half of the touch area is half an ellipse.
    const Rect picture = node().Bounds();
    const Matrix toCanvas = node().ToCanvas();
    const Vec2 fromCentre = position - toCanvas * picture.Centre();
    const float x = fromCentre.x / std::max(picture.size.x * toCanvas.a, minTouchSize.x) * 2,
                y = fromCentre.y / std::max(picture.size.y * toCanvas.d, minTouchSize.y) * 2;
    const bool isInUpperCorner = y > 0 && x * x + y * y > 1;
    return !isInUpperCorner && TouchTarget::HitTest(position);
}

void ResortItemClick::OnDown(const Pointer& pointer) {
    constexpr float HoldSeconds = 0.5f;  // as in Input.cpp, which calls OnHeld after this time
    constexpr float DelaySeconds = 0.1f, FadeSeconds = 0.1f;
    wasHeld = false;
    auto resort = ManageResort::Instance();
    if (!resort) return;
    resort->view->OnDown(pointer);  // stops the moving camera, like a touch beside the piece
    // A ring around the finger fills up until the piece has been held long enough. It doesn't appear while two
    // fingers zoom the island.
    if (TheInput().ActivePointers().size() > 1 || !resort->CanRestyle(*node().GetInParents<ManageResortItem>()))
        return;
    ring = &TheStage().Spawn("resort/hold", TheStage().Root());
    ring->SetCanvasPosition(pointer.position);
    ring->opacity = 0;
    // The delay keeps the ring invisible during quick taps and drags.
    Animate(*ring).FadeAllTo(1).Over(FadeSeconds).Delay(DelaySeconds).RealTime();
    Node& progress = *ring->Find("filling");
    progress.Get<Image>()->fillAmount = 0;
    Animate(progress).FillTo(1).Over(HoldSeconds).Ease(Ease::Linear).RealTime();
}

void ResortItemClick::OnUp(const Pointer&) {
    if (ring) ring->Remove();
}

// After a short tap, a tooltip says to press and hold the piece.
void ResortItemClick::OnTapped(const Pointer&) {
    auto resort = ManageResort::Instance();
    if (!wasHeld && resort && resort->CanRestyle(*node().GetInParents<ManageResortItem>()))
        ShowTooltip(Translate("HoldPiece"), node());
}

void ResortItemClick::OnHeld(const Pointer& pointer) {
    OnUp(pointer);  // removes the ring
    auto resort = ManageResort::Instance();
    const auto& resortItem = *node().GetInParents<ManageResortItem>();
    // On a piece without styles, such as a ruin, a finger that has rested can still drag the island.
    wasHeld = resort && TheInput().ActivePointers().size() == 1 && resort->CanRestyle(resortItem);
    if (wasHeld) resort->OpenStyles(resortItem);
}

// Returning false lets the finger drag the island. After a long press it must not, because the camera may be moving
// to the piece.
bool ResortItemClick::OnDrag(const Pointer&) { return wasHeld; }
