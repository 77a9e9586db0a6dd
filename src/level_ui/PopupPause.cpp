#include "level_ui/PopupPause.h"

#include "app/AudioManage.h"
#include "app/Boosters.h"
#include "app/Pay.h"
#include "level/GameManage.h"
#include "level/LevelState.h"
#include "level/UIGamePlayHandle.h"
#include "level_ui/GameLost.h"
#include "level_ui/PauseGameControll.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "popups/Parts.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Hearts.h"
#include "state/ImmortalHeart.h"
#include "state/LevelProgress.h"
#include "state/LevelRules.h"

REGISTER_COMPONENT(PopupPause);

namespace {
void LeaveLevel(bool isFree) {
    GameSetting.isPauseGame = false;
    static_cast<ChosenBoosterSetting&>(GameSetting) = {};  // resets only the boosters chosen before the level
    GameSetting.LastPlayedLevel() = GameSetting.Num_Levels;
    Storage().Batch([isFree] {
        if (!isFree) TakeHeart();
        const int world = GameSetting.IDWorldMap;
        // Makes sure that level 1 is unlocked. World 0 is for restaurants that only testers open.
        if (world) LevelProgress::UnlockLevelsUpTo(world, 1);
        GameSetting.Num_Levels = LevelProgress::CurrentLevel(world);
    });
    if (auto levelUI = UIGamePlayHandle::Instance()) levelUI->CheckBackMap();  // leaves for the map
}
}

void PopupPause::OnShow() {
    AudioManage::PlayButtonClick();
    const bool isQuitDialog = node().Find("quit-text");
    if (isQuitDialog) return ShowCostOfLeaving();
    // Otherwise this is the dialog "buy-heart", which opens over the screen of a lost level.
    SetTextKey(*this, "heart-text", "BuyHeartText", {LevelName()});
    SetText(*this, "price-heart", GameSetting.priceBuyHeart);
}

void PopupPause::ShowCostOfLeaving() {
    isFree = CheckImmortalHeart();  // the player has unlimited hearts
    const bool hasBoosters = !ChosenBoosters().empty();
    constexpr const char* costTextKeys[2][2]{{"QuitText", "QuitHelpers"}, {"QuitFree", "QuitFreeHelpers"}};
    const char* goalReachedTextKey = IsTimed() ? "QuitReached" : "QuitReachedGuests";
    SetTextKey(*this, "quit-text", WouldWinNow() ? goalReachedTextKey : costTextKeys[isFree][hasBoosters]);
    if (!isFree) return;
    ShowPicture(*this, "heart-broken", "hub/parts/heart-endless");
    Part(*this, "heart-broken").position.x = 0;
    ShowPart(*this, "number", false);
}

// ---- The buttons of the dialog "quit" ----

void PopupPause::btnYes() {
    if (IsClosing()) return;
    if (auto level = GameManage::Instance()) level->StopCountTimes();
    DestroyAllCus();
    HidePopup();
    LeaveLevel(isFree);
}

void PopupPause::btnNo() {
    if (IsClosing()) return;
    HidePopup();
    PauseGameControll::ResumeLevel();
}

// ---- The buttons of the dialog "buy-heart" ----

void PopupPause::btnYesLost() {
    auto lostScreen = FindComponent<GameLost>();
    if (IsClosing() || !lostScreen) return;
    AudioManage::PlayButtonNormalClick();
    auto playAgain = [self = Ref(this), lostScreen] {
        if (self) self->HidePopup();
        if (lostScreen) lostScreen->Replay();
    };
    if (CanPlay()) return playAgain();  // a heart has come back since the dialog opened
    Pay({.gems = GameSetting.priceBuyHeart, .reason = "BUY_HEART"}, [playAgain] {
        GameConstan.AddHeart(1);
        playAgain();
    });
}

void PopupPause::btnNoLost() {
    if (IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    HidePopup();
    if (auto lostScreen = FindComponent<GameLost>()) lostScreen->BackMap();
}

void PopupPause::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("btnYes", &PopupPause::btnYes);
    f.Action("btnNo", &PopupPause::btnNo);
    f.Action("btnYesLost", &PopupPause::btnYesLost);
    f.Action("btnNoLost", &PopupPause::btnNoLost);
}
