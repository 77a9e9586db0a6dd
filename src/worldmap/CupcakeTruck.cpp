#include "worldmap/CupcakeTruck.h"

#include "platform/scene/FieldList.h"
#include "platform/widgets/Text.h"
#include "popups/TimeText.h"
#include "state/Cupcakes.h"

REGISTER_COMPONENT(CupcakeTruck);

void CupcakeTruck::OnEnable() {
    CheckTimeCupcake();
    Every(
        1, "wait", [this] { CheckTimeCupcake(); }, Time::Real);
}

void CupcakeTruck::CheckTimeCupcake() {
    txtCupcake->Say(std::to_string(Cupcakes::Held()) + "/" + std::to_string(Cupcakes::Most));
    int left = Cupcakes::SecondsToWait();
    if (left == 0) Cupcakes::EndWait();
    btnCupCake->SetActive(left == 0);
    txtCollect->node().SetActive(left > 0);
    if (left > 0) txtCollect->Say(ClockText(left, true));
}

void CupcakeTruck::Fields(FieldList& f) {
    f("txtCupcake", txtCupcake);
    f("txtCollect", txtCollect);
    f("btnCupCake", btnCupCake);
}
