/*
 * Checks that Pay charges coins and gems and runs the purchase, or offers what the player lacks.
 * Buy counts completed purchases, while test hooks take the place of the offers and record what
 * was offered. Wallets and AppHooks are global, so the hooks are restored after each test and each
 * case sets its own wallet.
 */
#include <gtest/gtest.h>

#include <functional>
#include <stdexcept>
#include <string>
#include <utility>

#include "app/Pay.h"
#include "platform/storage/KeyValueStore.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"

namespace {
class PayTest : public testing::Test {
  protected:
    // Saves the current hooks and installs empty ones in one step, so a test starts with just the
    // hooks it sets itself.
    PayTest() : previousHooks(std::exchange(AppHooks, {})) { Storage().DeleteAll(); }
    ~PayTest() override {
        Storage().DeleteAll();
        AppHooks = previousHooks;
    }

    void Buy(int coins, int gems) {
        Pay({.coins = coins, .gems = gems, .reason = "TEST"}, [this] { ++purchases; });
    }
    AppHooksState previousHooks;
    int purchases = 0;
};
}  // namespace

TEST_F(PayTest, ChargesThePriceOrOffersWhatIsMissing) {
    struct Case {
        int coins, gems;  // the price, free if negative; the player has 100 coins and 10 gems
        int coinsLeft, gemsLeft, purchases;
        const char* offered;
    };
    std::string offered;
    AppHooks.OfferGems = [&](int missing) { offered = std::to_string(missing) + " gems"; };
    // Agrees at once, as a willing player would. For 140 coins the gems are (140 - 100 + 19) / 20
    // = 2, so a price of 8 gems becomes 10, which the player has, and 9 becomes 11, one too many.
    AppHooks.OfferConversion = [&](int price, const std::function<void(int, int)>& agree) {
        offered = "instead of " + std::to_string(price) + " coins";
        const int gemsForMissingCoins = (price - 100 + 19) / 20;  // a gem replaces up to 20 coins
        agree(/*coins=*/100, gemsForMissingCoins);
    };
    for (auto [coins, gems, coinsLeft, gemsLeft, expectedPurchases, expectedOffer] : {
             Case{0, 0, 100, 10, 1, ""}, Case{100, 10, 0, 0, 1, ""}, Case{-5, -5, 100, 10, 1, ""},
             Case{100, 13, 100, 10, 0, "3 gems"}, Case{140, 8, 0, 0, 1, "instead of 140 coins"},
             Case{140, 9, 100, 10, 0, "1 gems"},  // 40 coins cost two more gems, so one is missing
         }) {
        GameConstan.SetCoin(100);
        GameConstan.SetGem(10);
        purchases = 0;
        // The hooks write here only when called, so a leftover offer would spoil the next case.
        offered.clear();
        Buy(coins, gems);
        SCOPED_TRACE(std::to_string(coins) + " coins, " + std::to_string(gems) + " gems");
        EXPECT_EQ(GameConstan.GetCoin(), coinsLeft);
        EXPECT_EQ(GameConstan.GetGem(), gemsLeft);
        EXPECT_EQ(purchases, expectedPurchases);
        EXPECT_EQ(offered, expectedOffer);
    }
}

TEST_F(PayTest, ChargesNothingIfTheGoodsCannotBeDelivered) {
    GameConstan.SetGem(10);
    // The exception has to reach the caller, and the gems must be untouched by then.
    EXPECT_ANY_THROW(Pay({.gems = 10, .reason = "TEST"}, [] { throw std::runtime_error("no such thing"); }));
    EXPECT_EQ(GameConstan.GetGem(), 10);
}
