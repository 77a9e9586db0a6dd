#include "restaurants/RestaurantSetup.h"

#include "app/AudioManage.h"
#include "kitchen/DrinkMachine.h"
#include "kitchen/Foods.h"
#include "kitchen/Station.h"
#include "level/GameManage.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "state/GameSetting.h"
#include "state/Items.h"
#include "state/LevelEvents.h"

REGISTER_COMPONENT(RestaurantSetup);

void RestaurantSetup::Fields(FieldList& f) {
    f("music", music);
    f("cuachinh", cuachinh);
    f("cuaphu", cuaphu);
}

void RestaurantSetup::OnCreate() {
    AudioManage::PlayMusic(music, false);
    Hear(LevelEvent::GuestAtEntrance, *this, [this](const LevelNews&) { OpenDoor(cuachinh); });
    Hear(LevelEvent::GuestGoes, *this, [this](const LevelNews& news) {
        int last = news.detail;
        if (last == 173) OpenDoor(cuaphu);
        if (last == 212 || last == 183) OpenDoor(cuachinh);
    });
}
void RestaurantSetup::OnEnable() { AudioManage::PlayAllAudio(); }

void RestaurantSetup::OpenFood() {
    for (auto* machine : TheStage().Root().GetAll<DrinkMachine>(false)) machine->PourNext();
    for (int food = 1; food <= 11; ++food)
        if (IsFoodNew(food)) {
            RememberFood(food);  // at once: leaving in the middle does not unveil it twice
            Run(Unveil(food));
        }
    AudioManage::PlayMusic(music, true);
    SetTutorial();
}

Task RestaurantSetup::Unveil(int food) {
    std::vector<Ref<Station>> stations;
    for (auto* station : TheStage().Root().GetAll<Station>())
        if (station->food == food && station->IsOpen()) stations.emplace_back(station);
    if (stations.empty()) co_return;
    AudioManage::PlayUnveil();
    co_await Seconds(0.4f);
    for (auto& station : stations)
        if (station) {
            station->Revealed();
            Burst("stars", TheStage().Root(), station->node().PlaceOnCanvas());
        }
}

void RestaurantSetup::SetTutorial() {
    for (auto* station : TheStage().Root().GetAll<Station>(false))
        if (station->product && TakeJustUpgraded(station->product)) station->Upgraded();
    Tell(LevelEvent::LevelBegins);
    GameSetting.isStartGame = true;
    if (auto level = GameManage::Instance()) {
        level->CountTime();
        if (level->LockClick) level->LockClick->SetActive(false);
    }
}

// The leaf folds towards its hinge and swings back.
void RestaurantSetup::OpenDoor(Ref<Node> leaf) {
    if (!leaf) return;
    StopTweens(*leaf);
    Animate(*leaf).ScaleTo({0.3f, 1}).Over(0.25f).Next().Delay(1).ScaleTo({1, 1}).Over(0.35f);
}
