// How a level ends: the clock, the rule that must not be broken, the goal, and the screen that opens then.
#include "app/AudioManage.h"
#include "chef/CharacterObject.h"
#include "kitchen/ClockManage.h"
#include "kitchen/ItemClick.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/LevelState.h"
#include "level/UIGamePlayHandle.h"
#include "platform/scene/Stage.h"
#include "state/GameSetting.h"
#include "state/LevelEvents.h"
#include "state/LevelRules.h"

void GameManage::CountTime() {
    Cancel("CountDownTimer");
    Every(0.1f, "CountDownTimer", [this] { CountDownTimer(); });
}
void GameManage::StopCountTimes() { Cancel("CountDownTimer"); }

// Called ten times a second. Counts whole tenths because ten additions of 0.1 don't make exactly one second.
void GameManage::CountDownTimer() {
    const bool isRunning = GameSetting.isStartGame && !GameSetting.isOnPause && !GameSetting.isInTutorial;
    if (!isRunning || _endGame != End::Open || GameSetting.CUS_NUM < 1 || StopAtBrokenRule()) return;
    if (!IsTimed()) {
        if (!AreAllServed()) return;
        _endGame = End::Decided;
        Run(EndGame());
        return;
    }
    if (++tenths < 10) return;
    tenths = 0;
    if (--GameSetting.CUS_NUM > 0) return;
    LockClick->SetActive(true);
    GameSetting.isNeedTimer = true;
    _endGame = End::Decided;
    Run(TimeIsUp());
}

bool GameManage::AreAllServed() const {
    auto isDone = [](auto& guest) { return !guest || guest->IsDone(); };
    return CusNum_Level <= 0 && std::ranges::all_of(GameSetting.LstCustomerCreate, isDone);
}

bool GameManage::StopAtBrokenRule() {
    if (!RuleBroken()) return false;
    OnPauseGame();
    _endGame = End::Decided;
    Emit(LevelEvent::RuleBroken);
    if (!IsTimed() && AreAllServed()) Emit(LevelEvent::ShiftIsOver);
    Run(AfterBrokenRule());
    return true;
}

Task GameManage::AfterBrokenRule() {
    co_await RealSeconds(3.5f);  // time to see what happened
    if (GameSetting.isUsedChanceBoost) co_return InitGameLose(1);
    _endGame = End::Shown;
    UIGamePlayHandle::Instance()->ShowChance();
}

// Taps made in time still count, and guests who were served still pay.
Task GameManage::TimeIsUp() {
    co_await Until([this] { return ObjCharacter->ListTypePos.empty(); });
    co_await Seconds(1.2f);  // enough for the last one to pay: see CustomerObject::Pay
    for (auto& guest : std::vector(GameSetting.LstCustomerCreate))
        if (guest) guest->TimeIsUp();
    co_await EndGame();
}

Task GameManage::EndGame() {
    if (GameSetting.isGamewin) co_return;  // the player has left in the meantime
    Emit(LevelEvent::ShiftIsOver);
    if (GoalReached()) co_return OnShowGameWin();
    co_await Seconds(1);  // the last guest has only just begun to eat or to leave
    OnPauseGame();
    _endGame = End::Shown;
    if (IsTimed()) co_return UIGamePlayHandle::Instance()->ShowNeedTime();
    UIGamePlayHandle::Instance()->ShowNeedCus();
    Emit(LevelEvent::GuestsMissing);
}

void GameManage::ForgiveAll() {
    GameSetting.isItemFire = GameSetting.isItemRecebin = GameSetting.isHungry = false;
    for (auto& guest : GameSetting.LstCustomerCreate)
        if (guest) guest->isHungry = false;
    _endGame = End::Open;
    UnPauseGame();
}

void GameManage::GoOnAfterRescue(int seconds, int guests) {
    GameSetting.CountPointNull = 0;  // nobody waits any more
    GameSetting.CUS_NUM = IsTimed() ? seconds : guests;
    if (!IsTimed()) CusNum_Level = GuestsOutside = guests;
    GameSetting.isNeedTimer = false;
    LockClick->SetActive(false);
    CountCusTus = 0;
    ForgiveAll();
    CreateCustomer();
}

void GameManage::OnShowGameWin() {
    ObjCharacter->CharHappy();
    LockClick->SetActive(true);
    _endGame = End::Decided;
    GameSetting.isGamewin = true;
    GameSetting.isNeedTimer = true;  // stops the pans, but not the guests
    rewards.Record();
    Run(Win());
}

// All guests present cheer with the chef.
Task GameManage::Win() {
    co_await Seconds(0.4f);
    if (!IsHandingOver()) co_return;  // the player has left
    AudioManage::MuteMusic();
    starWin->SetActive(true);
    for (auto* place : TheStage().Root().GetAll<ItemClick>())
        if (auto& clock = place->_clock; clock && (clock->IsCooked() || clock->IsBurnt()))
            place->Clear();  // nothing burns while they cheer
    for (auto& guest : GameSetting.LstCustomerCreate)
        if (guest) guest->Celebrate();
    co_await Seconds(2.2f);
    ShowWin();
}

// Called early if the player leaves while everyone cheers, or while the last guests eat after the time is up.
void GameManage::ShowWin() {
    if (!IsHandingOver() || !(GameSetting.isGamewin || WouldWin())) return;
    GameSetting.isGamewin = true;
    _endGame = End::Shown;
    OnPauseGame();
    GameSetting.isNeedTimer = false;
    SendTracking(1, 0);
    starWin->SetActive(false);
    LockClick->SetActive(false);
    StopCountTimes();
    DestroyAllCus();
    UIGamePlayHandle::Instance()->ShowGamewin();
}

void GameManage::InitGameLose(int typelost) {
    if (GameSetting.isPauseGame) return;
    SendTracking(0, typelost);
    ObjCharacter->node().SetActive(false);
    StopCountTimes();
    DestroyAllCus();
    _endGame = End::Shown;
    UIGamePlayHandle::Instance()->ShowGamelose();
}

void GameManage::TestButton(int id) {
    if (id == 2) return InitGameLose(1);
    if (id != 1 || !Goal()) return;
    GameSetting.*Goal()->count = GameSetting.GOAL;
    OnShowGameWin();
}
