#include "worldmap/CupcakeTruck.h"

#include <string>

#include "platform/scene/FieldList.h"
#include "platform/widgets/Text.h"
#include "popups/TimeText.h"
#include "state/Cupcakes.h"

REGISTER_COMPONENT(CupcakeTruck);

void CupcakeTruck::OnEnable() {
    CheckTimeCupcake();
    Every(RealSeconds(1), "wait", [this] { CheckTimeCupcake(); });
}

void CupcakeTruck::CheckTimeCupcake() {
    txtCupcake->SetText(std::to_string(Cupcakes::Count()) + "/" + std::to_string(Cupcakes::MaxCount));
    int secondsLeft = Cupcakes::SecondsUntilNextBatch();
    // Ends the wait for good, so that the batch stays ready even if the device's clock is set back.
    if (secondsLeft == 0) Cupcakes::SkipWait();
    btnCupCake->SetActive(secondsLeft == 0);
    txtCollect->node().SetActive(secondsLeft > 0);
    if (secondsLeft > 0) txtCollect->SetText(ClockText(secondsLeft, /*withHours*/ true));
}

void CupcakeTruck::Fields(FieldList& f) {
    f("txtCupcake", txtCupcake);
    f("txtCollect", txtCollect);
    f("btnCupCake", btnCupCake);
}
