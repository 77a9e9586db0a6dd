#include "tutorials/TutorialHC.h"

#include "app/AudioManage.h"
#include "app/MyFirebaseTracking.h"
#include "chef/CharacterObject.h"
#include "kitchen/DishView.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/GuestPlace.h"
#include "level/HeartTimeLest.h"
#include "level/LevelState.h"
#include "level/UIGamePlayHandle.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Shade.h"
#include "popups/Parts.h"
#include "popups/Tooltip.h"
#include "popups/TutorialSpotlight.h"
#include "popups/UIPopup.h"
#include "state/GameSetting.h"
#include "state/UserDataUtils.h"
#include "tutorials/PanelLight.h"
#include "tutorials/Recipes.h"
#include "tutorials/TutorialScript.h"

REGISTER_COMPONENT(TutorialHC);

namespace {
constexpr float StuckSeconds = 4;     // a step that takes longer needs the player to clear something
constexpr float MaxWaitSeconds = 25;  // without a possible step; then the player goes on alone
Ref<TutorialHC> current;

// If two places share a name, like the halves of a grill, returns the one that can be used.
ItemClick* FindPlace(const std::string& name) {
    auto level = GameManage::Instance();
    if (!level) return nullptr;  // on a map
    auto chef = CharacterObject::Instance();
    ItemClick* found = nullptr;
    for (auto& place : level->LstItemClick)
        if (place && NameOf(place->TypePos) == name &&
            (!found || (chef->CanUse(*place) && !chef->CanUse(*found))))
            found = place.Get();
    return found;
}

// For places that the tutorial book has no text for.
const TutorialPanel& TextFor(const ItemClick& place) {
    static const TutorialPanel takeUp{"Tus4"}, add{"TusFinish"}, putOnTray{"Tip2"}, throwAway{"Tus18"};
    if (place.does == Verb::Trash) return throwAway;
    if (place.does == Verb::Add) return add;
    return place.does == Verb::Tray && !place.idFood ? putOnTray : takeUp;
}

bool IsSpringingIn(const Node& node) {
    auto* screen = node.GetInParents<UIPopup>();
    return (screen && !screen->HasArrived()) || node.ToCanvas().a == 0;
}

// False while another screen covers it, which a tap beside it in the light may have opened, or while it is greyed
// out.
bool CanBeTapped(const Node* node) {
    UIPopup* top = TopPopup();
    if (!node || !node->IsActive() || (top && node->GetInParents<UIPopup>() != top)) return false;
    const auto* button = node->Get<Button>();
    return !button || button->interactable;
}

int DishFor(const ItemClick& place) {
    if (place.IsBurnt()) return 0;  // there is no dish to promise
    if (place.idFood) return place.idFood;
    auto chef = CharacterObject::Instance();
    if (auto* guest = GuestAt(place); guest && !guest->ProductID.empty()) {
        auto isHeld = [&](int dish) { return chef->hands.Find(dish) >= 0; };
        auto found = std::ranges::find_if(guest->ProductID, isHeld);
        return found == guest->ProductID.end() ? guest->ProductID.front() : *found;
    }
    if (const int made = chef->WouldMake(place).dish) return made;
    return place.makes.empty() ? 0 : place.makes.front()[1];  // made on a board
}
}

Ref<TutorialHC> TutorialHC::Instance() { return current; }

TutorialHC& TutorialHC::Begin(const std::string& key) {
    if (current) current->End(false);
    auto& tutorial = TheStage().Spawn("tutorial", TheStage().Root()).Add<TutorialHC>();
    tutorial.key = key;
    return tutorial;
}

void TutorialHC::BeginOnMap(const std::string& key) {
    Begin(key).SetStep(TutorialScript::Current().FirstPanel(key));
}

void TutorialHC::OnCreate() {
    light = Get<TutorialSpotlight>();
    taps = &node().Add<TouchGroup>();
    taps->deaf = true;
    Part(*this, "veil").Get<Shade>()->OnClick.Set([this] { ClickAnywhere(); });
}

void TutorialHC::OnEnable() {
    current = this;
    GameSetting.isInTutorial = true;
}

void TutorialHC::OnDisable() { Leave(); }

void TutorialHC::Leave() {
    if (current.Get() != this) return;
    current = {};
    GameSetting.isInTutorial = false;
}

// Ignores a step in the kitchen unless it brings the waiting guest what he ordered.
void TutorialHC::SetStep(int step) {
    const TutorialPanel* next = TutorialScript::Current().Panel(step);
    if (!next || next == panel) return;
    ItemClick* stepPlace = FindPlace(next->tap);
    auto* guest = NeediestGuest();
    if (guest && !paused && (stepPlace || next->tap == "wait")) {
        const NextTap needed = NextTapFor(*guest);
        if ((needed.place ? NameOf(needed.place->TypePos) : "wait") != next->tap) return;
        stepPlace = needed.place;
    }
    CurrentStep = step;
    SetPanel(*next, stepPlace);
}

void TutorialHC::SetPanel(const TutorialPanel& next, ItemClick* at) {
    if (lit) Hide();
    panel = &next;
    waited = 0;
    place = at;
    target = place ? &place->node() : TheStage().Find(panel->tap);
    leave = panel->leave.empty() ? nullptr : TheStage().Find(panel->leave);
}

// If the player went his own way, the events of the book don't lead to the next step. Then the guest's order does.
void TutorialHC::Lead() {
    const bool isForKitchen = !panel || place || panel->tap == "wait";
    auto* guest = NeediestGuest();
    auto chef = CharacterObject::Instance();
    if (!guest || !chef || paused || !isForKitchen || !chef->ListTypePos.empty()) return;
    if (lit && place && chef->CanUse(*place)) return;
    const NextTap next = NextTapFor(*guest);
    if (!next.place && !next.waits) return End(false);
    if (panel && place.Get() == next.place) return;
    const bool isTray =
        next.place && next.place->does == Verb::Tray;  // the book's text is about dishes that it put there itself
    const int step =
        isTray ? -1 : TutorialScript::Current().PanelAt(next.place ? NameOf(next.place->TypePos) : "wait");
    if (step >= 0) CurrentStep = step;
    SetPanel(step >= 0 ? *TutorialScript::Current().Panel(step) : TextFor(*next.place), next.place);
}

bool TutorialHC::Points() const { return lit && panel->tap != "wait"; }

void TutorialHC::OnUpdate() {
    GoOn();
    if (taps) taps->deaf = !TakesTaps();
}

void TutorialHC::GoOn() {
    if (GameManage::Instance() && (GameSetting.isGamewin || GameSetting.isGameLose)) return End(false);
    light->StepAside(GameSetting.isPauseGame);
    if (GameSetting.isPauseGame) return;
    if (paused) OnPauseGame();  // closing the pause screen has let the level go on
    Lead();
    if (current.Get() != this) return;
    if (Points()) {
        if (!place && panel->tap != "anywhere" && !CanBeTapped(target.Get())) End(false);
    } else if ((waited += StepSeconds) > MaxWaitSeconds) {
        End(false);
    } else if (!lit && panel) {
        constexpr float OpeningSeconds = 0.9f;
        if (TheStage().Find("new-dish")) waited = -OpeningSeconds;  // the new dish is presented first
        if (waited >= 0 && CanShow()) Show();
    }
}

bool TutorialHC::CanShow() const {
    if (place) {
        auto chef = CharacterObject::Instance();
        return panel->then == "twice" || (chef->ListTypePos.empty() && chef->CanUse(*place));
    }
    const Node* litNode = target ? target.Get() : leave.Get();
    return !litNode || !IsSpringingIn(*litNode);
}

// The tutorial takes taps while it points and between two panels; otherwise the kitchen or the map gets them.
bool TutorialHC::TakesTaps() const {
    if (lit) return Points();
    const bool isForBooster = panel && target && !place;  // used before it is explained, it would be gone
    if (GameManage::Instance() && !paused) return isForBooster;
    return hasSpoken && !(panel && waited > StuckSeconds);
}

void TutorialHC::Show() {
    lit = hasSpoken = true;
    waited = 0;
    AudioManage::PlayButtonClick();
    HideTooltip(node());  // it would cover the text
    int dish = place ? DishFor(*place) : 0;
    ShowPart(*this, "tutorial-picture", dish != 0);
    Part(*this, "tutorial-dish").Get<DishView>()->Show(dish);
    Node& text = Part(*this, "tutorial-text");
    text.position.x = dish ? -40.0f : 0.0f;
    text.size.x = dish ? 262.0f : 390.0f;
    constexpr float RingWidth = 16;
    Part(*this, "veil").Get<Shade>()->rim = place ? RingWidth : 0;  // there may be another button next to a button
    light->Show(LightOf(*panel, place.Get(), target.Get(), leave.Get()));
    if (auto* button = target && !place ? target->Get<Button>() : nullptr)
        button->OnClick.Add([tutorial = Ref<TutorialHC>(this), shownPanel = panel] {
            if (tutorial && tutorial->lit && tutorial->panel == shownPanel)
                tutorial->Follow(shownPanel->then);
        });
}

void TutorialHC::Hide() {
    lit = false;
    panel = nullptr;
    waited = 0;
    light->Hide();
}

void TutorialHC::ClickAnywhere() {
    if (!lit || panel->tap != "anywhere" || !light->CanHaveBeenRead()) return;
    AudioManage::PlayButtonNormalClick();
    Follow(panel->then);
}

// A tap in the light. The place behind it is tapped once; an order beside it is lit only to be read.
void TutorialHC::OnClicked(const Pointer& pointer) {
    if (!lit || panel->tap == "wait") return;
    if (panel->tap == "anywhere") return ClickAnywhere();
    if (!place || (leave && leave->Bounds().Contains(leave->ToCanvas().Inverse() * pointer.position))) return;
    Ref<ItemClick> tapped = place;
    if (panel->then != "twice") Hide();
    tapped->StartMoveCharacter();
}

// A lit button gets the tap itself.
bool TutorialHC::Hit(Vec2) const { return !(lit && target && !place); }

void TutorialHC::Follow(const std::string& next) {
    if (next.empty()) return;
    if (next == "end") return End(true);
    if (next != "guest" && next != "wait") return SetStep(std::stoi(next));
    if (lit) Hide();
    if (auto level = GameManage::Instance(); level && next == "guest") level->CreateCustomer();
}

void TutorialHC::End(bool learnt) {
    if (current.Get() != this) return;
    if (learnt) {
        UserDataUtils::SetString(key, "Ok");
        MyFirebaseTracking::CompleteTutorial(key);
    }
    Leave();
    if (paused) UnPauseGame();
    if (auto hub = UIGamePlayHandle::Instance()) hub->TutorialIsOver();
    node().Remove();
}
