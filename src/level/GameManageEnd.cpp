// How a level ends: the clock, the rule that must not break, the goal, and what opens then.
#include "app/AudioManage.h"
#include "chef/CharacterObject.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/LevelState.h"
#include "level/UIGamePlayHandle.h"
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
    if (GameSetting.isOnPause || handingOver || GameSetting.isInLesson || GameSetting.CUS_NUM < 1) return;
    if (!_endGame && RuleBroken()) return;
    if (CountsGuests()) {
        if (CusNum_Level > 0 || !GameSetting.LstCustomerCreate.empty() || _endGame || CountCoinsTip > 0)
            return;
        _endGame = handingOver = true;
        Run(EndGame(0));
        return;
    }
    if (++tenths == 10) {
        tenths = 0;
        --GameSetting.CUS_NUM;
    }
    if (GameSetting.CUS_NUM > 0) return;
    if (LockClick) LockClick->SetActive(true);
    GameSetting.isNeedTimer = true;
    handingOver = true;
    Run(TimeIsUp());
}

bool GameManage::RuleBroken() {
    if (!::RuleBroken()) return false;
    OnPauseGame();
    handingOver = true;
    Tell(LevelEvent::RuleBroken);
    if (GameSetting.isUsedChanceBoost) Run(ShowLost(1));
    else Run(ShowChance(static_cast<int>(Rule()->type)));
    return true;
}

Task GameManage::ShowChance(int levelType) {
    co_await RealSeconds(3.5f);
    handingOver = false;
    GameSetting.isShowChane = true;
    if (auto hub = UIGamePlayHandle::Instance()) hub->ShowChance(levelType);
}

Task GameManage::ShowLost(int typelost) {
    co_await RealSeconds(3.5f);
    _endGame = true;
    InitGameLose(typelost);
}

Task GameManage::TimeIsUp() {
    co_await Seconds(3);
    for (auto& guest : std::vector(GameSetting.LstCustomerCreate))
        if (guest) guest->TimeIsUp();
    co_await EndGame(3);
}

Task GameManage::EndGame(float after) {
    co_await Seconds(after);
    DestroyAllCus();
    OnPauseGame();
    _endGame = true;
    handingOver = false;
    auto hub = UIGamePlayHandle::Instance();
    if (GoalReached()) {
        OnShowGameWin();
    } else if (CountsGuests()) {
        if (hub) hub->ShowNeedCus();
        Tell(LevelEvent::GuestsMissing);
    } else if (hub) {
        hub->ShowNeedTime();
    }
}

void GameManage::GoOnAfterRescue(int seconds, int guests) {
    GameSetting.CountPointNull = 0;  // the room is empty
    GameSetting.CUS_NUM = CountsGuests() ? guests : seconds;
    if (CountsGuests()) CusNum_Level = GuestsOutside = guests;
    GameSetting.isNeedTimer = false;
    if (LockClick) LockClick->SetActive(false);
    CountCusTus = 0;
    _endGame = handingOver = false;
    tenths = 0;
    UnPauseGame();
    CreateCustomer();
}

void GameManage::OnShowGameWin() {
    DestroyAllCus();
    if (ObjCharacter) ObjCharacter->CharHappy();
    if (LockClick) LockClick->SetActive(true);
    _endGame = handingOver = true;
    Run(Win());
}

Task GameManage::Win() {
    co_await Seconds(2);
    AudioManage::MuteMusic();
    GameSetting.isGamewin = true;
    if (starWin) starWin->SetActive(true);
    co_await Seconds(1.5f);
    GameSetting.isNeedTimer = false;
    SendTracking(1, 0);
    if (starWin) starWin->SetActive(false);
    if (LockClick) LockClick->SetActive(false);
    StopCountTimes();
    handingOver = false;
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
    handingOver = false;
    if (auto hub = UIGamePlayHandle::Instance()) hub->ShowGamelose();
}

void GameManage::TestButton(int id) {
    if (id == 2) return InitGameLose(1);
    if (id != 1 || !Goal()) return;
    GameSetting.*Goal()->count = GameSetting.GOAL;
    OnShowGameWin();
}
