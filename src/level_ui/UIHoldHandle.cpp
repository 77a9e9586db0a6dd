#include "level_ui/UIHoldHandle.h"

#include <utility>

#include "platform/storage/KeyValueStore.h"
#include "state/UserDataUtils.h"

REGISTER_COMPONENT(UIHoldHandle);

void UIHoldHandle::OnHeld(const Pointer&) {
    isHold = true;
    OnMoveOut();  // the recipe card slides out
}

void UIHoldHandle::OnUp(const Pointer&) {
    // Stored when the player has held the recipe card out for the first time.
    constexpr const char* LearnedKey = "INSTRUCTION_DISH_TUTORIAL";
    if (!std::exchange(isHold, false)) return;
    OnMoveIn();
    // Like Storage().SetInt, but also syncs the value.
    if (!Storage().HasKey(LearnedKey)) UserDataUtils::SetInt(LearnedKey, 1);
}

void UIHoldHandle::OnTapped(const Pointer& pointer) {
    constexpr double HoldSeconds = 0.5;  // as in Input.cpp, which calls OnHeld after this time
    if (pointer.heldSeconds < HoldSeconds) OnTap();
}

void UIHoldHandle::Fields(FieldList& f) {
    f("OnMoveOut", OnMoveOut);
    f("OnMoveIn", OnMoveIn);
    f("OnTap", OnTap);
    TouchTarget::Fields(f);
}
