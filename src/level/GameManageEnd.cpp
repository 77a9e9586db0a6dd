// How a level ends: the clock, the rule that must not break, the goal, and what opens then.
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

// Ten times a second. Whole tenths are counted: ten additions of 0.1 miss the second.
void GameManage::CountDownTimer() {
    if (!GameSetting.isStartGame) return;  // the next level opens already
    if (lostWhilePaused >= 0 && !GameSetting.isPauseGame)
        return InitGameLose(std::exchange(lostWhilePaused, -1));
    if (GameSetting.isOnPause || IsHandingOver() || GameSetting.isInLesson || GameSetting.CUS_NUM < 1) return;
    if (_endGame == End::Open && StopAtBrokenRule()) return;
    if (CountsGuests()) {
        if (_endGame != End::Open || !AreAllServed()) return;
        _endGame = End::Decided;
        Run(EndGame());
        return;
    }
    if (++tenths == 10) {
        tenths = 0;
        --GameSetting.CUS_NUM;
    }
    if (GameSetting.CUS_NUM > 0) return;
    if (LockClick) LockClick->SetActive(true);
    GameSetting.isNeedTimer = true;
    _endGame = End::Decided;
    Run(TimeIsUp());
}

bool GameManage::AreAllServed() const {
    auto done = [](auto& guest) { return !guest || guest->IsDone(); };
    return CusNum_Level <= 0 && std::ranges::all_of(GameSetting.LstCustomerCreate, done);
}

bool GameManage::StopAtBrokenRule() {
    if (!RuleBroken()) return false;
    OnPauseGame();
    _endGame = End::Decided;
    Tell(LevelEvent::RuleBroken);
    bool isOver = CountsGuests() && AreAllServed();
    if (isOver) Tell(LevelEvent::ShiftIsOver);
    // A second chance would save nothing when all are gone and the goal is missed.
    if (GameSetting.isUsedChanceBoost || (isOver && !GoalReached())) Run(ShowLost(1));
    else Run(ShowChance(static_cast<int>(Rule()->type)));
    return true;
}

Task GameManage::ShowChance(int levelType) {
    co_await RealSeconds(3.5f);
    _endGame = End::Open;
    GameSetting.isShowChane = true;
    if (auto hub = UIGamePlayHandle::Instance()) hub->ShowChance(levelType);
}

Task GameManage::ShowLost(int typelost) {
    co_await RealSeconds(3.5f);
    InitGameLose(typelost);
}

// What was tapped in time still counts, and who was served pays.
Task GameManage::TimeIsUp() {
    co_await Until([this] { return !ObjCharacter || ObjCharacter->ListTypePos.empty(); });
    co_await Seconds(1.2f);
    for (auto& guest : std::vector(GameSetting.LstCustomerCreate))
        if (guest) guest->TimeIsUp();
    co_await EndGame();
}

Task GameManage::EndGame() {
    if (GameSetting.isGamewin) co_return;  // the player has left in the meantime
    Tell(LevelEvent::ShiftIsOver);
    if (GoalReached()) {
        OnShowGameWin();
        co_return;
    }
    co_await Seconds(1);  // the last one has just begun to eat, or to go
    OnPauseGame();
    _endGame = End::Shown;
    if (RuleBroken()) {  // more time or guests would not save it
        InitGameLose(1);
        co_return;
    }
    auto hub = UIGamePlayHandle::Instance();
    if (CountsGuests()) {
        if (hub) hub->ShowNeedCus();
        Tell(LevelEvent::GuestsMissing);
    } else if (hub) {
        hub->ShowNeedTime();
    }
}

void GameManage::ForgiveAll() {
    GameSetting.isItemFire = GameSetting.isItemRecebin = GameSetting.isHungry = false;
    for (auto& guest : GameSetting.LstCustomerCreate)
        if (guest) guest->isHungry = false;
}

void GameManage::GoOnAfterRescue(int seconds, int guests) {
    ForgiveAll();
    GameSetting.CountPointNull = 0;  // nobody waits any more
    GameSetting.CUS_NUM = CountsGuests() ? guests : seconds;
    if (CountsGuests()) CusNum_Level = GuestsOutside = guests;
    GameSetting.isNeedTimer = false;
    if (LockClick) LockClick->SetActive(false);
    CountCusTus = 0;
    _endGame = End::Open;
    tenths = 0;
    UnPauseGame();
    CreateCustomer();
}

void GameManage::OnShowGameWin() {
    if (ObjCharacter) ObjCharacter->CharHappy();
    if (LockClick) LockClick->SetActive(true);
    _endGame = End::Decided;
    GameSetting.isGamewin = true;
    GameSetting.isNeedTimer = true;  // pans stand still, guests don't
    prizes.Record();
    Run(Win());
}

// All who are there cheer with her.
Task GameManage::Win() {
    co_await Seconds(0.4f);
    if (!IsHandingOver()) co_return;  // the player has left
    AudioManage::MuteMusic();
    if (starWin) starWin->SetActive(true);
    for (auto* place : TheStage().Root().GetAll<ItemClick>())
        if (auto& clock = place->_clock; clock && (clock->IsCooked() || clock->IsBurnt()))
            place->Empty();  // nothing burns while they cheer
    for (auto& guest : GameSetting.LstCustomerCreate)
        if (guest) guest->Celebrate();
    co_await Seconds(2.2f);
    ShowWin();
}

// At once if the player leaves while all cheer, or while the last ones eat after the time is up.
void GameManage::ShowWin() {
    if (IsHandingOver() && WouldWin()) GameSetting.isGamewin = true;
    if (!GameSetting.isGamewin || !IsHandingOver()) return;
    _endGame = End::Shown;
    OnPauseGame();
    GameSetting.isNeedTimer = false;
    SendTracking(1, 0);
    if (starWin) starWin->SetActive(false);
    if (LockClick) LockClick->SetActive(false);
    StopCountTimes();
    DestroyAllCus();
    if (auto hub = UIGamePlayHandle::Instance()) hub->ShowGamewin();
}

void GameManage::InitGameLose(int typelost) {
    if (GameSetting.isPauseGame) {
        lostWhilePaused = typelost;
        return;
    }
    SendTracking(0, typelost);
    if (ObjCharacter) ObjCharacter->node().SetActive(false);
    StopCountTimes();
    DestroyAllCus();
    _endGame = End::Shown;
    if (auto hub = UIGamePlayHandle::Instance()) hub->ShowGamelose();
}

void GameManage::TestButton(int id) {
    if (id == 2) return InitGameLose(1);
    if (id != 1 || !Goal()) return;
    GameSetting.*Goal()->count = GameSetting.GOAL;
    OnShowGameWin();
}
