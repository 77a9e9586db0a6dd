/*
 * Plays a particle effect wherever a pointer goes down, through one handler on the global input.
 */
#include "ui_fx/VVClickEffect.h"

#include "platform/scene/FieldList.h"
#include "platform/widgets/Input.h"
#include "ui_fx/EffectController.h"

REGISTER_COMPONENT(VVClickEffect);

void VVClickEffect::OnCreate() {
    Singleton::OnCreate();
    if (node().IsRemoved()) return;  // by Singleton, because there is one already
    // The handler stays registered, so it holds a Ref that tests false once this component is
    // gone.
    TheInput().onAnyDown.push_back([self = Ref<VVClickEffect>(this)](const Pointer& pointer) {
        if (self) EffectController::RunEffectTransForm(pointer.position, self->effect);
    });
}

void VVClickEffect::Fields(FieldList& f) { f("effect", effect); }
