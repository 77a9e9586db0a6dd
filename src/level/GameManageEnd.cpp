// How a level ends: the clock, the rule that must not break, the goal, and what opens then.
#include "app/AudioManage.h"
#include "chef/CharacterObject.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/UIGamePlayHandle.h"
#include "level_ui/TopBar.h"
#include "platform/scene/Stage.h"
#include "state/GameSetting.h"
#include "state/LevelState.h"
#include "tutorials/TutorialHC.h"

namespace {
int GoalCounter() {
    switch (GameSetting.Type_Level) {
        case 1: return GameSetting.Current_Coins;
        case 2: return GameSetting.Current_Dishes;
        case 3: return GameSetting.Current_Likes;
        default: return 0;
    }
}

// The rules of a level by Condition_Level: what breaks them and what the top bar shows then.
struct Rule {
    LEVEL_TYPE type;
    bool ShiftSetting::*broken;
    int firstTime, secondTime;  // states of the mark on the top bar; 0: the plain one
};
constexpr Rule Rules[]{{LEVEL_TYPE::NONE, nullptr, 0, 0},
                       {LEVEL_TYPE::NO_RECYLE, &ShiftSetting::isItemRecebin, 1, 2},
                       {LEVEL_TYPE::NO_BURN, &ShiftSetting::isItemFire, 3, 4},
                       {LEVEL_TYPE::NO_CUSTOMER_LEAVE, &ShiftSetting::isHungry, 0, 0}};

void ShowBroken(const Rule& rule, int state) {
    auto bar = TopBar::instance();
    if (!bar) return;
    if (state) bar->RotateIfinish(state);
    else bar->RotateIfinishNomal();
    bar->ShowBrokenRule(rule.type);
}
}

void GameManage::CountTime() {
    Cancel("CountDownTimer");
    Every(0.1f, "CountDownTimer", [this] { CountDownTimer(); });
}
void GameManage::StopCountTimes() { Cancel("CountDownTimer"); }

// Ten times a second. Whole tenths are counted: ten additions of 0.1 miss the second.
void GameManage::CountDownTimer() {
    if (lostWhilePaused >= 0 && !GameSetting.isPauseGame)
        return InitGameLose(std::exchange(lostWhilePaused, -1));
    if (GameSetting.isOnPause || handingOver || TutorialHC::Instance() || GameSetting.CUS_NUM < 1) return;
    if (!_endGame && RuleBroken()) return;
    if (CountsGuests()) {
        if (CusNum_Level > 0 || !GameSetting.LstCustomerCreate.empty() || _endGame || CountCoinsTip > 0)
            return;
        _endGame = handingOver = true;
        Run(EndGame(0));
        return;
    }
    auto bar = TopBar::instance();
    if (++tenths == 10) {
        tenths = 0;
        --GameSetting.CUS_NUM;
        if (bar) bar->TimeProgress();
    }
    if (bar) bar->ConvertIntToTime(GameSetting.CUS_NUM);
    if (GameSetting.CUS_NUM > 0) return;
    if (LockClick) LockClick->SetActive(true);
    GameSetting.isNeedTimer = true;
    handingOver = true;
    Run(TimeIsUp());
}

bool GameManage::RuleBroken() {
    if (GameSetting.Condition_Level < 1 || GameSetting.Condition_Level > 3) return false;
    const Rule& rule = Rules[GameSetting.Condition_Level];
    if (!(GameSetting.*rule.broken)) return false;
    OnPauseGame();
    handingOver = true;
    if (GameSetting.isUsedChanceBoost) {
        ShowBroken(rule, rule.secondTime);
        Run(ShowLost(1));
    } else {
        ShowBroken(rule, rule.firstTime);
        Run(ShowChance(static_cast<int>(rule.type)));
    }
    return true;
}

Task GameManage::ShowChance(int levelType) {
    co_await RealSeconds(3.5f);
    if (auto bar = TopBar::instance()) bar->FinishBrokenRule();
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
    if (GoalCounter() >= GameSetting.GOAL) {
        OnShowGameWin();
    } else if (CountsGuests()) {
        if (hub) hub->ShowNeedCus();
        TellLesson(LessonEvent::NeedMoreGuests);
    } else if (hub) {
        hub->ShowNeedTime();
    }
}

void GameManage::GoOnAfterRescue(int seconds, int guests) {
    GameSetting.CountPointNull = 0;  // the room is empty
    GameSetting.CUS_NUM = CountsGuests() ? guests : seconds;
    if (CountsGuests()) CusNum_Level = guests;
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
    if (id != 1) return;
    switch (GameSetting.Type_Level) {
        case 1: GameSetting.Current_Coins = GameSetting.GOAL; break;
        case 2: GameSetting.Current_Dishes = GameSetting.GOAL; break;
        case 3: GameSetting.Current_Likes = GameSetting.GOAL; break;
        default: return;
    }
    OnShowGameWin();
}
