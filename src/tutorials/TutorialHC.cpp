#include "tutorials/TutorialHC.h"

#include <algorithm>

#include "app/AudioManage.h"
#include "app/MyFirebaseTracking.h"
#include "chef/CharacterObject.h"
#include "kitchen/DishView.h"
#include "kitchen/Station.h"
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
#include "popups/StrayTaps.h"
#include "popups/Tooltip.h"
#include "popups/TutorialSpotlight.h"
#include "popups/UIPopup.h"
#include "state/GameSetting.h"
#include "state/UserDataUtils.h"
#include "tutorials/PanelSpotlight.h"
#include "tutorials/Recipes.h"
#include "tutorials/TutorialScript.h"

REGISTER_COMPONENT(TutorialHC);

namespace {
// If a panel can't be shown for this long, the player can tap freely: they may have to do something else first.
constexpr float StuckSeconds = 4;
constexpr float MaxWaitSeconds = 25;  // the tutorial ends if it has asked for no tap for this long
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

// For places without a fitting panel in the script. The strings are text keys.
const TutorialPanel& DefaultPanelFor(const ItemClick& place) {
    static const TutorialPanel pickUp{"Tus4"}, add{"TusFinish"}, putOnTray{"Tip2"}, throwAway{"Tus18"};
    if (place.action == PlaceAction::Trash) return throwAway;
    if (place.action == PlaceAction::Add) return add;
    return place.action == PlaceAction::Tray && !place.idFood ? putOnTray : pickUp;
}

// Whether the node's screen is still opening, or the node is still invisible before its entrance.
bool IsSpringingIn(const Node& node) {
    auto* screen = node.GetInParents<UIPopup>();
    return (screen && !screen->HasOpened()) || node.ToCanvas().a == 0 || node.IsTransparent();
}

// False for a disabled button, and for a node that another screen covers.
bool CanBeTapped(const Node* node) {
    UIPopup* top = TopPopup();
    if (!node || !node->IsActive() || (top && node->GetInParents<UIPopup>() != top)) return false;
    const auto* button = node->Get<Button>();
    return !button || button->interactable;
}

// The stations of a new food appear one after the other. The first guest may order before the last of them is there.
bool AreStationsStillAppearing() {
    return std::ranges::any_of(TheStage().Root().GetAll<Station>(), [](const Station* station) {
        return station->IsUnlocked() && !station->IsOpen();
    });
}

// The dish to show beside the text.
int DishFor(const ItemClick& place) {
    if (place.IsBurnt()) return 0;
    if (place.idFood) return place.idFood;
    auto chef = CharacterObject::Instance();
    if (auto* guest = GuestAt(place); guest && !guest->ProductID.empty()) {
        auto isHeld = [&](int dish) { return chef->hands.HandWith(dish) >= 0; };
        auto found = std::ranges::find_if(guest->ProductID, isHeld);
        return found == guest->ProductID.end() ? guest->ProductID.front() : *found;
    }
    if (const int made = chef->FindRecipe(place).dish) return made;
    // For an ingredient that goes on a board, this is the dish that its first recipe makes.
    return place.recipes.empty() ? 0 : place.recipes.front()[1];
}
}

Ref<TutorialHC> TutorialHC::Instance() { return current; }

TutorialHC& TutorialHC::Begin(const std::string& key) {
    if (current) current->End();
    auto& tutorial = TheStage().Spawn("tutorial", TheStage().Root()).Add<TutorialHC>();
    tutorial.key = key;
    return tutorial;
}

void TutorialHC::BeginOnMap(const std::string& key) {
    Begin(key).SetStep(TutorialScript::Current().FirstPanel(key));
}

void TutorialHC::OnCreate() {
    spotlight = Get<TutorialSpotlight>();
    touchGroup = &node().Add<TouchGroup>();
    touchGroup->ignoresTouch = true;
    Part(*this, "veil").Get<Shade>()->OnClick.Set([this] { HandleTapAnywhere(); });
}

void TutorialHC::OnEnable() {
    current = this;
    GameSetting.isInTutorial = true;
}

void TutorialHC::OnDisable() { Deactivate(); }

void TutorialHC::Deactivate() {
    if (current.Get() != this) return;
    current = {};
    GameSetting.isInTutorial = false;
}

void TutorialHC::SetStep(int step) {
    const TutorialPanel* next = TutorialScript::Current().Panel(step);
    if (!next || next == panel) return;
    ItemClick* nextPlace = FindPlace(next->tapTarget);
    auto* guest = LeastPatientGuest();
    // While a guest waits, ignores panels about the kitchen unless they ask for the tap that the order needs next.
    if (guest && !keepsLevelPaused && (nextPlace || next->tapTarget == "wait")) {
        const NextTap needed = NextTapFor(*guest);
        if ((needed.place ? NameOf(needed.place->TypePos) : "wait") != next->tapTarget) return;
        nextPlace = needed.place;
    }
    CurrentStep = step;
    SetPanel(*next, nextPlace);
}

void TutorialHC::SetPanel(const TutorialPanel& next, ItemClick* nextPlace) {
    if (isPanelShown) HidePanel();
    panel = &next;
    waitedSeconds = 0;
    place = nextPlace;
    target = place ? &place->node() : TheStage().Find(panel->tapTarget);
    secondHighlight = panel->secondHighlight.empty() ? nullptr : TheStage().Find(panel->secondHighlight);
}

// Chooses a panel if no event of the script has led to the tap that the guest's order needs next. Does nothing
// while the chef still has taps to follow (ListTypePos).
void TutorialHC::ChoosePanelForOrder() {
    const bool isForKitchen = !panel || place || panel->tapTarget == "wait";
    auto* guest = LeastPatientGuest();
    auto chef = CharacterObject::Instance();
    if (!guest || !chef || keepsLevelPaused || !isForKitchen || !chef->ListTypePos.empty()) return;
    if (isPanelShown && place && chef->CanUse(*place)) return;
    const NextTap next = NextTapFor(*guest);
    if (!next.place && !next.isWaiting) {
        if (!AreStationsStillAppearing()) End();
        return;
    }
    if (panel && place.Get() == next.place) return;
    // The script's panels for trays are about dishes that were there from the start, so they don't fit here.
    const bool isTray = next.place && next.place->action == PlaceAction::Tray;
    const int panelNumber =
        isTray ? -1 : TutorialScript::Current().FindPanelFor(next.place ? NameOf(next.place->TypePos) : "wait");
    const bool isInScript = panelNumber >= 0;
    if (isInScript) CurrentStep = panelNumber;
    SetPanel(isInScript ? *TutorialScript::Current().Panel(panelNumber) : DefaultPanelFor(*next.place),
             next.place);
}

bool TutorialHC::IsPointing() const { return isPanelShown && panel->tapTarget != "wait"; }

void TutorialHC::OnUpdate() {
    UpdatePanel();
    if (IsActiveAndEnabled()) touchGroup->ignoresTouch = !BlocksScene();  // otherwise it has just ended
}

void TutorialHC::UpdatePanel() {
    if (GameManage::Instance() && (GameSetting.isGamewin || GameSetting.isGameLose)) return End();
    // While the pause popup or the offer of a booster is open.
    const bool isCovered = GameSetting.isPauseGame || TheStage().Find("booster-info");
    spotlight->StepAside(isCovered);
    if (isCovered) return;
    if (keepsLevelPaused) OnPauseGame();  // again, because closing the pause popup resumes the level
    ChoosePanelForOrder();
    if (current.Get() != this) return;
    if (IsPointing()) {
        // The button that the player should tap has gone, is disabled or is covered.
        if (!place && panel->tapTarget != "anywhere" && !CanBeTapped(target.Get())) End();
    } else if ((waitedSeconds += StepSeconds) > MaxWaitSeconds) {
        End();
    } else if (!isPanelShown && panel) {
        // The panel waits until the card about a new dish has gone and the dish's station has appeared.
        constexpr float StationRevealSeconds = 0.9f;
        if (TheStage().Find("new-dish")) waitedSeconds = -StationRevealSeconds;
        if (waitedSeconds >= 0 && CanShowPanel()) ShowPanel();
    }
}

bool TutorialHC::CanShowPanel() const {
    if (place) {
        auto chef = CharacterObject::Instance();
        // A double tap throws food away at once, so the chef needn't be free.
        return panel->afterTap == "twice" || (chef->ListTypePos.empty() && chef->CanUse(*place));
    }
    const Node* highlighted = target ? target.Get() : secondHighlight.Get();
    return !highlighted || !IsSpringingIn(*highlighted);
}

// Taps reach the scene below while the tutorial only waits, and between panels while the level is running.
bool TutorialHC::BlocksScene() const {
    if (isPanelShown) return IsPointing();
    // The player must not use up a booster before it is explained.
    const bool isForBooster = panel && target && !place;
    if (GameManage::Instance() && !keepsLevelPaused) return isForBooster;
    return hasShownPanel && !(panel && waitedSeconds > StuckSeconds);
}

void TutorialHC::ShowPanel() {
    isPanelShown = hasShownPanel = true;
    waitedSeconds = 0;
    AudioManage::PlayButtonClick();
    HideTooltip(node());  // it would cover the text
    int dish = place ? DishFor(*place) : 0;
    ShowPart(*this, "tutorial-picture", dish != 0);
    Part(*this, "tutorial-dish").Get<DishView>()->Show(dish);
    Node& text = Part(*this, "tutorial-text");
    text.position.x = dish ? -40.0f : 0.0f;
    text.size.x = dish ? 262.0f : 390.0f;
    constexpr float RingWidth = 16;
    // The ring around a place can be tapped, too. The ring around a button can't, because another button may
    // be next to it.
    Part(*this, "veil").Get<Shade>()->touchMargin = place ? RingWidth : 0;
    spotlight->Show(SpotlightFor(*panel, place.Get(), target.Get(), secondHighlight.Get()));
    if (auto* button = target && !place ? target->Get<Button>() : nullptr)
        button->OnClick.Add([tutorial = Ref<TutorialHC>(this), shownPanel = panel] {
            if (tutorial && tutorial->isPanelShown && tutorial->panel == shownPanel)
                tutorial->ContinueWith(shownPanel->afterTap);
        });
}

void TutorialHC::HidePanel() {
    isPanelShown = false;
    panel = nullptr;
    waitedSeconds = 0;
    spotlight->Hide();
}

void TutorialHC::HandleTapAnywhere() {
    if (!isPanelShown || panel->tapTarget != "anywhere" || !spotlight->CanContinue()) return;
    AudioManage::PlayButtonNormalClick();
    // If this ends the tutorial, the second tap of a double tap would hit the scene below: often the booster or the
    // cupcakes that the player has just tapped.
    SwallowSecondTap(/*areaSize=*/{120, 120});
    ContinueWith(panel->afterTap);
}

// Passes a tap in the spotlight on to the place. A tap on the second highlight, such as the guest's order, does
// nothing.
void TutorialHC::OnTapped(const Pointer& pointer) {
    if (!isPanelShown || panel->tapTarget == "wait") return;
    if (panel->tapTarget == "anywhere") return HandleTapAnywhere();
    if (!place || (secondHighlight &&
                   secondHighlight->Bounds().Contains(secondHighlight->ToCanvas().Inverse() * pointer.position)))
        return;
    Ref<ItemClick> tapped = place;
    if (panel->afterTap != "twice") HidePanel();  // a double tap needs the panel for its second tap
    tapped->StartMoveCharacter();
}

// A button in the spotlight gets the taps itself.
bool TutorialHC::HitTest(Vec2) const { return !(isPanelShown && target && !place); }

void TutorialHC::ContinueWith(const std::string& next) {
    if (next.empty()) return;
    if (next == "end") return Complete();
    if (next != "guest" && next != "wait") return SetStep(std::stoi(next));  // the number of a panel
    if (isPanelShown) HidePanel();
    if (auto level = GameManage::Instance(); level && next == "guest") level->CreateCustomer();
}

void TutorialHC::Complete() {
    if (current.Get() != this) return;
    UserDataUtils::SetString(key, "Ok");
    MyFirebaseTracking::CompleteTutorial(key);
    End();
}

void TutorialHC::End() {
    if (current.Get() != this) return;
    Deactivate();
    if (keepsLevelPaused) UnPauseGame();
    if (auto levelScreens = UIGamePlayHandle::Instance()) levelScreens->ShowDelayedWarning();
    SetEnabled(false);
    isPanelShown = false;  // while it fades away, a tap on the highlighted button no longer continues it
    spotlight->FadeAway();
}
