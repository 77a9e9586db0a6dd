#include "restaurants/RestaurantSetup.h"

#include <algorithm>
#include <map>
#include <set>

#include "app/AudioManage.h"
#include "kitchen/DishView.h"
#include "kitchen/DrinkMachine.h"
#include "kitchen/Foods.h"
#include "kitchen/Station.h"
#include "level/GameManage.h"
#include "level/UIGamePlayHandle.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Text.h"
#include "state/GameSetting.h"
#include "state/Items.h"
#include "state/LevelEvents.h"
#include "state/Restaurants.h"

REGISTER_COMPONENT(RestaurantSetup);

void RestaurantSetup::Fields(FieldList& f) { f("music", music); }

void RestaurantSetup::OnCreate() { AudioManage::PrepareMusic(music); }
void RestaurantSetup::OnEnable() { AudioManage::PlayAllAudio(); }  // only unmutes the sound

// Opens the whole kitchen, not only the new foods.
void RestaurantSetup::OpenFood() {
    // Locked machines ignore this. RevealStations() starts those that the new foods unlock.
    for (auto* machine : TheStage().Root().GetAllActive<DrinkMachine>()) machine->StartFilling();
    std::vector<int> newFoods;
    for (int food = 1; food <= MaxFoods; ++food)
        if (IsFoodNew(food)) newFoods.push_back(food);
    const Restaurant* restaurant = FindRestaurant(GameSetting.IDRestaurant);
    const bool isFirstLevel = restaurant && GameSetting.Num_Levels == restaurant->firstLevel;
    // The first level of a restaurant begins with a tutorial, which explains the dish.
    const bool presentsDish = newFoods.size() == 1 && !isFirstLevel;
    for (int food : newFoods) {
        MarkFoodIntroduced(food);  // unlocks the stations that IntroduceFood reveals
        Run(IntroduceFood(food, presentsDish));
    }
    AudioManage::PlayMusic(music);
    SetTutorial();  // also starts the level
}

// Reveals the stations that a food unlocks. If `presentsDish` is set, shows a dish with this food first.
Task RestaurantSetup::IntroduceFood(int food, bool presentsDish) {
    std::map<float, std::vector<Ref<Station>>> stationsByDelay;
    Ref<Station> mainStation;  // the one that has the food's name
    for (auto* station : TheStage().Root().GetAll<Station>())
        if (station->food == food && station->IsUnlocked()) {
            stationsByDelay[station->revealDelay].emplace_back(station);
            if (!station->textKey.empty()) mainStation = station;
        }
    if (stationsByDelay.empty()) co_return;
    AudioManage::PlayReveal();
    if (presentsDish && mainStation) co_await ShowNewDish(mainStation);
    else co_await Seconds(0.4f);
    for (auto& [delay, stations] : stationsByDelay) Run(RevealStations(stations, delay));
}

Task RestaurantSetup::RevealStations(std::vector<Ref<Station>> stations, float delay) {
    if (delay > 0) {
        co_await Seconds(delay);
        AudioManage::PlayReveal();
    }
    constexpr float PadlockSeconds = 0.36f;  // until the clip "fx-unlock" opens the padlock
    for (auto& station : stations)
        if (station) {
            const bool hadPadlock = !station->IsHidden();
            station->Reveal();
            Burst("stars", TheStage().Root(), station->node().ToCanvas() * station->node().Bounds().Centre());
            if (auto* machine = station->node().Get<DrinkMachine>())
                machine->After(hadPadlock ? PadlockSeconds : 0, "start", [machine] { machine->StartFilling(); });
        }
}

// The name of the new food springs in with a dish that contains it, which then flies to the food's station. The dish
// is the first guest's order: in a level with a new food, that guest orders nothing else.
Task RestaurantSetup::ShowNewDish(Ref<Station> station) {
    const auto& orders = GameSetting._infoCusLevel;
    if (orders.empty()) co_return;
    constexpr float PresentedScale = 2.4f, FlightSeconds = 0.45f;
    Ref<Node> card = TheStage().Spawn("new-dish", TheStage().Root());
    Node &dish = *card->Find("dish"), &label = *card->Find("label"), &halo = *card->Find("halo"),
         &rays = *card->Find("rays");
    dish.Get<DishView>()->Show(orders.begin()->second.IDFood1);
    label.GetAll<Text>().front()->SetTextKey(station->textKey);
    Animate(dish).ScaleTo(PresentedScale).Over(0.45f).Ease(Ease::OutBack);
    Animate(halo).ScaleTo(0.9f).Over(0.35f);
    Animate(rays).ScaleTo(0.8f).Over(0.4f).Delay(0.05f);
    Animate(rays).TurnBy(-40).Over(2).Ease(Ease::Linear);
    Animate(label).ScaleTo(1).Over(0.35f).Delay(0.15f).Ease(Ease::OutBack);
    co_await Seconds(1.4f);
    for (Node* part : {&halo, &rays, &label}) Animate(*part).ScaleTo(0).Over(0.2f).Ease(Ease::InBack);
    Vec2 target = card->ToCanvas().Inverse() * station->node().CanvasPosition();
    Animate(dish).JumpTo(target, 90).ScaleTo(0.8f).Over(FlightSeconds).Ease(Ease::InQuad);
    co_await Seconds(FlightSeconds);
    card->Remove();
}

// Shows which stations have been upgraded, then starts the level and its tutorial.
void RestaurantSetup::SetTutorial() {
    const std::set<int> upgraded = TakeNewUpgrades();  // the items upgraded since the last level here
    for (auto* station : TheStage().Root().GetAllActive<Station>()) {
        const bool wasUpgraded =
            std::ranges::any_of(upgraded, [&](int item) { return station->ShowsItem(item); });
        if (wasUpgraded && station->IsOpen()) station->PlayUpgrade();  // new stations open later, in Reveal()
    }
    Emit(LevelEvent::LevelStarted);  // the tutorial waits for this event
    GameSetting.isStartGame = true;
    if (auto level = GameManage::Instance()) {
        level->CountTime();
        if (level->LockClick) level->LockClick->SetActive(false);  // it has blocked taps until now
    }
    if (auto levelScreens = UIGamePlayHandle::Instance()) levelScreens->ShowDelayedWarning();
}
