/*
 * Lets taps through the veil of a popup that is still arriving, and starts a task on that popup
 * that blocks them again afterwards.
 */
#include "ui_fx/LetTapsPass.h"

#include "platform/widgets/Touch.h"
#include "ui_fx/UIPopup.h"

namespace {
Task BlockOnceItIsThere(Ref<UIPopup> screen, Ref<Touch> veil) {
    const Until there([&screen] { return screen->HasArrived(); });
    co_await there;
    veil->passesThrough = false;
}
}  // namespace

void LetTapsPass(UIPopup* unasked) {
    Node* veil = unasked ? unasked->node().Find("veil") : nullptr;
    auto* its = veil ? veil->Get<Touch>() : nullptr;
    if (!its || unasked->HasArrived()) return;
    Node* panel = unasked->node().Find("popup");
    // Without the veil's help, the panel must stop taps itself.
    if (panel && panel->size != Vec2{} && !panel->Get<Touch>()) panel->Add<Blocker>();
    its->passesThrough = true;
    unasked->Run(BlockOnceItIsThere(unasked, its));
}
