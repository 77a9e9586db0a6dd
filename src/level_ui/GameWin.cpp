#include "level_ui/GameWin.h"

#include <algorithm>
#include <array>
#include <string>
#include <utility>

#include "app/AudioManage.h"
#include "app/MyFirebaseTracking.h"
#include "level/GameManage.h"
#include "level/UIGamePlayHandle.h"
#include "level_ui/ResultMusic.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/services/SocialNetwork.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Text.h"
#include "popups/Parts.h"
#include "popups/StrayTaps.h"
#include "popups/Tooltip.h"
#include "social/HighScores.h"
#include "state/AdLimits.h"
#include "state/Advertising.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/LevelRules.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"
#include "upgrades/ItemUpgrade.h"

REGISTER_COMPONENT(GameWin);

void GameWin::OnShow() {
    DelayTaps(*this);
    AudioManage::PlayAllAudio();  // only unmutes; PlayResultMusic mutes the music again
    AudioManage::PlayGameWin();
    const int stars = std::clamp(GameSetting.RankLevel, 1, 3);  // RankLevel is 0 if a tester opens this screen
    PlayResultMusic(*this, "win" + std::to_string(stars));
    if (auto level = GameManage::Instance()) rewards = std::move(level->rewards);
    rewards.Record();  // if GameManage has already recorded the win, this only adds the coins earned since
    GameSetting.Current_Coins = rewards.coins;
    MyFirebaseTracking::SetLastLevelWin();
    MyFirebaseTracking::TrackLevelGamewin(rewards.coins - GameSetting.Coins_Combo, GameSetting.Coins_Combo,
                                          /*coinByTip*/ 0);

    SetTextKey(*this, "title", "WinTitle", {LevelName()});
    for (const char* number : {"win-coins", "win-gems", "win-combo", "win-decoration"})
        SetText(*this, number, "");
    ArrangeTiles();
    ShowPart(*this, "button-upgrade", AreUpgradesUnlocked(GameSetting.IDRestaurant, GameSetting.Num_Levels));
    ShowLuckyBox();  // the offer to double the coins
    for (int star : {1, 2, 3}) ShowPart(*this, "star-" + std::to_string(star), false);
    AnimateFiguresIn();
    // If the game uses a social network, the leaderboard replaces the two guests.
    Part(*this, "score-list").Get<HighScores>()->ShowAndSendScore();
    for (const char* guest : {"guest-1", "guest-2"}) ShowPart(*this, guest, !TheSocialNetwork());
    Run(LandStars());
    Run(CountUpRewards());
}

void GameWin::ResetFB() { Part(*this, "score-list").Get<HighScores>()->Refresh(); }

// ---- Double coins ----

void GameWin::ShowLuckyBox() {
    int doublesLeft = DoubledWinAdLimit::Remaining();
    // CheckTypeLevel: the goal of the level is coins. isReward: the coins were already doubled.
    const bool isOffered = CheckTypeLevel() && !isReward && doublesLeft > 0 && rewards.coins > 0;
    ShowPart(*this, "button-double-coins", isOffered && bool{AppHooks.ShowRewardedVideo});
    SetText(*this, "doubles-left", doublesLeft);
    ArrangeButtons();
}

void GameWin::WatchVideo() {
    if (IsClosing() || isReward) return;
    if (!AppHooks.HasInternet()) return AppHooks.ShowNoInternet();
    AudioManage::PlayButtonClick();
    AppHooks.ShowRewardedVideo("GameWin", [self = Ref<GameWin>(this), coins = rewards.coins](bool watched) {
        if (!watched || (self && self->isReward)) return;
        // If this screen is gone, ~PendingRewards grants the coins.
        PendingRewards pending = RecordExtraCoins(coins);
        if (!self) return;
        self->pendingExtraCoins = std::move(pending);
        self->Run(self->DoubleCoins());
    });
}

PendingRewards GameWin::RecordExtraCoins(int coins) {
    PendingRewards pending;
    Storage().Batch([&] {
        MyFirebaseTracking::CoundAds();  // counts the watched ad
        DoubledWinAdLimit::RecordWatched();
        pending.Add(CoinRewardForWin(coins, "Double_coin"));
    });
    AppHooks.LogAppEvent("Watch_ads_level_complete", 1);
    return pending;
}

// A coin with the extra amount on it pops up and flies to the total.
Task GameWin::DoubleCoins() {
    isReward = true;
    ShowLuckyBox();
    const Node& total = Part(*this, "coins-tile");
    Node& token = TheStage().Spawn("coin-token", node());
    token.SetCanvasPosition({0, 0});
    token.Find("number")->Get<Text>()->SetText(std::to_string(rewards.coins));
    Animate(token).ScaleTo(1.6f).Over(0.3f).Ease(Ease::OutBack).RealTime();
    co_await RealSeconds(0.7f);
    Animate(token).MoveToCanvas(total.CanvasPosition()).ScaleTo(0.6f).Over(0.5f).Ease(Ease::InQuad).RealTime();
    co_await RealSeconds(0.5f);
    token.Remove();
    Burst("coins", node(), total.CanvasPosition());
    AudioManage::PlayRunCoin();
    AnimateNumber("win-coins", "", rewards.coins, 2 * rewards.coins);
    co_await RealSeconds(CountSeconds);
    pendingExtraCoins.Grant();
}

void GameWin::Explain(int reward) {
    // Nodes, and the text keys of their tooltips. win.json passes the index in this list.
    constexpr auto Rewards =
        std::to_array<std::pair<const char*, const char*>>({{"coins-tile", "WinCoinsInfo"},
                                                            {"gems-tile", "WinGemsInfo"},
                                                            {"combo-line", "WinComboInfo"},
                                                            {"deco-line", "WinDecorInfo"}});
    if (IsClosing() || TheStage().Find("note")) return;  // only one tooltip at a time
    AudioManage::PlayButtonNormalClick();
    auto [nodeName, textKey] = Rewards.at(static_cast<size_t>(reward));
    ShowTooltip(Translate(textKey), Part(*this, nodeName));
}

// ---- Leaving the screen ----

void GameWin::OnClose() {  // grants rewards whose animation is still running
    rewards.Grant();
    pendingExtraCoins.Grant();
}

void GameWin::btnGameWin() {
    if (IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    // MaxAdsEndgameTemp: the number of levels since the last ad. Wins in levels 1 to 4 don't count.
    if (GameSetting.Num_Levels > 4 && !Storage().HasKey(NoAdsKey))
        UserDataUtils::SetInt(LevelsSinceAdKey, ++GameSetting.MaxAdsEndgameTemp);
    LeaveScreen();
}

// Closing the upgrade screen also leaves this one.
void GameWin::OnUncovered() {
    if (sawUpgrades) LeaveScreen();
    else ResetFB();
}

void GameWin::LeaveScreen() {
    static_cast<ChosenBoosterSetting&>(GameSetting) = {};  // resets only the boosters chosen before the level
    HidePopup();
    UIPopup* next = nullptr;
    switch (ChooseScreenAfterWin(AppHooks.HasInternet())) {
        case AfterWin::Map: break;
        case AfterWin::Rating: next = OpenPopup("rate"); break;
        case AfterWin::StarterPack: next = OpenPopup("starter-pack"); break;
        case AfterWin::SpecialOffer: next = OpenPopup("special-offer"); break;
        case AfterWin::AlreadyRatedOrBought:
            if (sawUpgrades) next = UIGamePlayHandle::OnShowFashion();  // outfits, or the shop
            break;
    }
    if (next) {
        AudioManage::PlayMapMusic();  // the player may have left before the fanfare was over
        return void(next->onClosed = &GameWin::BackMap);  // without an ad
    }
    BackMap();
    if (AppHooks.HasInternet()) showAdsGameWin("GameWin");
}

void GameWin::BackMap() {
    if (auto levelUI = UIGamePlayHandle::Instance()) levelUI->CheckBackMap();  // leaves for the map
}

void GameWin::OnShowUpgrade() {
    if (IsClosing()) return;
    auto levelUI = UIGamePlayHandle::Instance();
    if (!levelUI) return;
    AudioManage::PlayButtonClick();
    // The tutorial about upgrades runs on the map.
    if (IsUpgradeTutorialDue()) {
        HidePopup();
        levelUI->Loading(GameConstan.id_map);
    } else {
        sawUpgrades = true;
        levelUI->OnShowUpgrade();
    }
}

void GameWin::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("btnGameWin", &GameWin::btnGameWin);
    f.Action("WatchVideo", &GameWin::WatchVideo);
    f.Action("OnShowUpgrade", &GameWin::OnShowUpgrade);
    f.Action("Explain", &GameWin::Explain);
}
