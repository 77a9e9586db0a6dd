/*
 * Checks that owed prizes are paid once: when their screen pays them, when the screen goes, or at
 * the next start after a kill. Win gives a key and records two prizes in one batch. The tests then
 * trigger payment in different ways and compare Held before and after. The state lives in the
 * global store, GameConstan and GameData, so the fixture wipes the store around each test.
 */
#include "app/OwedPrizes.h"

#include "platform/store/KeyValueStore.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/UserDataUtils.h"
#include "support/EmptyStage.h"
#include "support/TempFolder.h"

namespace {
// Keeps the player's store on disk, to see what is left if the game is killed.
class OwedPrizesTest : public EmptyStage {
  protected:
    struct Screen : Component {
        OwedPrizes prizes;
    };
    struct Found {
        int coins, keys, timers;
        friend bool operator==(const Found&, const Found&) = default;
        friend std::ostream& operator<<(std::ostream& out, const Found& found) {
            return out << found.coins << " coins, " << found.keys << " keys, " << found.timers << " timers";
        }
    };

    // The wipe comes first and hits whatever store was open before. folder is a member, so it
    // exists before this body runs and outlives the destructor's body, which moves the store off
    // it.
    OwedPrizesTest() { Store().DeleteAll(), Store().Open(folder / "store"); }
    ~OwedPrizesTest() override { Store().DeleteAll(), Store().Open(""); }

    static void Win(Screen& screen) {
        // The batch keeps the key and both prizes together, so a kill leaves either all of them or
        // none. The kill test accepts no state in between.
        Store().Batch([&] {
            UserDataUtils::SetInt("CurentKey1", Store().GetInt("CurentKey1") + 1);
            screen.prizes.Owe({.coins = 80, .reason = "ADD_COIN_WIN"});
            screen.prizes.Owe({.boosters = {{2, 1}}, .reason = "GIFT"});
        });
    }
    static Found Held() { return {GameConstan.GetCoin(), Store().GetInt("CurentKey1"), GameData.boostTimer}; }
    TempFolder folder;
};
}  // namespace

TEST_F(OwedPrizesTest, ArePaidOnceWhenTheirCoinsLand) {
    auto& screen = root.AddChild("win").Add<Screen>();
    Win(screen);
    EXPECT_EQ(Held(), (Found{0, 1, 3}));
    screen.prizes.Pay();
    EXPECT_EQ(Held(), (Found{80, 1, 4}));
    screen.prizes.Pay();
    OwedPrizes::PayAll();
    EXPECT_EQ(Held(), (Found{80, 1, 4}));
}

TEST_F(OwedPrizesTest, ArePaidWhenTheirScreenGoesAndOnlyThen) {
    auto& closed = root.AddChild("win").Add<Screen>();
    auto& open = root.AddChild("gift").Add<Screen>();
    Win(closed);
    open.prizes.Owe({.coins = 5});
    closed.node().Remove();
    // One short step lets the removal take effect. The 5 coins of the screen that is still open
    // must be missing afterwards.
    Advance(0.02);
    EXPECT_EQ(Held(), (Found{80, 1, 4}));
    TheStage().Close();
    EXPECT_EQ(Held(), (Found{85, 1, 4}));
}

TEST_F(OwedPrizesTest, SurviveAKillAtEveryWrite) {
    std::vector<std::filesystem::path> killed;  // copies of the store on disk after each write
    auto write = [&] {
        // Without the flush, the copied file could lack the latest write.
        Store().Flush();
        if (!exists(folder / "store")) return;
        killed.push_back(folder / ("killed-" + std::to_string(killed.size())));
        copy(folder / "store", killed.back());
    };
    UserDataUtils::SetInt("PlayerCoins", 0);
    write();
    auto& screen = root.AddChild("win").Add<Screen>();
    Win(screen);
    write();
    screen.prizes.Pay();
    write();
    TheStage().Close();
    write();

    ASSERT_EQ(killed.size(), 4u);
    for (size_t i = 0; i < killed.size(); ++i) {
        Store().Open(killed[i]);
        OwedPrizes::PayAll();  // the next start
        // Copy 0 dates from before the win. Copy 1 still holds the debt, which PayAll settles;
        // copies 2 and 3 were made after Pay and must not be paid again.
        EXPECT_EQ(Held(), (i == 0 ? Found{0, 0, 3} : Found{80, 1, 4})) << "killed after write " << i;
        OwedPrizes::PayAll();
        EXPECT_EQ(Held(), (i == 0 ? Found{0, 0, 3} : Found{80, 1, 4})) << "and started again";
    }
}
