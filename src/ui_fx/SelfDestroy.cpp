/*
 * Enabling the node starts a timer, and disabling it cancels the timer; when it runs out, the goal
 * is shown before the node is removed or deactivated.
 */
#include "ui_fx/SelfDestroy.h"

#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(SelfDestroy);

void SelfDestroy::OnEnable() {
    After(time, "destroy", [this] {
        if (_uiGoal) _uiGoal->SetActive(true);
        if (CheckDestroy) node().SetActive(false);  // despite its name, CheckDestroy keeps the node
        else node().Remove();
    });
}
void SelfDestroy::OnDisable() { Cancel("destroy"); }

void SelfDestroy::Fields(FieldList& f) {
    f("time", time);
    f("CheckDestroy", CheckDestroy);
    f("_uiGoal", _uiGoal);
}
