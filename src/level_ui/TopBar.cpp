#include "level_ui/TopBar.h"

#include <algorithm>
#include <string>
#include <utility>

#include "app/AudioManage.h"
#include "app/ProcessLoading.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/UIGamePlayHandle.h"
#include "level_ui/GoalFlight.h"
#include "level_ui/InfoGamePlay.h"
#include "level_ui/PauseGameControll.h"
#include "level_ui/PopupPause.h"
#include "level_ui/RescueOffer.h"
#include "level_ui/UIGameplayCupcakeBtnHandle.h"
#include "platform/device/Device.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/ProgressBar.h"
#include "platform/widgets/Text.h"
#include "popups/CloseTopmost.h"
#include "popups/MiniTopbar.h"
#include "popups/TimeText.h"
#include "state/Achievements.h"
#include "state/AppHooks.h"
#include "state/GameSetting.h"
#include "state/LevelEvents.h"
#include "state/LevelRules.h"
#include "ui_fx/ScaleAnimation.h"

REGISTER_COMPONENT(TopBar);

namespace {
constexpr int LastSeconds = 6;            // from then on, a sound and the stopwatch warn the player
constexpr int MinEarningCombo = 3;        // shorter combos earn nothing
constexpr int FirstComboAchievement = 4;  // for combos of three; those of four and five have the next numbers

void ShrinkToNothing(Node& node) {
    StopTweens(node);
    Animate(node).ScaleTo(0).Over(0.2f).Ease(Ease::InBack).Then([&node] { node.SetActive(false); });
}
}

void TopBar::OnCreate() {
    Subscribe(LevelEvent::DishServed, *this,
              [this](const LevelEventData& event) { UpdateClockCombo(*event.guest); });
    Subscribe(LevelEvent::ShiftEnded, *this, [this](const LevelEventData&) {
        AddComboCoins(std::exchange(combo, {}).count);
        if (WouldWinNow()) HideSign();  // the banner of a won level appears instead
    });
}

void TopBar::OnStart() {
    totalTime = shownRemaining = GameSetting.CUS_NUM;  // seconds or, in levels without a time limit, guests
    bool isTimed = IsTimed();
    ShowCounterPicture(true);
    timeProgress->SetValue(isTimed ? 1 : 0);
    txtCUS_NUM->SetText(isTimed ? MinutesAndSeconds(totalTime) : std::to_string(totalTime));
    if (Goal()) goalPicture->SetPicture(Goal()->counterPicture);
    ObjClose->SetActive(false);  // the closing sign
    txtCoins->SetText("0 / " + std::to_string(GameSetting.GOAL));
    progressBar->SetValue(0);
    ClockCombo->node().SetActive(false);
}

// Hides a button while a popup has a MiniTopbar, which covers the same corner.
static void HideBehindMiniTopbar(Node& button) {
    const float opacity = MiniTopbar::Instance() ? 0 : 1;
    if (button.opacity != opacity && !HasTweens(button))
        Animate(button).FadeAllTo(opacity).Over(0.2f).RealTime();
}

void TopBar::OnEnable() {
    TheInput().onBack = [this] { GoBack(); };
    TheDevice().keepsWindowOpen = [this] { return PauseInsteadOfClosing(); };
    Every(RealSeconds(0.1f), "corner", [this] {
        HideBehindMiniTopbar(*node().Find("button-pause"));
        if (auto cupcakes = UIGameplayCupcakeBtnHandle::Instance()) HideBehindMiniTopbar(cupcakes->node());
    });
}
void TopBar::OnDisable() {
    TheInput().onBack = {};
    TheDevice().keepsWindowOpen = {};
}

// The device's back button pauses and resumes the level, or closes the open screen. A rescue offer stays open if it
// has just opened or a tutorial explains it: closing it loses the level, and the player probably wanted to pause or to
// skip the explanation.
void TopBar::GoBack() {
    if (AppHooks.IsAdActive()) return CloseTopmost();  // TopPopup() doesn't find ads
    UIPopup* top = TopPopup();
    if (auto* pause = dynamic_cast<PauseGameControll*>(top)) return pause->ContinusGame();
    if (auto* quitDialog = dynamic_cast<PopupPause*>(top); quitDialog && !GameSetting.isGameLose)
        return quitDialog->btnNo();
    if (auto* offer = dynamic_cast<RescueOffer*>(top);
        offer && (offer->HasJustOpened() || GameSetting.isInTutorial))
        return;
    if (top) CloseTopmost();
    else if (GameSetting.isStartGame) PauseGame();
}

static bool IsKitchenInFront() {
    return GameSetting.isStartGame && !ProcessLoading::IsLoading() && !TopPopup() && !AppHooks.IsAdActive();
}

bool TopBar::IsPlayerCooking() {
    auto level = GameManage::Instance();
    return IsKitchenInFront() && !GameSetting.isInTutorial && level && !level->IsOver();
}

// The window's close button is right above the pause button, and closing the game in a level costs a heart. So the
// first click there only pauses the level; once the pause menu is open, another click closes the game.
bool TopBar::PauseInsteadOfClosing() {
    constexpr double DoubleClickSeconds = 1;  // with a slow hand
    if (TheStage().realTime - pausedAt < DoubleClickSeconds) return true;
    if (!IsKitchenInFront()) return false;
    PauseGame();
    return GameSetting.isPauseGame;
}

void TopBar::PauseInBackground(bool isInBackground) {
    if (isInBackground && instance() && IsPlayerCooking()) instance()->PauseGame();
}

// ---- The goal ----

Node* TopBar::iconCoins() const { return &goalPicture->node(); }

void TopBar::CountWhenLanded(Node& piece, int amount) {
    std::erase_if(flyingPieces, [](const FlyingPiece& flight) { return !flight.piece; });
    flyingPieces.push_back({Ref<Node>(&piece), amount});
}

// Returns the goal's count without the pieces that are still flying to the counter. New pieces never lower the
// shown number, but if the goal's count itself falls, the bar shows that at once.
int TopBar::LandedCount() const {
    int landed = GoalProgress();
    for (const FlyingPiece& flight : flyingPieces)
        if (flight.piece) landed -= flight.amount;
    return std::min(GoalProgress(), std::max(shownGoalCount, landed));
}

void TopBar::updateProgress() {
    txtCoins->SetText(std::to_string(shownGoalCount) + " / " + std::to_string(GameSetting.GOAL));
    ShowGoalReached(shownGoalCount >= GameSetting.GOAL);
    float from = progressBar->Value();
    float to = static_cast<float>(shownGoalCount) / static_cast<float>(std::max(1, GameSetting.GOAL));
    StopTweens(progressBar->node(), "goal");
    Animate(progressBar->node())
        .Value(from, std::min(1.0f, to), [bar = progressBar](float value) { bar->SetValue(value); })
        .Over(0.3f)
        .Named("goal");
}

// A goal can become unreached again, because throwing food away costs coins.
void TopBar::ShowGoalReached(bool isReached) {
    if (std::exchange(isGoalTickShown, isReached) == isReached) return;
    Animate(*goalTick).ScaleTo(isReached ? 0.85f : 0).Over(0.35f).Ease(isReached ? Ease::OutBack : Ease::InBack);
    if (!isReached) return;
    AudioManage::PlayOrderFinishSound();
    constexpr Vec2 BelowTick{0, -50};  // above it, they would fly out of the screen
    for (const char* effect : {"stars", "confetti"})
        Burst(effect, node(), goalTick->CanvasPosition() + BelowTick);
    constexpr float CoinsLandSeconds = 0.6f;  // the tooltip would cover the coins that are still landing there
    After(CoinsLandSeconds, "reached", [this] {
        auto level = GameManage::Instance();
        auto info = InfoGamePlay::Instance();
        if (!info || !level || level->IsOver() || !isGoalTickShown) return;
        // After closing time, the tooltip appears only if the level has a rule, which the player may still break.
        if (!isSignShown || Rule()) info->ShowGoalReached();
    });
}

// ---- Time and guests ----

// The time bar moves smoothly from one second to the next.
void TopBar::ShowRemaining(int remaining) {
    bool isTimed = IsTimed();
    txtCUS_NUM->SetText(isTimed ? MinutesAndSeconds(remaining) : std::to_string(remaining));
    if (isTimed && timeProgress->Value() > 0)
        Animate(timeProgress->node())
            .Value(timeProgress->Value(),
                   static_cast<float>(remaining) / static_cast<float>(std::max(1, totalTime)),
                   [bar = timeProgress](float value) { bar->SetValue(value); })
            .Over(1)
            .Ease(Ease::Linear)
            .Named("time");
    if (isTimed && remaining == LastSeconds) AudioManage::PlayTimeClockSound();
    if (isTimed && remaining <= LastSeconds) Pop(*timePicture);  // for players who don't hear it
    ShowSign(isTimed ? "Time up" : "Close", remaining == 0);
}

void TopBar::showTimeCusLevel() {
    totalTime = GameSetting.CUS_NUM;
    if (IsTimed()) {
        StopTweens(timeProgress->node(), "time");
        timeProgress->SetValue(1);
    }
    AudioManage::PlayLevelStartSound();
}

// The closing sign (ObjClose) springs in and swings until it comes to rest. It covers the time or guests left, which
// have reached 0.
void TopBar::ShowSign(const char* textKey, bool isShown) {
    if (std::exchange(isSignShown, isShown) == isShown) return;
    if (!isShown) {  // a rescue offer has added time or guests
        HideSign();
        return showTimeCusLevel();
    }
    StopTweens(*ObjClose);
    Close_txt->SetTextKey(textKey);
    ShowCounterPicture(false);  // it is taller than the sign
    ObjClose->SetActive(true);
    ObjClose->scale = {0.3f, 0.3f};
    ObjClose->rotation = 14;
    Animate(*ObjClose).ScaleTo(1).Over(0.35f).Ease(Ease::OutBack);
    Animate(*ObjClose).TurnTo(0).Over(1.1f).Ease(Ease::Spring);
    AudioManage::PlayTimeUpSound();
}

void TopBar::HideSign() {
    ShowCounterPicture(true);
    ShrinkToNothing(*ObjClose);
}

void TopBar::ShowCounterPicture(bool isShown) {
    timePicture->SetActive(isShown && IsTimed());
    guestsPicture->SetActive(isShown && !IsTimed());
}

// ---- The combo ----

void TopBar::UpdateClockCombo(CustomerObject& guest) {
    combo.CountDish();
    Node& clock = ClockCombo->node();
    StopTweens(clock);  // it may still be shrinking after the last combo
    if (!clock.IsSelfActive()) clock.scale = {0, 0};
    clock.SetActive(true);
    ShowCombo();
    Animate(clock).ScaleTo(1.15f).Over(0.08f).Next().ScaleTo(1).Over(0.12f);
    if (combo.count < MinEarningCombo) return;
    if (combo.count == MinEarningCombo) hasCheeredMax = false;  // this is a new combo
    if (combo.count == Combo::MaxCount && std::exchange(hasCheeredMax, true)) return;
    // Dishes that are served together count one by one, but only the last number is shown and heard.
    Cancel("cheer");
    After(0, "cheer", [dishes = combo.count] { AudioManage::PlayComboSound(dishes); });
    if (cheer && cheeredGuest == &guest) cheer->Remove();
    cheer = TheStage().Spawn("combo-cheer", TheStage().Root());
    cheeredGuest = guest;
    cheer->SetCanvasPosition(guest.AboveHead());
    if (auto texts = cheer->GetAll<Text>(); !texts.empty())
        texts.front()->SetText("x" + std::to_string(combo.count));
}

void TopBar::OnUpdate() {
    if (!GameSetting.isStartGame) return;  // on a restart, GameSetting already holds the next attempt
    if (int count = LandedCount(); std::exchange(shownGoalCount, count) != count) updateProgress();
    auto level = GameManage::Instance();
    int remaining = level && !IsTimed() ? level->GuestsOutside : GameSetting.SecondsLeft();
    if (std::exchange(shownRemaining, remaining) != remaining) ShowRemaining(remaining);
    RunComboClock();
}

void TopBar::RunComboClock() {
    if (combo.count == 0 || !IsShiftRunning()) return;
    // RunClock returns 0 until the combo ends, and then the number of its dishes.
    AddComboCoins(combo.RunClock(TheStage().GameStep() / std::max(0.1f, GameSetting.Time_Combo)));
}

void TopBar::AddComboCoins(int count) {
    ShowCombo();
    if (int coins = Combo::CoinsFor(count)) {
        GameSetting.Current_Coins += coins;
        GameSetting.Coins_Combo += coins;
        AddScoreAchiment(FirstComboAchievement + count - MinEarningCombo);
        const Vec2 belowClock = ClockCombo->node().CanvasPosition() - Vec2{0, 104};
        FlyCoins(belowClock, coins);
    }
}

void TopBar::ShowCombo() {
    if (combo.count == 0)
        return ShrinkToNothing(ClockCombo->node());  // the clock keeps the last number meanwhile
    ClockCombo->SetValue(combo.remainingFraction);
    txtNumCombo->SetText("x" + std::to_string(combo.count));
}

// ---- Buttons ----

void TopBar::PauseGame() {
    AudioManage::PlayButtonClick();
    auto level = GameManage::Instance();
    // The result or a rescue offer may have opened between the press and the release of this tap.
    if (GameSetting.isPauseGame || GameSetting.isGameLose || (level && level->IsOver())) return;
    pausedAt = TheStage().realTime;
    if (auto levelUI = UIGamePlayHandle::Instance()) levelUI->ShowPause();
}

void TopBar::Fields(FieldList& f) {
    f("txtCUS_NUM", txtCUS_NUM);
    f("timePicture", timePicture);
    f("guestsPicture", guestsPicture);
    f("timeProgress", timeProgress);
    f("txtCoins", txtCoins);
    f("progressBar", progressBar);
    f("goalPicture", goalPicture);
    f("ClockCombo", ClockCombo);
    f("txtNumCombo", txtNumCombo);
    f("ObjClose", ObjClose);
    f("goalTick", goalTick);
    f("Close_txt", Close_txt);
    f.Action("PauseGame", &TopBar::PauseGame);
}
