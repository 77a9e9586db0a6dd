#include "level_ui/UIHoldHandle.h"

#include "platform/storage/KeyValueStore.h"
#include "state/UserDataUtils.h"

REGISTER_COMPONENT(UIHoldHandle);

void UIHoldHandle::OnHeld(const Pointer&) {
    isHold = true;
    OnMoveOut();  // the recipe card slides out
}

void UIHoldHandle::OnUp(const Pointer&) {
    constexpr const char* TutorialKey = "INSTRUCTION_DISH_TUTORIAL";  // stored after the card's first use
    if (!std::exchange(isHold, false)) return;
    OnMoveIn();
    if (Storage().HasKey(TutorialKey)) return;
    UserDataUtils::SetInt(TutorialKey, 1);  // like Storage().SetInt, but also syncs the value
    OnLearned();
}

void UIHoldHandle::OnTapped(const Pointer& pointer) {
    constexpr double HoldSeconds = 0.5;  // as in Input.cpp, which calls OnHeld after this time
    if (pointer.heldSeconds < HoldSeconds) OnTap();
}

void UIHoldHandle::Fields(FieldList& f) {
    f("OnMoveOut", OnMoveOut);
    f("OnMoveIn", OnMoveIn);
    f("OnLearned", OnLearned);
    f("OnTap", OnTap);
    TouchTarget::Fields(f);
}
