/*
 * Opens the reward popup inside a running game and compares what its tiles show with what the
 * player's balance receives. The two are separate: the reward passed for display fills the tiles,
 * while the pending reward handed over with it is what gets granted, either after collecting or
 * when the popup closes early. Each test therefore checks the balance against a value read before
 * the popup opened.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <string>
#include <utility>

#include "platform/device/Window.h"
#include "platform/widgets/Text.h"
#include "popups/RewardPopup.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/ImmortalHeart.h"
#include "support/Playthrough.h"

namespace {
class RewardPopupTest : public testing::Test {
  protected:
    static constexpr int QuickPans = 2, SecondChance = 9;  // as numbered in BoosterTable.h
    static constexpr const char *CoinTile = "tile", *GemTile = "tile-2", *HeartTile = "tile-3";

    // Passes the reward twice: once to be shown, and once as a pending grant, which is moved into
    // the popup.
    static RewardPopup& OpenWithPendingReward(const Reward& reward) {
        PendingRewards pending;
        pending.Add(reward);
        return RewardPopup::Open(reward, std::move(pending));
    }
    std::string NumberOn(const std::string& path) {  // the amount on a tile or booster; "" if it is hidden
        Node* tile = play.Find("reward")->Find(path);
        return tile && tile->IsActive() ? tile->Find("number")->Get<Text>()->PlainText() : "";
    }

    // Must stay above the balances below: members are initialised in the order of declaration, so
    // the balances are read after the session has started.
    Playthrough play{{}};
    int coins = GameConstan.GetCoin(), gems = GameConstan.GetGem(),
        secondChances = GameData.BoosterCount(SecondChance);
};
}  // namespace

TEST_F(RewardPopupTest, GrantsTheRewardWhenItHasLanded) {
    OpenWithPendingReward({.coins = 250, .heartMinutes = 30, .boosters = {{QuickPans, 1}, {SecondChance, 3}}});
    play.Advance(3s);
    EXPECT_TRUE(TakeScreenshot("build/reward.png"));  // to look at after a change
    EXPECT_EQ(NumberOn(CoinTile), "250");
    EXPECT_EQ(NumberOn(GemTile), "") << "no gems should be shown";
    EXPECT_EQ(NumberOn(HeartTile), "30 min");
    EXPECT_EQ(NumberOn("boosters/booster-1"), "") << "this booster isn't part of the reward";
    EXPECT_EQ(NumberOn("boosters/booster-9"), "x3");
    play.Tap("button-collect");
    EXPECT_EQ(GameConstan.GetCoin(), coins) << "the coins should still be flying";
    play.Advance(5s);
    EXPECT_FALSE(play.Find("reward"));
    EXPECT_EQ(GameConstan.GetCoin(), coins + 250);
    EXPECT_EQ(GameData.BoosterCount(SecondChance), secondChances + 3);
    EXPECT_TRUE(CheckImmortalHeart());
}

TEST_F(RewardPopupTest, TheGiftBoxShowsBoostersAddedLater) {
    RewardPopup& popup = OpenWithPendingReward({.boosters = {{QuickPans, 1}}});
    // The check comes before each addition: the popup opens with one booster, then shows two and
    // three. The two second-chance boosters must not merge into one tile.
    for (size_t expectedCount : {1, 2, 3}) {
        auto boosters = play.Find("reward/treasure-boosters")->Children();
        EXPECT_EQ(std::ranges::count_if(boosters, &Node::IsSelfActive), expectedCount);
        popup.Add({.boosters = {{SecondChance, 1}}});  // two of one kind are shown separately
    }
}

TEST_F(RewardPopupTest, EarlyClosingGrantsTheRewardExactlyOnce) {
    for (auto [openTime, collectTime] : {std::pair{0.0s, 0.0s}, {1.0s, 0.0s}, {3.0s, 0.1s}, {3.0s, 2.2s}}) {
        // No balance is -1, so the comparison below also fails if onClosed is never called.
        int coinsBefore = GameConstan.GetCoin(), coinsWhenClosed = -1;
        RewardPopup& popup = OpenWithPendingReward({.coins = 10});
        popup.onClosed = [&] { coinsWhenClosed = GameConstan.GetCoin(); };
        play.Advance(openTime);
        // A time of zero means that Collect() is never called, and HidePopup() alone has to grant
        // the coins. The last two pairs close the popup 0.1 s and 2.2 s into collecting.
        if (collectTime > 0s) {
            popup.Collect();
            play.Advance(collectTime);
        }
        popup.HidePopup();
        play.Advance(3s);
        EXPECT_EQ(coinsWhenClosed, coinsBefore + 10)
            << "the reward should be granted before the next screen opens";
        EXPECT_EQ(GameConstan.GetCoin(), coinsBefore + 10)
            << "closed after " << openTime.count() << " s and " << collectTime.count() << " s of collecting";
    }
}

// The first five gems have already been granted, so the popup only shows them.
TEST_F(RewardPopupTest, OffersToDoubleARewardOnce) {
    RewardPopup& popup = RewardPopup::Open({.gems = 5});
    int ads = 0;
    popup.ShowDoubleButton([&] {
        ++ads;  // the game would play an ad here
        // Only these second five gems are pending. The tile adds up both rewards to 10, but the
        // balance grows by 5.
        PendingRewards secondReward;
        secondReward.Add({.gems = 5});
        popup.Add({.gems = 5}, std::move(secondReward));
    });
    play.Advance(3s);
    play.Tap("button-double");
    play.Advance(0.5s);
    EXPECT_FALSE(play.IsShown("button-double"));
    EXPECT_EQ(NumberOn(GemTile), "10");
    play.Tap("button-collect");
    play.Advance(5s);
    EXPECT_EQ(ads, 1);
    EXPECT_EQ(GameConstan.GetGem(), gems + 5);
}
