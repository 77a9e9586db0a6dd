#include "resort/ResortItemClick.h"

#include "platform/motion/Tween.h"
#include "platform/scene/Stage.h"
#include "platform/text/Language.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Input.h"
#include "popups/Tooltip.h"
#include "resort/ManageResort.h"
#include "resort/ManageResortItem.h"

REGISTER_COMPONENT(ResortItemClick);

void ResortItemClick::OnDown(const Pointer& pointer) {
    constexpr float HoldSeconds = 0.5f, FadeSeconds = 0.1f;  // the ring appears too late to be seen during a drag
    held = false;
    auto resort = ManageResort::Instance();
    if (!resort) return;
    resort->view->OnDown(pointer);
    if (TheInput().AllDown().size() > 1 || !resort->CanChange(*node().GetInParents<ManageResortItem>()))
        return;
    ring = &TheStage().Spawn("resort/hold", TheStage().Root());
    ring->SetCanvasPosition(pointer.position);
    ring->opacity = 0;
    Animate(*ring).FadeAllTo(1).Over(FadeSeconds).Delay(FadeSeconds).RealTime();
    Node& filling = *ring->Find("filling");
    filling.Get<Image>()->amount = 0;
    Animate(filling).FillTo(1).Over(HoldSeconds).Ease(Ease::Linear).RealTime();
}

void ResortItemClick::OnUp(const Pointer&) {
    if (ring) ring->Remove();
}

// The tap was too short: a note says how it is done.
void ResortItemClick::OnClicked(const Pointer&) {
    auto resort = ManageResort::Instance();
    if (!held && resort && resort->CanChange(*node().GetInParents<ManageResortItem>()))
        ShowTooltip(Translate("HoldPiece"), node());
}

void ResortItemClick::OnHeld(const Pointer& pointer) {
    OnUp(pointer);
    auto resort = ManageResort::Instance();
    held = resort && TheInput().AllDown().size() == 1;
    if (held) resort->Change(*node().GetInParents<ManageResortItem>());
}

bool ResortItemClick::OnDrag(const Pointer&) { return held; }  // the camera is already moving to the piece
