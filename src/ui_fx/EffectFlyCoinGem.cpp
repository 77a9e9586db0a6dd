/*
 * Checks a request, plays the sound for the kind of picture and hands the flight to FlyRewards(),
 * whose duration it returns. A delayed request goes through the same path and the same checks when
 * its time comes.
 */
#include "ui_fx/EffectFlyCoinGem.h"

#include <utility>

#include "app/AudioManage.h"
#include "platform/base/Log.h"
#include "platform/scene/FieldList.h"
#include "ui_fx/FlyingRewards.h"

REGISTER_COMPONENT(EffectFlyCoinGem);

float EffectFlyCoinGem::PlayEffect2(int picture, const Ref<Node>& start, const Ref<Node>& end) {
    // A negative index becomes a huge size_t, so the one comparison with size() rejects it as
    // well.
    auto index = static_cast<size_t>(picture);
    if (!start || !end || index >= listItemPrefab.size()) {
        LogWarning(node().Path() + " can't fly picture " + std::to_string(picture) +
                   ": start, end or picture is missing");
        return 0;
    }
    constexpr int Coin = 0;  // index in listItemPrefab
    // Each index other than 0 gets the sound of a gem, also that of a picture which a scene file
    // adds.
    if (picture == Coin) AudioManage::PlayClickCoin();
    else AudioManage::PlayClickGem();
    return FlyRewards({.picture = listItemPrefab[index],
                       .from = start->CanvasPosition(),
                       .to = end->CanvasPosition(),
                       .pictureCount = Num,
                       .scale = _scale});
}

void EffectFlyCoinGem::EffectDelay(float seconds, int picture, Ref<Node> start, Ref<Node> end) {
    auto fly = [this, picture, start = std::move(start), end = std::move(end)] {
        // The component may have been disabled during the delay; then neither sound nor flight
        // follows.
        if (IsActiveAndEnabled()) PlayEffect2(picture, start, end);
    };
    After(RealSeconds(seconds), "fly", fly);
}

void EffectFlyCoinGem::Fields(FieldList& f) {
    f("listItemPrefab", listItemPrefab);
    f("Num", Num);
    f("_scale", _scale);
}
