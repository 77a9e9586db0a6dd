#include "kitchen/ItemClick.h"

#include "app/AudioManage.h"
#include "kitchen/ClockManage.h"
#include "kitchen/DishView.h"
#include "kitchen/DrinkMachine.h"
#include "kitchen/Station.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Text.h"
#include "state/GameSetting.h"
#include "state/LevelEvents.h"
#include "state/LevelRules.h"
#include "ui_fx/Parts.h"

REGISTER_COMPONENT(ItemClick);

std::span<const std::string_view> NamesOf(Verb) {
    static constexpr std::string_view names[]{"Nothing", "Serve", "StartPan", "Take",
                                              "Add",     "Drink", "Tray",     "Trash"};
    return names;
}

void ItemClick::Fields(FieldList& f) {
    f("TypePos", TypePos);
    f("index", index);
    f("does", does);
    f("makes", makes);
    f("sound", sound);
    f("clickSound", clickSound);
    f("pans", pans);
    f("_clock", _clock);
    f("station", station);
    f("machine", machine);
    f("trayDish", trayDish);
    f("CheckClick", CheckClick);
    Touch::Fields(f);
}

void ItemClick::OnCreate() {  // what hangs on the node needs no naming
    if (!_clock && !node().GetAll<ClockManage>().empty()) _clock = node().GetAll<ClockManage>().front();
    if (!station) station = node().Get<Station>();
    if (!machine) machine = node().Get<DrinkMachine>();
    if (!trayDish && does == Verb::Tray && !node().GetAll<DishView>().empty())
        trayDish = node().GetAll<DishView>().front();
    if (!CheckClick) CheckClick = node().Find("check");
}

bool ItemClick::IsOpen() const { return !station || station->IsOpen(); }

void ItemClick::OnClicked(const Pointer&) { StartMoveCharacter(); }

void ItemClick::StartMoveCharacter() {
    if (clickSound >= 0) AudioManage::PlaySlot(SoundList::SoundGamePlay1, clickSound);
    else if (clickSound == -1) AudioManage::PlayButtonNormalClick();

    constexpr double SecondTapWithin = 0.5;
    double now = TheStage().realTime;
    if (_clock && _clock->isDone && now - firstTap <= SecondTapWithin) {
        firstTap = -10;
        ThrowBurntAway();
    } else {
        firstTap = now;
    }
    PlayClickSpineAnimation();
    Run(ShowFor(0.7f, CheckClick));
    Tell(LevelEvent::PlaceTapped, {.place = this});
}

void ItemClick::PlayClickSpineAnimation() {
    if (station) station->Tapped();
}

void ItemClick::ThrowBurntAway() {
    AudioManage::PlaySoundTrash();
    _clock->GetFood();
    ItemClick* bin = nullptr;
    for (auto* place : TheStage().Root().GetAll<ItemClick>())
        if (place->does == Verb::Trash) bin = place;
    PayForWaste(bin);
    Tell(LevelEvent::BurntThrownAway);
}

void PayForWaste(ItemClick* bin) {
    constexpr int Coins = 3;
    int& earned = GameSetting.Current_Coins;
    earned -= Coins;
    if (CheckTypeLevel()) earned = std::max(0, earned);  // a goal never counts less than none
    GameSetting.Coins_Recycle += Coins;
    GameSetting.isItemRecebin = true;
    if (!bin) return;
    if (bin->station) bin->station->Eat();
    Node& loss = TheStage().Spawn("coin-loss", bin->node());
    if (auto texts = loss.GetAll<Text>(); !texts.empty()) texts.front()->Say("-" + std::to_string(Coins));
}
