#include "ui_fx/EffectFlyCoinGem.h"

#include "app/AudioManage.h"
#include "platform/base/Log.h"
#include "platform/scene/FieldList.h"
#include "ui_fx/FlyingRewards.h"

REGISTER_COMPONENT(EffectFlyCoinGem);

float EffectFlyCoinGem::PlayEffect2(int which, const Ref<Node>& start, const Ref<Node>& end) {
    auto index = static_cast<size_t>(which);
    if (!start || !end || index >= listItemPrefab.size()) {
        LogWarning(node().Path() + " has nothing to let fly, or its way has no " + (start ? "end" : "start"));
        return 0;
    }
    if (which == 0) AudioManage::PlayClickCoin();
    else AudioManage::PlayClickGem();
    return FlyRewards({listItemPrefab[index], start->CanvasPosition(), end->CanvasPosition(), Num, _scale});
}

void EffectFlyCoinGem::EffectDelay(float seconds, int which, Ref<Node> start, Ref<Node> end) {
    auto fly = [this, which, start = std::move(start), end = std::move(end)] {
        if (IsRunning()) PlayEffect2(which, start, end);
    };
    After(seconds, "fly", fly, Time::Real);
}

void EffectFlyCoinGem::Fields(FieldList& f) {
    f("listItemPrefab", listItemPrefab);
    f("Num", Num);
    f("_scale", _scale);
}
