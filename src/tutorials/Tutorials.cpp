// Starts and continues tutorials when something happens in a level.
#include <string>

#include "app/Boosters.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/HeartTimeLest.h"
#include "level/LevelResult.h"
#include "level/LevelState.h"
#include "level/StatusObject.h"
#include "level_ui/UIGameplayCupcakeBtnHandle.h"
#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/LevelEvents.h"
#include "state/LevelRules.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"
#include "tutorials/TutorialHC.h"
#include "tutorials/TutorialScript.h"

namespace {
// Stored when the player no longer needs the tutorial. Storage() reads such keys; UserDataUtils writes them, because
// it also syncs them with the game server.
constexpr const char* BurnKey = "TutorialItemBurn";
constexpr int MoreGuestsBooster = 7;

void PutOnTray(const std::string& tray, int dish) {
    for (auto& place : GameManage::Instance()->LstItemClick)
        if (place && NameOf(place->TypePos) == tray) place->SetDish(dish);
}

void StartLevelTutorial() {
    auto level = GameManage::Instance();
    const TutorialStart* start = TutorialScript::Current().StartOfLevel();
    if (!level || !start) return;
    TutorialHC& tutorial = TutorialHC::Begin(start->key.empty() ? TutorialKeyOfLevel() : start->key);
    for (auto [node, route] : start->guests) level->CreateCustomerTus2(node, route);
    // The top bar counts only the guests who are still outside, not those who start at their places.
    if (!start->guests.empty()) level->SetCusnumTopbar();
    if (auto cupcakes = UIGameplayCupcakeBtnHandle::Instance(); cupcakes && start->when == "Cupcake")
        cupcakes->GiveCupcakeForTutorial();
    if (start->areGuestsImpatient)
        for (auto& guest : GameSetting.LstCustomerCreate)
            if (guest) guest->StatusObj->TimeLest->SetTimeCupcake();  // leaves a quarter of their patience
    for (auto& [tray, dish] : start->trays) PutOnTray(tray, dish);
    if (start->bringsGuest) level->CreateCustomer();
    if (start->panel >= 0) tutorial.SetStep(start->panel);
}

// Explains burnt food once, while the level is paused. Does nothing if the level forbids burning or throwing away
// food, or if nobody is left to serve. `eventKind` is the pan's ClockManage::eventKind.
void ExplainBurntFood(int eventKind) {
    bool ruleForbids = HasRule(LEVEL_TYPE::NO_RECYLE) || HasRule(LEVEL_TYPE::NO_BURN);
    std::string next =
        TutorialScript::Current().NextStepAfter("burnt " + std::to_string(eventKind), /*guest=*/0);
    if (next.empty() || ruleForbids || TutorialHC::Instance() || Storage().HasKey(BurnKey)) return;
    if (!GameManage::Instance()->IsAnyoneLeftToServe()) return;
    TutorialHC& tutorial = TutorialHC::Begin(BurnKey);
    tutorial.keepsLevelPaused = true;
    OnPauseGame();
    tutorial.ContinueWith(next);
}

// The player has thrown away burnt food, or good food from a board. If they did so unaided, they need no
// explanation later.
void MarkBurntFoodExplained() {
    auto tutorial = TutorialHC::Instance();
    // Only the tutorial about burnt food keeps the level paused.
    if (tutorial && tutorial->keepsLevelPaused) tutorial->Complete();
    else if (!Storage().HasKey(BurnKey)) UserDataUtils::SetString(BurnKey, "Ok");
}

// Explains the booster for more guests, but only if more guests may save the level. Otherwise the player would waste
// the booster.
void ExplainMoreGuests() {
    if (!WasNearlyWon()) return;
    std::string next = TutorialScript::Current().NextStepAfter("more guests", /*guest=*/0);
    if (next.empty() || Storage().HasKey(MoreGuestsTutorialKey) || GetBooster(MoreGuestsBooster).Count() < 1)
        return;
    auto level = GameManage::Instance();
    auto explain = [next] {
        // The popup that offers this booster may have closed by now.
        const bool isOfferOpen = GameSetting.isNeedCus;
        if (isOfferOpen) TutorialHC::Begin(MoreGuestsTutorialKey).ContinueWith(next);
    };
    level->After(RealSeconds(0.5f), "more guests", explain);
}

// Continues the running tutorial with the step that follows this event. Returns false if there is none.
bool ContinueAfter(const std::string& event) {
    auto tutorial = TutorialHC::Instance();
    auto level = GameManage::Instance();
    if (!tutorial || !level) return false;
    const int newestGuestNumber = level->CountCusTus;
    std::string next = TutorialScript::Current().NextStepAfter(event, newestGuestNumber);
    tutorial->ContinueWith(next);
    return !next.empty();
}
}

class Tutorials : public Component {
  public:
    void OnCreate() override {
        using Event = const LevelEventData&;
        Subscribe(LevelEvent::LevelStarted, *this, [](Event) { StartLevelTutorial(); });
        Subscribe(LevelEvent::FoodBurnt, *this, [](Event event) { ExplainBurntFood(event.detail); });
        Subscribe(LevelEvent::FoodThrownAway, *this, [](Event) { MarkBurntFoodExplained(); });
        Subscribe(LevelEvent::OutOfGuests, *this, [](Event) { ExplainMoreGuests(); });
        // Panels that follow "entrance" explain the first table, so the guest goes there.
        Subscribe(LevelEvent::GuestAtEntrance, *this,
                  [](Event event) { event.guest->toFirstTable = ContinueAfter("entrance"); });
        Subscribe(LevelEvent::GuestAtBar, *this, [](Event event) {
            const bool isFirstPlace = event.detail == 0;
            if (isFirstPlace) ContinueAfter("bar");
        });
        Subscribe(LevelEvent::GuestAtTable, *this, [](Event) { ContinueAfter("seat"); });
        // What follows "paid" is only for guests at the bar, not at tables.
        Subscribe(LevelEvent::GuestPaid, *this, [](Event event) {
            if (!event.guest->IsSeated()) ContinueAfter("paid");
        });
        // A player who cooks while nobody is waiting needs no explanation yet. Serving the only guest also
        // leaves nobody waiting, but the tutorial must continue.
        Subscribe(LevelEvent::PlaceUsed, *this, [](Event event) {
            if (event.place->action == PlaceAction::Serve || LeastPatientGuest())
                ContinueAfter("chef " + NameOf(event.place->TypePos));
        });
        Subscribe(LevelEvent::FoodCooked, *this, [](Event event) {
            // Only if the current panel waits for food: a refilled machine must not lead back to an earlier panel.
            auto tutorial = TutorialHC::Instance();
            auto* panel = tutorial ? TutorialScript::Current().Panel(tutorial->CurrentStep) : nullptr;
            if (panel && panel->tapTarget == "wait" && LeastPatientGuest())
                ContinueAfter("cooked " + std::to_string(event.detail));
        });
    }
};
REGISTER_COMPONENT(Tutorials);
