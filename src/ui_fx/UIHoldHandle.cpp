/*
 * Runs OnMoveOut when a hold begins and OnMoveIn when it ends; if the store lacks the key by then,
 * it is set and OnLearned runs too.
 */
#include "ui_fx/UIHoldHandle.h"

#include "platform/store/KeyValueStore.h"
#include "state/UserDataUtils.h"

REGISTER_COMPONENT(UIHoldHandle);

void UIHoldHandle::OnHeld(const Pointer&) {
    isHold = true;
    OnMoveOut();
}

void UIHoldHandle::OnUp(const Pointer&) {
    constexpr const char* Learned = "INSTRUCTION_DISH_TUTORIAL";
    // A release that no hold preceded does nothing.
    if (!std::exchange(isHold, false)) return;
    OnMoveIn();
    if (Store().HasKey(Learned)) return;
    UserDataUtils::SetInt(Learned, 1);
    OnLearned();
}

void UIHoldHandle::Fields(FieldList& f) {
    f("OnMoveOut", OnMoveOut);
    f("OnMoveIn", OnMoveIn);
    f("OnLearned", OnLearned);
    Touch::Fields(f);
}
