/*
 * Shows the seven daily gifts as a calendar and lets the player take the one that is due. OnShow
 * fills the cells once; ShowCalendar then marks them by the state in gift, and runs again whenever
 * gift is replaced. A claim first records the reward as pending and the gift as taken, then plays
 * the flight to the wallet, and only then grants the reward.
 */
#include "meta/DailyBonusController.h"

#include <string>

#include "app/AudioManage.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/storage/KeyValueStore.h"
#include "popups/FlyToWallet.h"
#include "popups/Parts.h"
#include "state/GameSetting.h"
#include "ui_fx/ScaleAnimation.h"

REGISTER_COMPONENT(DailyBonusController);

namespace {
constexpr int LastDay = 7;  // only its cell shows both coins and gems
std::string CellName(int day) { return "day-" + std::to_string(day); }
}  // namespace

void DailyBonusController::OnShow() {
    AudioManage::PlayIapSound();
    gift = DailyGift::Current();
    for (int day = 1; day <= LastDay; ++day) FillDayCell(day);
    ShowCalendar();
    // Lets a popup left open past the change of day offer the new gift. While a gift is still
    // available, nothing is replaced.
    auto checkNewDay = [this] {
        if (gift.isAvailable || !DailyGift::Current().isAvailable) return;
        gift = DailyGift::Current();
        ShowCalendar();
    };
    Every(RealSeconds(1), "new day", checkNewDay);
}

// Days count from 1, but _infoDaily from 0. In days 1 to 6, one number and picture serve for coins
// or gems; coins win if a reward has both.
void DailyBonusController::FillDayCell(int day) {
    std::string cell = CellName(day) + "/";
    const InfoDaily& reward = GameSetting._infoDaily[day - 1];
    ShowPart(*this, cell + "hearts", reward.Heart > 0);  // Heart: minutes of unlimited hearts
    SetTextKey(*this, cell + "hearts/minutes", "Minutes", {std::to_string(reward.Heart)});
    if (day == LastDay) {
        SetText(*this, cell + "number", reward.Coin);
        SetText(*this, cell + "gems/gems-number", reward.Gem);
        return;
    }
    bool showsCoins = reward.Coin > 0;
    // With hearts, the picture moves 37 to the left and its box narrows from 92 to 78.
    float x = reward.Heart > 0 ? -37.0f : 0.0f;  // makes room for the hearts
    SetText(*this, cell + "number", showsCoins ? reward.Coin : reward.Gem);
    Part(*this, cell + "number").position.x = x;
    FitPicture(*this, cell + "picture", showsCoins ? "screens/parts/coin-pile" : "screens/parts/gem-pile",
               {x, 0}, {reward.Heart > 0 ? 78.0f : 92.0f, 68});
}

void DailyBonusController::ShowCalendar() {
    // After day 7 comes day 1 again. Until its gift is due, days 2 to 7 are still shown as taken.
    bool isWeekOver = !gift.isAvailable && gift.day == 1;
    // If gift.day is 4, days 1 to 3 are taken. If it is 1 and not yet available, days 2 to 7 are
    // taken and day 1 is highlighted.
    for (int day = 1; day <= LastDay; ++day) {
        bool isNext = day == gift.day;
        Node& cell = Part(*this, CellName(day));
        ShowPart(*this, CellName(day) + "/taken", !isNext && (day < gift.day || isWeekOver));
        ShowPart(*this, CellName(day) + "/today", isNext);  // highlights the cell, even if its gift is due tomorrow
        // Ends the endless pulse before the scale is reset; otherwise the cell of the previous
        // gift would go on pulsing.
        StopTweens(cell);
        cell.scale = {1, 1};
        if (isNext) Animate(cell).ScaleTo(1.05f).Over(1).Loop(Forever, LoopKind::BackAndForth).RealTime();
    }
    SetTextKey(*this, "title", gift.isAvailable ? "Daily9" : "Daily11");  // today's or tomorrow's gift
    SetTextKey(*this, "text-Collect", gift.isAvailable ? "Collect" : "Continue");
    ShowPart(*this, "button-claim", true);
}

void DailyBonusController::OnclickBtnClaim() {
    if (IsClosing()) return;
    // Without a gift to take, the same button reads "Continue" and closes the popup.
    if (!gift.isAvailable) return Dismiss();
    AudioManage::PlayButtonNormalClick();
    const InfoDaily& contents = GameSetting._infoDaily[gift.day - 1];
    Reward reward{
        .coins = contents.Coin, .gems = contents.Gem, .heartMinutes = contents.Heart, .reason = "DAILY_BONUS"};
    // Both changes go into one batch, so that the gift isn't marked as taken without its reward
    // being recorded.
    Storage().Batch([&] {
        pendingRewards.Add(reward);
        gift.MarkTaken();
    });
    // From now on, another tap can't claim the gift a second time.
    gift.isAvailable = false;
    Run(Claim(reward));
}

// Takes the reward by value, because the coroutine goes on after the caller's local variable is
// gone.
Task DailyBonusController::Claim(Reward reward) {
    ShrinkAway(Part(*this, "button-claim"));
    Part(*this, "mascot").Get<Skeleton>()->SetMood("cheer");
    co_await RealSeconds(FlyToWallet(reward, Part(*this, CellName(gift.day)).CanvasPosition(), node()));
    pendingRewards.Grant();
    // Needs the day of the gift just taken, so it must come before gift is replaced.
    FadeIn(Part(*this, CellName(gift.day) + "/taken"));
    gift = DailyGift::Current();  // tomorrow's gift
    ShowCalendar();
    SpringUp(Part(*this, "button-claim"));
}

void DailyBonusController::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("OnclickBtnClaim", &DailyBonusController::OnclickBtnClaim);
}
