// The player sees everything in a gift and receives it exactly once, whatever they do meanwhile.
#include "popups/RewardPopup.h"

#include "platform/device/Window.h"
#include "platform/widgets/Text.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/ImmortalHeart.h"
#include "support/Playthrough.h"

namespace {
class RewardPopupTest : public testing::Test {
  protected:
    static RewardPopup& Give(const Reward& reward) {
        PendingRewards pending;
        pending.Add(reward);
        return RewardPopup::Open(reward, std::move(pending));
    }
    std::string Number(const std::string& path) {  // "" if it is hidden
        Node* tile = play.Find("reward")->Find(path);
        return tile && tile->IsActive() ? tile->Find("number")->Get<Text>()->VisibleText() : "";
    }

    Playthrough play{{}};
    int coins = GameConstan.GetCoin(), gems = GameConstan.GetGem(), chances = GameData.BoosterCount(9);
};
}  // namespace

TEST_F(RewardPopupTest, ShowsItsContentAndPaysWhenItHasLanded) {
    Give({.coins = 250, .heartMinutes = 30, .boosters = {{2, 1}, {9, 3}}});
    play.Advance(3s);
    EXPECT_TRUE(Screenshot("build/reward.png"));
    EXPECT_EQ(Number("tile"), "250");
    EXPECT_EQ(Number("tile-2"), "") << "this gift holds no gems";
    EXPECT_EQ(Number("tile-3"), "30 min");
    EXPECT_EQ(Number("boosters/booster-1"), "");
    EXPECT_EQ(Number("boosters/booster-9"), "x3");
    play.Tap("button-collect");
    EXPECT_EQ(GameConstan.GetCoin(), coins) << "the coins are still flying";
    play.Advance(5s);
    EXPECT_FALSE(play.Find("reward"));
    EXPECT_EQ(GameConstan.GetCoin(), coins + 250);
    EXPECT_EQ(GameData.BoosterCount(9), chances + 3);
    EXPECT_TRUE(CheckImmortalHeart());
}

TEST_F(RewardPopupTest, EveryBoosterIsInTheBoxEvenIfAddedLater) {
    RewardPopup& popup = Give({.boosters = {{2, 1}}});
    for (size_t boosters : {1, 2, 3}) {
        auto inBox = play.Find("reward/treasure-boosters")->Children();
        EXPECT_EQ(std::ranges::count_if(inBox, &Node::IsSwitchedOn), boosters);
        popup.Add({.boosters = {{9, 1}}}, {});
    }
}

TEST_F(RewardPopupTest, PaysOnceNoMatterHowEarlyItIsClosed) {
    for (auto [opened, collecting] : {std::pair{0.0s, 0.0s}, {1.0s, 0.0s}, {3.0s, 0.1s}, {3.0s, 2.2s}}) {
        int before = GameConstan.GetCoin(), coinsWhenClosed = -1;
        RewardPopup& popup = Give({.coins = 10});
        popup.onClosed = [&] { coinsWhenClosed = GameConstan.GetCoin(); };
        play.Advance(opened);
        if (collecting > 0s) popup.Collect(), play.Advance(collecting);
        popup.HidePopup();
        play.Advance(3s);
        EXPECT_EQ(coinsWhenClosed, before + 10) << "the reward must be paid before the next screen opens";
        EXPECT_EQ(GameConstan.GetCoin(), before + 10) << opened.count() << " s, " << collecting.count() << " s";
    }
}

TEST_F(RewardPopupTest, ShowsWhatIsAlreadyPaidAndOffersMoreOnce) {
    RewardPopup& popup = RewardPopup::Open({.gems = 5});
    int ads = 0;
    popup.OfferMore([&] {
        ++ads;
        PendingRewards secondReward;
        secondReward.Add({.gems = 5});
        popup.Add({.gems = 5}, std::move(secondReward));
    });
    play.Advance(3s);
    play.Tap("button-double");
    play.Advance(0.5s);
    EXPECT_FALSE(play.IsShown("button-double"));
    EXPECT_EQ(Number("tile-2"), "10");
    play.Tap("button-collect");
    play.Advance(5s);
    EXPECT_EQ(ads, 1);
    EXPECT_EQ(GameConstan.GetGem(), gems + 5);
}
