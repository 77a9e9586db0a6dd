#include <gtest/gtest.h>

#include <filesystem>
#include <string>
#include <vector>

#include "app/PendingRewards.h"
#include "platform/storage/KeyValueStore.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/UserDataUtils.h"
#include "support/EmptyStage.h"
#include "support/TempFolder.h"

namespace {
constexpr int QuickPans = 2;  // the booster that halves the cooking times

// Keeps storage on disk, to see what is left if the game is killed. A new player has three quick-pans
// boosters, but no coins or keys.
class PendingRewardsTest : public EmptyStage {
  protected:
    struct Screen : Component {  // grants its rewards when it is removed
        PendingRewards rewards;
    };
    struct Holdings {
        int coins, keys, quickPans;  // `quickPans`: how many of these boosters
        friend bool operator==(const Holdings&, const Holdings&) = default;
        friend std::ostream& operator<<(std::ostream& out, const Holdings& holdings) {
            return out << holdings.coins << " coins, " << holdings.keys << " keys, " << holdings.quickPans
                       << " quick-pans boosters";
        }
    };

    PendingRewardsTest() {
        Storage().DeleteAll();
        Storage().Open(folder / "values");
    }
    ~PendingRewardsTest() override {
        Storage().DeleteAll();
        Storage().Open("");  // "": in memory again
    }

    // The player has the key at once. The coins and the booster stay pending.
    static void WinLevel(Screen& screen) {
        Storage().Batch([&] {
            UserDataUtils::SetInt("CurentKey1", Storage().GetInt("CurentKey1") + 1);  // keys of world 1
            screen.rewards.Add({.coins = 80, .reason = "ADD_COIN_WIN"});
            screen.rewards.Add({.boosters = {{QuickPans, 1}}, .reason = "GIFT"});
        });
    }
    static Holdings CurrentHoldings() {
        return {GameConstan.GetCoin(), Storage().GetInt("CurentKey1"), GameData.boostTimer};
    }
    TempFolder folder;
};
}  // namespace

TEST_F(PendingRewardsTest, RewardsAreGrantedOnlyOnce) {
    auto& screen = root.AddChild("win").Add<Screen>();
    WinLevel(screen);
    EXPECT_EQ(CurrentHoldings(), (Holdings{.coins = 0, .keys = 1, .quickPans = 3}));
    screen.rewards.Grant();
    EXPECT_EQ(CurrentHoldings(), (Holdings{.coins = 80, .keys = 1, .quickPans = 4}));
    screen.rewards.Grant();
    PendingRewards::GrantAll();
    EXPECT_EQ(CurrentHoldings(), (Holdings{.coins = 80, .keys = 1, .quickPans = 4}));
}

TEST_F(PendingRewardsTest, RemovingAScreenGrantsOnlyItsOwnRewards) {
    auto& closedScreen = root.AddChild("win").Add<Screen>();
    auto& openScreen = root.AddChild("gift").Add<Screen>();
    WinLevel(closedScreen);
    openScreen.rewards.Add({.coins = 5});
    closedScreen.node().Remove();
    TheStage().Step();  // destroys the removed node
    EXPECT_EQ(CurrentHoldings(), (Holdings{.coins = 80, .keys = 1, .quickPans = 4}));
    TheStage().Close();
    EXPECT_EQ(CurrentHoldings(), (Holdings{.coins = 85, .keys = 1, .quickPans = 4}));
}

TEST_F(PendingRewardsTest, RewardsSurviveAKillAfterAnyWrite) {
    std::vector<std::filesystem::path> copies;  // of storage after each write
    auto copyStorage = [&] {
        Storage().Flush();
        if (!exists(folder / "values")) return;
        copies.push_back(folder / ("killed-" + std::to_string(copies.size())));
        copy(folder / "values", copies.back());
    };
    UserDataUtils::SetInt("PlayerCoins", 0);  // any write before the win
    copyStorage();
    auto& screen = root.AddChild("win").Add<Screen>();
    WinLevel(screen);
    copyStorage();
    screen.rewards.Grant();
    copyStorage();
    TheStage().Close();
    copyStorage();

    ASSERT_EQ(copies.size(), 4u);
    for (size_t i = 0; i < copies.size(); ++i) {
        const bool isWon = i > 0;  // the first copy was made before the win
        const Holdings expected = isWon ? Holdings{.coins = 80, .keys = 1, .quickPans = 4}
                                        : Holdings{.coins = 0, .keys = 0, .quickPans = 3};
        Storage().Open(copies[i]);
        PendingRewards::GrantAll();  // the next start
        EXPECT_EQ(CurrentHoldings(), expected) << "killed after write " << i;
        PendingRewards::GrantAll();
        EXPECT_EQ(CurrentHoldings(), expected) << "after a second start";
    }
}
