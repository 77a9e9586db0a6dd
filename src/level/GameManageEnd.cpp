// The end of a level: when the time is up, all guests are served or a rule is broken. Decides which screen opens.
#include <algorithm>
#include <vector>

#include "app/AudioManage.h"
#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/ItemClick.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/LevelState.h"
#include "level/UIGamePlayHandle.h"
#include "platform/motion/Tween.h"
#include "platform/scene/Stage.h"
#include "state/GameSetting.h"
#include "state/LevelEvents.h"
#include "state/LevelRules.h"

static constexpr int GoalMissedOrRuleBroken = 1;  // as `typelost` of InitGameLose

void GameManage::CountTime() {
    Cancel("CountDownTimer");
    Every(0.1f, "CountDownTimer", [this] { CountDownTimer(); });
}
void GameManage::StopCountTimes() { Cancel("CountDownTimer"); }

// Called ten times a second. Counts whole tenths because ten additions of 0.1 don't make exactly one second.
void GameManage::CountDownTimer() {
    if (!IsShiftRunning() || _endGame != EndState::Running || GameSetting.CUS_NUM < 1 || StopAtBrokenRule())
        return;
    if (!IsTimed()) {
        if (IsAnyoneLeftToServe()) return;
        // Nothing may go wrong any more while the last guests pay. Throwing leftovers away would cost coins that the goal
        // may need. And as the player can't save them, they mustn't burn, either.
        LockClick->SetActive(true);      // blocks taps
        GameSetting.isNeedTimer = true;  // stops pans
        ObjCharacter->ForgetBin();
        _endGame = EndState::Ending;
        Run(EndGame());
        return;
    }
    if (++tenths < 10) return;
    tenths = 0;
    if (--GameSetting.SecondsLeft() > 0) return;
    LockClick->SetActive(true);      // blocks taps
    GameSetting.isNeedTimer = true;  // stops pans and patience
    _endGame = EndState::Ending;
    Run(EndTimedLevel());
}

void GameManage::OnGuestServed() {
    if (!IsTimed()) CountDownTimer();
}

bool GameManage::AreAllGuestsDone() const {
    auto isDone = [](auto& guest) { return !guest || guest->IsDone(); };
    return !IsTimed() && CusNum_Level <= 0 && std::ranges::all_of(GameSetting.LstCustomerCreate, isDone);
}

bool GameManage::IsAnyoneLeftToServe() const {
    auto isUnserved = [](auto& guest) { return guest && !guest->isServe && !guest->IsDone(); };
    return AreMoreGuestsComing() || std::ranges::any_of(GameSetting.LstCustomerCreate, isUnserved);
}

bool GameManage::StopAtBrokenRule() {
    if (!IsRuleBroken()) return false;
    OnPauseGame();
    LockClick->SetActive(true);  // the bin would still take food in the light that shows what broke the rule
    _endGame = EndState::Ending;
    Emit(LevelEvent::RuleBroken);
    if (AreAllGuestsDone()) Emit(LevelEvent::ShiftEnded);  // pays the last combo
    Run(OfferSecondChance());
    return true;
}

Task GameManage::OfferSecondChance() {
    co_await RealSeconds(3.5f);  // time to see what happened
    if (GameSetting.isUsedChanceBoost) co_return InitGameLose(GoalMissedOrRuleBroken);
    _endGame = EndState::Shown;
    UIGamePlayHandle::Instance()->ShowChance();
}

// Taps that were made in time still count, and guests who were served still pay.
Task GameManage::EndTimedLevel() {
    co_await Until([this] { return ObjCharacter->ListTypePos.empty(); });  // taps the chef has yet to follow
    co_await Seconds(1.2f);  // time for the last guest to pay, see CustomerObject::PayBill
    for (auto& guest : std::vector(GameSetting.LstCustomerCreate))
        if (guest) guest->SendHome();
    co_await EndGame();
}

Task GameManage::EndGame() {
    co_await Until([this] { return IsTimed() || AreAllGuestsDone(); });  // until the last guests have paid
    if (GameSetting.isGamewin) co_return;  // ShowWinIfWon was called in the meantime
    Emit(LevelEvent::ShiftEnded);
    if (IsGoalReached()) co_return OnShowGameWin();
    co_await Seconds(1);  // the last guest has only just begun to eat or to leave
    OnPauseGame();
    _endGame = EndState::Shown;
    if (IsTimed()) co_return UIGamePlayHandle::Instance()->ShowNeedTime();
    UIGamePlayHandle::Instance()->ShowNeedCus();
    Emit(LevelEvent::OutOfGuests);
}

void GameManage::ForgiveBrokenRule() {
    MarkRulesUnbroken();
    for (auto& guest : GameSetting.LstCustomerCreate)
        if (guest) guest->isHungry = false;
    // Otherwise, an earlier tap on the bin could break the rule at once.
    if (HasRule(LEVEL_TYPE::NO_RECYLE)) ObjCharacter->ForgetBin();
    LockClick->SetActive(false);
    _endGame = EndState::Running;
    UnPauseGame();
}

void GameManage::ContinueAfterRescue(int seconds, int guests) {
    GameSetting.ActiveGuests() = 0;
    GameSetting.CUS_NUM = IsTimed() ? seconds : guests;
    if (!IsTimed()) CusNum_Level = GuestsOutside = guests;
    GameSetting.isNeedTimer = false;
    CountCusTus = 0;  // the orders start again with the first
    ForgiveBrokenRule();
    CreateCustomer();
}

void GameManage::OnShowGameWin() {
    ObjCharacter->CharHappy();
    LockClick->SetActive(true);
    _endGame = EndState::Ending;
    GameSetting.isGamewin = true;
    GameSetting.isNeedTimer = true;  // stops pans and patience, but guests still move
    rewards.Record();
    Run(CelebrateWin());
}

Task GameManage::CelebrateWin() {
    co_await Seconds(0.4f);
    if (!IsEnding()) co_return;  // ShowWinIfWon was called in the meantime
    AudioManage::MuteMusicAndLoops();
    starWin->SetActive(true);
    for (auto* place : TheStage().Root().GetAll<ItemClick>())
        if (auto& clock = place->_clock; clock && !place->machine && (clock->IsCooked() || clock->IsBurnt()))
            place->Clear();  // removes smoke and pulsing clocks
    for (auto& guest : GameSetting.LstCustomerCreate)
        if (guest) guest->Celebrate();
    co_await Seconds(2.2f);
    ShowWinIfWon();
}

static void FadeOut(Node& node) {
    Animate(node).FadeAllTo(0).Over(0.25f).RealTime().Then([&node] { node.SetActive(false); });
}

// The chef disappears from the kitchen, because she is beside the result, too.
void GameManage::CloseKitchen() {
    _endGame = EndState::Shown;
    StopCountTimes();
    OnPauseGame();
    FadeOut(ObjCharacter->node());
    DestroyAllCus();
}

// Called early if the player leaves the game while the last guests pay or everyone cheers.
void GameManage::ShowWinIfWon() {
    if (!IsEnding()) return;
    if (!GameSetting.isGamewin) {
        // A rule that was broken before the end has paused the level. After that, none counts any more: a guest who gave
        // up in the last second may walk out of the door only now.
        if (GameSetting.isOnPause) return;
        // When the time is up, the chef still follows earlier taps, and may serve another dish of the last combo.
        const bool mayServeMore = IsTimed() && !ObjCharacter->ListTypePos.empty();
        if (mayServeMore && !IsGoalReached()) return;
        // What the guests and the last combo still bring may be what the goal needs.
        for (auto& guest : std::vector(GameSetting.LstCustomerCreate))
            if (guest && guest->isServe && !guest->IsDone()) guest->Pay();
        Emit(LevelEvent::ShiftEnded);
        if (!IsGoalReached()) return;
        GameSetting.isGamewin = true;
    }
    GameSetting.isNeedTimer = false;
    SendTracking(/*won=*/1, /*lost=*/0);
    CloseKitchen();
    FadeOut(*starWin);
    LockClick->SetActive(false);
    UIGamePlayHandle::Instance()->ShowGamewin();
}

void GameManage::InitGameLose(int typelost) {
    if (GameSetting.isPauseGame) return;  // the pause popup is open; isOnPause is also set by other popups
    SendTracking(/*won=*/0, typelost);
    CloseKitchen();
    UIGamePlayHandle::Instance()->ShowGamelose();
}

void GameManage::TestButton(int id) {
    constexpr int Win = 1, Lose = 2;
    if (id == Lose) return InitGameLose(GoalMissedOrRuleBroken);
    if (id != Win || !Goal()) return;
    GameSetting.*Goal()->count = GameSetting.GOAL;  // the coins, dishes or likes earned
    OnShowGameWin();
}
