#include "worldmap/CupcakeTruck.h"

#include "platform/scene/FieldList.h"
#include "platform/store/KeyValueStore.h"
#include "platform/widgets/Text.h"
#include "state/GameSetting.h"
#include "state/StoredTime.h"
#include "ui_fx/TimeText.h"

REGISTER_COMPONENT(CupcakeTruck);

namespace {
constexpr int64_t Wait = 2 * 60 * 60;
constexpr const char* LastTime = "last_cupcake_receive_time";
}

bool CupcakeTruck::IsOpen() {
    return GameSetting.isUnlockAll || Store().HasKey("TutorialCupcakeMap") ||
           Store().GetInt("Levels1") >= GameSetting._openCupcake;
}

int SecondsUntilCupcakes() {
    auto last = StoredTime(LastTime);
    int64_t left = last ? *last + Wait - Now() : 0;
    if (left > 0) return static_cast<int>(left);
    Store().DeleteKey(LastTime);
    return 0;
}

void CupcakeTruck::OnEnable() {
    CheckTimeCupcake();
    Every(
        1, "wait", [this] { CheckTimeCupcake(); }, Time::Real);
}

void CupcakeTruck::CheckTimeCupcake() {
    int left = SecondsUntilCupcakes();
    if (btnCupCake) btnCupCake->SetActive(left == 0);
    if (!txtCollect) return;
    txtCollect->node().SetActive(left > 0);
    if (left > 0) txtCollect->Say(ClockText(left, true));
}

void CupcakeTruck::Fields(FieldList& f) {
    f("txtCollect", txtCollect);
    f("btnCupCake", btnCupCake);
}
