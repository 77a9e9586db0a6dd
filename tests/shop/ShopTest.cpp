// The shop as players see it. Gem packs contain a bonus: gems_10 gives 11 gems, gems_35 gives 39, gems_125 gives 140.
#include <gtest/gtest.h>

#include <algorithm>
#include <limits>
#include <memory>
#include <string>
#include <tuple>
#include <utility>
#include <vector>

#include "app/Boosters.h"
#include "level/GameManage.h"
#include "platform/net/HttpClient.h"
#include "platform/services/TestStore.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Text.h"
#include "popups/RewardPopup.h"
#include "shop/IAPControler.h"
#include "shop/IAPStarterKit.h"
#include "shop/PriceText.h"
#include "shop/ShopAI.h"
#include "shop/ShopController.h"
#include "shop/TimedSale.h"
#include "state/Advertising.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/StorePrices.h"
#include "support/RecordedAnalytics.h"
#include "support/RunningLevel.h"
#include "support/ShopPlaythrough.h"
#include "support/SkipMapTutorials.h"
#include "worldmap/ManageLevel.h"

namespace {
// The fixtures below are built around this number: levels 1 to 29 count as won, they gave 29 keys,
// and the next gate starts at level 31. Raising it to 31 or more would put the player behind that
// gate, so LevelKeyLock1 would have to move too.
constexpr int CurrentLevel = 30;

// Opens the map for a player who has won all levels before the current one.
void OpenMap(ShopPlaythrough& play) {
    // The whole save is written before the scene is opened at the end, so the map starts from it.
    // Lines added here must stay above that call.
    Storage().SetInt("Levels1", CurrentLevel);
    for (int level = 1; level < CurrentLevel; ++level) {
        Storage().SetInt("RankLevel_1_" + std::to_string(level), 1);
        Storage().SetString("GetKeyDone_1_" + std::to_string(level), "ok");
    }
    Storage().SetInt("UnlockRes2", 1);
    Storage().SetInt("CurentKey1", CurrentLevel - 1);  // one key from each level
    Storage().SetInt("LevelKeyLock1", 31);             // the first level behind the next gate
    SkipMapTutorials();
    // With the tutorials skipped and the daily gift taken, the map comes up without a popup. Tests
    // rely on this, for example by asserting that TopPopupName() is empty before the first tap.
    play.MarkDailyGiftTaken();
    GameSetting.IDWorldMap = 1;
    // The accessor returns a reference, so this assignment changes the game's own flag. True
    // stands for arriving from the title or a resort; the test of offers per visit sets it to
    // false to imitate a return from a level.
    GameSetting.FromTitleOrResort() = true;
    TheStage().Open("Map1");
    play.Advance(2s);
}
}  // namespace

TEST(Shop, GemsCanBeBoughtFromTheMap) {
    ShopPlaythrough play;
    OpenMap(play);
    RecordedEvents recorded;
    // The recorder writes into the local vector, so the previous service has to be put back before
    // this vector goes out of scope. The exchange keeps that service alive in the meantime.
    auto previousAnalytics = std::exchange(TheSocialAnalytics(), std::make_unique<RecordedAnalytics>(recorded));
    ASSERT_EQ(TopPopupName(), "");
    // The test compares with this starting amount and not with a fixed number, so it doesn't
    // depend on how many gems a new player gets.
    int gems = GameConstan.GetGem();
    play.Tap("gems-plus");
    ASSERT_TRUE(play.WaitFor("pack-2"));
    EXPECT_EQ(play.Find<Text>("pack-2/price")->PlainText(), "$1.99");
    play.Tap("pack-2/buy");
    play.Advance(1s);
    EXPECT_EQ(play.Find<Text>("test-shop/price")->PlainText(), "$1.99");
    play.Tap("test-shop/buy");
    ASSERT_TRUE(play.WaitFor("purchase-reward/button-collect"));
    TheSocialAnalytics() = std::move(previousAnalytics);
    // Analytics gets the price in whole dollars: 2 for $1.99.
    for (const char* event : {R"(Click_ShowShop {"Click_ShowShop":1})",
                              R"(Purchase {"price":2,"currency":"USD","id":"gems_35","title":"gems_35"})"})
        EXPECT_EQ(std::ranges::count(recorded.events, event), 1) << event;
    play.Advance(2s);
    EXPECT_EQ(GameConstan.GetGem(), gems) << "the gems should not be added before the player collects them";
    play.Tap("purchase-reward/button-collect");
    // After the tap the gems still fly to the wallet. The amount and its label are compared only
    // after this wait, when both have to show the 39 gems of the pack.
    play.Advance(5s);
    ASSERT_EQ(TopPopupName(), "shop");
    int adOffers = 0;
    // The counter proves that closing the shop offers an ad exactly once. The hook refers to the
    // local counter, so the earlier hook is restored before the test ends.
    auto previousHook = std::exchange(AppHooks.OfferAdAfterShop, {});
    AppHooks.OfferAdAfterShop = [&] { ++adOffers; };
    play.Tap("shop/button-close");
    play.Advance(2s);
    EXPECT_EQ(TopPopupName(), "");
    EXPECT_EQ(adOffers, 1);
    AppHooks.OfferAdAfterShop = previousHook;
    EXPECT_EQ(GameConstan.GetGem(), gems + 39);
    EXPECT_EQ(play.Find<Text>("gems")->PlainText(), std::to_string(gems + 39));
}

TEST(Shop, TappingAnEmptyBoosterSlotOpensTheShop) {
    ShopPlaythrough play;
    OpenMap(play);
    // These keys mark introductions as done, in addition to those that OpenMap skips, so that the
    // level screen can be tapped right away.
    for (const char* tutorial :
         {"TutorialMap", "TutorialUpgrade", "UnlockNofire", "UnlockTimer", "UnlockPrice"})
        Storage().SetString(tutorial, "ok");
    GameData.BoosterCount(1) = 0;
    ManageLevel::Instance()->OpenLevelScreen(CurrentLevel);
    play.Advance(2s);
    RecordedEvents recorded;
    // The recorder is installed only around the tap. A Click_ShowShop event from opening the map
    // or the level screen would therefore not be counted, and the single event must come from the
    // booster slot.
    auto previousAnalytics = std::exchange(TheSocialAnalytics(), std::make_unique<RecordedAnalytics>(recorded));
    play.Tap("level-start/booster-1");
    TheSocialAnalytics() = std::move(previousAnalytics);
    play.Advance(1s);
    EXPECT_TRUE(play.IsShown("page-boosters"));
    EXPECT_EQ(std::ranges::count(recorded.events, R"(Click_ShowShop {"Click_ShowShop":1})"), 1);
}

TEST(Shop, TheWalletWithHeartsDoesNotOpenIt) {  // it sells none
    ShopPlaythrough play;
    OpenMap(play);
    RewardPopup::Open({.heartMinutes = 30}, {});
    play.Advance(3s);
    // The tap goes to the place where the wallet is drawn. The reward popup must still be on top a
    // second later, which shows that no shop was opened above it.
    play.Tap(play.Find("reward/wallet-hearts")->CanvasPosition());
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "reward");
}

TEST(Shop, WalletsOpenTheirPages) {
    ShopPlaythrough play;
    ShopController* shop = ShopController::Open(TAB_IAP::BOOST);
    for (auto [wallet, page] : {std::pair{"shop/wallet-gems", "page-gems"},
                                {"shop/wallet-boosters", "page-boosters"},
                                {"gems-short/mini-top-bar", "page-gems"}}) {
        // Each round starts from the daily page, which is none of the expected pages. Otherwise
        // the page left open by the previous round could make the check pass although the tap did
        // nothing.
        shop->OnShowShop(TAB_IAP::DAILY);
        // The third wallet belongs to the suggestion of gem packs, which has to be opened above
        // the shop first. A tap on its bar must bring the player back to the shop.
        if (std::string_view(wallet).starts_with("gems-short")) ShopAI::Offer(10);
        play.Advance(1s);
        const Node& walletNode = *play.Find(wallet);
        // Node coordinates start at the centre, so half the width minus 8 is a point just inside
        // the right edge. For a wallet 200 wide this is x = 92. Tapping there shows that the whole
        // width reacts and not just the middle.
        play.Tap(walletNode.ToCanvas() * Vec2{walletNode.size.x / 2 - 8, 0});  // the right end of the wallet
        play.Advance(1s);
        EXPECT_EQ(TopPopupName(), "shop") << wallet;
        EXPECT_TRUE(play.IsShown(page)) << wallet;
    }
}

TEST(Shop, ThePlayerCanLeaveTheListOfAllPacks) {
    ShopPlaythrough play;
    ShopController* shop = ShopController::Open(TAB_IAP::GEM);
    play.Advance(1s);
    // The list of all packs is opened twice, because each of the two ways out, the tab and the
    // close button, leaves it.
    shop->MoreIAP();
    play.Advance(1s);
    play.Tap("tab-gems");
    play.Advance(1s);
    EXPECT_TRUE(play.IsShown("more-offers")) << "the tab should lead back from the list of all packs";
    shop->MoreIAP();
    play.Advance(1s);
    play.Tap("shop/button-close");  // stays above the list and can be tapped
    play.Advance(1s);
    EXPECT_NE(TopPopupName(), "shop");
}

TEST(Shop, SaysThatPurchasesEndTheAdsBetweenLevelsWhileThereAreAny) {
    ShopPlaythrough play;
    // The fake ad calls onStart immediately, so the game believes that an ad has begun. Without
    // this the later checks would have no ad that the player has seen.
    AppHooks.ShowInterstitial = [](const std::string&, const std::function<void()>& onStart) { onStart(); };
    ShopController::Open(TAB_IAP::GEM);
    play.Advance(1s);
    EXPECT_FALSE(play.IsShown("no-ads")) << "a newcomer has not seen such ads";
    GameSetting.MaxAdsEndgameTemp = GameSetting.Ads_Num + 1;  // an ad is due
    ShowAdsGameLost();
    // The daily tab comes first and last with different results. Only Ads_On differs between these
    // rows, so the note depends on the setting as well as on the tab.
    for (auto [tab, adsOn, isShown] : {std::tuple{"tab-daily", 0, false},
                                       {"tab-gems", 1, true},
                                       {"tab-boosters", 1, false},  // these cost gems
                                       {"tab-daily", 1, true}}) {
        GameSetting.Ads_On = adsOn;
        play.Tap(tab);
        play.Advance(0.5s);
        EXPECT_EQ(play.IsShown("no-ads"), isShown) << tab;
    }
    play.Buy(*play.Find("daily-pack"));
    EXPECT_EQ(TopPopupName(), "shop");
    EXPECT_FALSE(play.IsShown("no-ads"));
}

// If all guests are gone before the goal is reached, "buy-three" offers three boosters that bring more guests. The
// player lacks the gems, buys some and continues.
TEST(Shop, BoostersCanBeBoughtAfterGettingTheMissingGems) {
    ShopPlaythrough play({.restaurant = 1, .level = 4});
    ASSERT_TRUE(play.AdvanceUntil([] { return GameSetting.isStartGame; }, 20s));
    // With an empty wallet the missing amount equals the price of the three boosters. As the 39
    // gem pack is expected below, this price must lie between 12 and 39 gems, or another pack
    // would be offered.
    GameConstan.SetGem(0);
    GameData.boostNeedMoreCus = 0;  // none of the boosters that bring more guests
    MissGoal();
    ASSERT_TRUE(play.WaitFor("buy-three"));
    play.Advance(2s);
    play.Tap("buy-three");
    ASSERT_TRUE(play.WaitFor("gems-short"));
    EXPECT_FALSE(play.IsShown("more-below")) << "there should be no link to all offers during a level";
    EXPECT_EQ(play.Find<Text>("gems-short/offer-1/gems")->PlainText(), "39")
        << "the smallest pack with enough gems should be offered";
    play.Buy(*play.Find("gems-short/offer-1"));
    play.Advance(1s);
    ASSERT_EQ(TopPopupName(), "more-customers") << "the offer should close by itself after the purchase";
    // Buying gems doesn't buy the boosters by itself: the player is back at the same popup and has
    // to tap again, this time with enough gems.
    play.Tap("buy-three");
    play.Advance(1s);
    EXPECT_EQ(GameData.boostNeedMoreCus, 2) << "one of the three boosters should have been used";
    EXPECT_FALSE(GameSetting.isOnPause);
}

// The player buys a pack that contains the missing booster, so they needn't pay gems for it.
TEST(Shop, BoostersFromAPackCountInTheRunningLevel) {
    ShopPlaythrough play({.restaurant = 1, .level = 4});
    ASSERT_TRUE(play.AdvanceUntil([] { return GameSetting.isStartGame; }, 20s));
    GameData.boostNeedMoreCus = 0;
    // The popup is opened while the player owns none of these boosters, so it first offers to sell
    // them. The shop is then opened above it, and the popup has to notice the new stock when the
    // shop closes.
    MissGoal();
    ASSERT_TRUE(play.WaitFor("buy-three"));
    play.Advance(2s);
    ShopController::Open(TAB_IAP::GEM);
    play.Advance(1s);
    play.Tap("combo-pack/buy");
    play.Advance(1s);
    EXPECT_GT(play.Find("goods/gems-tile")->position.x, play.Find("goods/coins-tile")->position.x)
        << "the tiles should stand side by side";
    // The first purchase is declined, as it only serves to look at the tiles in the confirmation.
    // The real purchase follows.
    play.Tap("test-shop/button-no");
    play.Advance(1s);
    play.Buy(*play.Find("combo-pack"));
    play.Tap("shop/button-close");
    play.Advance(1s);
    EXPECT_TRUE(play.IsShown("button-use"))
        << "the player should own this booster now, as the pack contained it";
    EXPECT_FALSE(play.IsShown("buy-three"));
}

TEST(Shop, SellsOnlyWithAConnection) {
    ShopPlaythrough play;
    // Both steps are needed: the known prices are forgotten, and being offline keeps the game from
    // fetching them again. Buttons then show the translated word for buying instead of an amount.
    GameSetting.localPriceDictionary.clear();
    Http().offline = true;
    play.Advance(2s);
    ShopController::Open(TAB_IAP::GEM);
    play.Advance(1s);
    EXPECT_EQ(play.Find<Text>("pack-1/price")->PlainText(), Translate("Buy"));
    play.Tap("pack-1/buy");
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "no-internet");
    play.Tap("no-internet/button-close");
    play.Advance(1s);
    // The test doesn't call InitializePurchasing after this. The price has to appear in the open
    // shop within two seconds, because the game itself notices the connection.
    Http().offline = false;
    play.Advance(2s);
    EXPECT_EQ(play.Find<Text>("pack-1/price")->PlainText(), "$0.99");
}

TEST(Shop, SellsAgainAfterACancelledPurchase) {
    ShopPlaythrough play;
    OpenMap(play);
    int gems = GameConstan.GetGem();
    // "": the purchase is cancelled because another scene opens.
    for (const std::string cancelButton : {"test-shop/button-no", "test-shop/button-close", ""}) {
        // A cancelled confirmation can leave the shop open, while opening another scene closes it.
        // The check lets each round start with exactly one shop.
        if (TopPopupName() != "shop") ShopController::Open(TAB_IAP::GEM);
        play.Advance(1s);
        play.Tap("pack-1/buy");
        ASSERT_TRUE(play.WaitFor("test-shop")) << cancelButton;
        if (cancelButton.empty()) TheStage().Open("Map1");
        else play.Tap(cancelButton);
        play.Advance(2s);
        EXPECT_NE(TopPopupName(), "test-shop");
    }
    ShopController::Open(TAB_IAP::GEM);
    play.Advance(1s);
    play.Buy(*play.Find("pack-1"));
    // A single pack of 11 gems is the whole gain, so the three cancelled purchases must have added
    // nothing, not even belatedly.
    EXPECT_EQ(GameConstan.GetGem(), gems + 11);
}

TEST(Shop, NeverShowsAWrongPrice) {
    struct Case {
        const char* priceList;                // the server's response
        std::string firstPrice, secondPrice;  // texts on the buttons of gems_10 and gems_35
        bool isSecondEnabled;
    };
    const std::string buy = Translate("Buy");
    // Whole amounts have at least two digits: 5 is shown as "05".
    for (auto [priceList, firstPrice, secondPrice, isSecondEnabled] : {
             Case{"", buy, buy, true},  // buttons stay enabled until prices are known
             Case{R"({"currency":"USD","prices":{"gems_10":0.99,)", buy, buy, true},
             Case{R"({"currency":"VND","prices":{"gems_10":1149000}})", "₫1,149,000", buy, false},
             Case{R"({"currency":"UAH","prices":{"gems_10":5,"gems_35":-1}})", "UAH05", buy, false},
         }) {
        ShopPlaythrough play;
        GameSetting.localPriceDictionary.clear();
        // The capture builds a std::string, so the fake server owns its text and can answer more
        // than one request.
        Http().fakeServer = [body = std::string(priceList)](auto&...) { return HttpResponse{200, "", body}; };
        IAPControler::Instance()->InitializePurchasing();
        play.Advance(0.5s);
        // The fake is removed before the shop opens, so only the first answer is bad. The last
        // check of the round can succeed only if the game recovers from it.
        Http().fakeServer = {};
        ShopController::Open(TAB_IAP::GEM);
        play.Advance(1s);
        EXPECT_EQ(play.Find<Text>("pack-1/price")->PlainText(), firstPrice);
        EXPECT_EQ(play.Find<Text>("pack-2/price")->PlainText(), secondPrice);
        EXPECT_EQ(play.Find<Button>("pack-2/buy")->interactable, isSecondEnabled) << priceList;
        EXPECT_TRUE(play.AdvanceUntil(&ArePricesKnown, 25s)) << "the game should request the prices again";
    }
    // The three texts are joined to compare them at once. They cover cents, a currency without
    // decimals, where 5 becomes 05, and a separator for thousands together with a second decimal
    // that is filled up with 0.
    EXPECT_EQ(PriceText(0.99, "USD") + PriceText(5, "JPY") + PriceText(1234.5, "EUR"), "$0.99¥05€1,234.50");
}

// When a sale ends, some packs go on sale again at once, and others return to their full price for good.
TEST(Shop, SomeSalesRestartWhenTheyEnd) {
    ShopPlaythrough play;
    // In this test, sales of the second starter kit last ten hours and restart.
    GameSetting.P[2].SaleOffer = 1;
    GameSetting.P[2].TimeSale = 10;
    struct Case {
        PACK_IAP pack;
        int hours;
        bool restarts;
        const char *reducedProduct, *fullProduct;  // what the store sells during the sale and otherwise
        const char* endKey;                        // stores when the sale ends
    };
    for (auto [pack, hours, restarts, reducedProduct, fullProduct, endKey] :
         {Case{PACK_IAP::BUNDLE1, 75, true, "limited", "bundle_1", "COUNT_DOWN_TIMER_LIMIDTED_OFFER"},
          Case{PACK_IAP::STARTERPACK, 75, false, "starter_sale", "starter", "COUNT_DOWN_TIMER_STARTERPACK"},
          Case{PACK_IAP::SPECIAL_OFFER, 75, false, "special_sale", "special",
               "COUNT_DOWN_TIMER_SPECIAL_OFFER"},
          Case{PACK_IAP::STARTERKIT1, 72, false, "kit_1_sale", "kit_1", "CountDownSPKit1"},
          Case{PACK_IAP::STARTERKIT2, 10, true, "kit_2_sale", "kit_2", "CountDownSPKit2"}}) {
        SCOPED_TRACE(fullProduct);
        // Asking for the product also starts a sale that is due, because the lambda calls
        // StartIfDueAndGetSecondsLeft. The init capture copies the pack, as some compilers refuse
        // to capture a structured binding directly.
        auto currentProduct = [pack = pack] {
            return ProductOf(pack, TimedSale::StartIfDueAndGetSecondsLeft(pack) > 0).id;
        };
        // The prices are taken away for one check and put back right after it. Had the sale
        // started in between, the full duration would be off in the checks that follow.
        auto prices = std::exchange(GameSetting.localPriceDictionary, {});
        EXPECT_EQ(TimedSale::StartIfDueAndGetSecondsLeft(pack), 0)
            << "no sale should begin while prices are unknown";
        GameSetting.localPriceDictionary = prices;
        EXPECT_EQ(TimedSale::StartIfDueAndGetSecondsLeft(pack), hours * 3600);
        // The clock stops one second before the end. A sale of 75 hours lasts 270000 seconds, so
        // after 269999 exactly one must be left; the next step then hits the end itself.
        play.now = play.now + (hours * 3600 - 1);
        EXPECT_EQ(TimedSale::StartIfDueAndGetSecondsLeft(pack), 1);
        EXPECT_EQ(currentProduct(), reducedProduct);
        play.now = play.now + 1;
        // For a pack that restarts, this call already begins the next sale at the very second the
        // old one ends. The clock doesn't move before the following check, so the full duration is
        // still left there.
        EXPECT_EQ(currentProduct(), restarts ? reducedProduct : fullProduct);
        EXPECT_EQ(TimedSale::StartIfDueAndGetSecondsLeft(pack), restarts ? hours * 3600 : 0);
        // As if the clock had been a year ahead when the sale began. Such a sale always starts again.
        Storage().SetString(endKey, (play.now + 86400 * 365).ToString());
        EXPECT_EQ(TimedSale::StartIfDueAndGetSecondsLeft(pack), hours * 3600);
        // The key is written directly, as a purchase would leave it. A sale is running at this
        // point for every pack, so the full product shows that buying ends even a fresh sale.
        Storage().SetString(PackInfoOf(pack).boughtKey, "OK");
        EXPECT_EQ(currentProduct(), fullProduct) << "the sale should end with the purchase";
    }
    EXPECT_FALSE(IAPStarterKit::IsAnyForSale()) << "each starter kit should be sold only once";
    // The full price in percent of the reduced one, rounded up to a multiple of 5 (but 100.5 gives 100). 0 if no
    // reduction is known.
    for (auto [fullPrice, reducedPrice, percent] : {std::tuple{10.0f, 4.0f, 250},
                                                    {10.0f, 3.0f, 335},
                                                    {2.0f, 1.99f, 100},
                                                    {2.03f, 2.0f, 105},
                                                    {2.0f, 2.0f, 0},
                                                    {2.0f, 0.0f, 0}}) {
        // The rows fit dropping the fraction before rounding up to a multiple of 5: 10 / 3 gives
        // 333 and then 335, 2.03 / 2 gives 101 and then 105, but 2 / 1.99 gives 100 and stays
        // there. A reduced price of 0 must give 0 and not a division by zero.
        GameSetting._priceDictionary["starter"] = fullPrice;
        GameSetting._priceDictionary["starter_sale"] = reducedPrice;
        EXPECT_EQ(FullPricePercent(PACK_IAP::STARTERPACK), percent)
            << fullPrice << " reduced to " << reducedPrice;
    }
}

TEST(Shop, SuggestsTheSmallestPackThatIsEnough) {
    ShopPlaythrough play;
    struct Case {
        int missingGems;
        const char* first;   // gems in the smallest pack that is enough, or else in the largest
        const char* second;  // gems in a larger pack, which is offered beside it; "" if there is none
    };
    // The rows sit on both sides of the limits: 11 missing gems are covered by the pack of 11,
    // while 12 need the pack of 39. The second offer isn't simply the next larger pack, as 140 and
    // not 39 stands beside 11. A negative number counts as nothing missing.
    for (auto [missingGems, first, second] : {Case{-3, "11", "140"},
                                              {11, "11", "140"},
                                              {12, "39", "140"},
                                              {40, "140", "345"},
                                              {345, "345", "1200"},
                                              {1200, "1200", "3250"},
                                              {1201, "3250", ""},
                                              {9999, "3250", ""}}) {
        // The suggestion is requested eight times without closing it in between. The empty popup
        // name at the end of the test also shows that no earlier suggestion is left underneath.
        ShopAI::Offer(missingGems);
        play.Advance(0.1s);
        EXPECT_EQ(play.Find<Text>("gems-short/offer-1/gems")->PlainText(), first) << missingGems;
        EXPECT_EQ(play.IsShown("offer-2"), *second != 0) << missingGems;
        if (*second) {
            EXPECT_EQ(play.Find<Text>("offer-2/gems")->PlainText(), second) << missingGems;
        }
    }
    play.Advance(1s);
    play.Tap("more-below");
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "shop");
    play.Tap("shop/button-close");
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "") << "the shop should replace the suggestion";
}

TEST(Shop, ShowsOneOfferPerVisitToTheMap) {
    ShopPlaythrough play;
    OpenMap(play);
    // The limited offer, the helper pack (after lost levels) and a full piggy bank are all due.
    Storage().SetInt("OpenOffer", 2);
    Storage().SetInt("GameLost", 3);
    Storage().SetInt("gemCollect", 300);
    Storage().SetString("COUNT_DOWN_TIMER_PIGGYBANK", (play.now + 86400).ToString());
    std::vector<std::string> shown;
    // Three offers are due, and the fourth visit shows that none of them returns: only the level
    // screen appears then.
    for (int visit = 0; visit < 4; ++visit) {
        GameSetting.FromTitleOrResort() = false;
        GameSetting.LastPlayedLevel() = CurrentLevel - 1;
        TheStage().Open("Map1");
        play.Advance(4s);
        // The limit of three screens ends the loop even if popups kept coming. The unexpected
        // names would then show up in the comparison instead of the test hanging.
        for (int screens = 0; screens < 3 && !TopPopupName().empty(); ++screens) {
            shown.push_back(TopPopupName());
            TopPopup()->HidePopup();
            play.Advance(3s);
        }
    }
    EXPECT_EQ(shown, (std::vector<std::string>{"limited-offer", "level-start", "helper-pack", "level-start",
                                               "piggy-bank", "level-start", "level-start"}));
}

TEST(Shop, APiggyBankIsForSaleOnlyWithEnoughGems) {
    ShopPlaythrough play;
    OpenMap(play);
    Storage().SetString("COUNT_DOWN_TIMER_PIGGYBANK", (play.now + 86400).ToString());
    // The bank is tried with one gem less than GemPiggyMin and then with exactly that number, so
    // the minimum itself must be enough.
    for (int missingGems : {1, 0}) {
        Storage().SetInt("gemCollect", GameSetting.GemPiggyMin - missingGems);
        UIPopup& popup = *OpenPopup("piggy-bank");
        EXPECT_EQ(popup.node().Find("buy")->Get<Button>()->interactable, missingGems == 0) << missingGems;
        popup.HidePopup();
        play.Advance(1s);
    }
}

TEST(Shop, LatePurchasesAreGrantedBeforeTheyAreShown) {
    ShopPlaythrough play;
    int gems = GameConstan.GetGem();
    // The store reports a purchase from an earlier session, for which the player has already paid.
    TheProductStore()->onPurchase({.transactionId = "late", .productId = "gems_125"});
    EXPECT_EQ(GameConstan.GetGem(), gems + 140);
    // The repeated report has the same transaction id, and this id is what makes it a duplicate.
    // The later purchase of the same product has another id and does count.
    TheProductStore()->onPurchase({.transactionId = "late", .productId = "gems_125"});
    EXPECT_EQ(GameConstan.GetGem(), gems + 140)
        << "a purchase should count once, although the store repeats it until it is finished";
    OpenMap(play);
    play.Advance(2s);
    for (int purchase : {1, 2}) {
        ASSERT_TRUE(play.WaitFor("purchase-reward/button-collect")) << purchase;
        play.Advance(2s);
        play.Tap("purchase-reward/button-collect");
        play.Advance(5s);
        // After the first round the amount is still 140 above the start, since collecting only
        // shows gems that were granted before. After the second purchase it is 280 above.
        EXPECT_EQ(GameConstan.GetGem(), gems + 140 * purchase);
        if (purchase == 2) break;
        if (TopPopup()) TopPopup()->HidePopup();  // the screen of the next level
        TheProductStore()->onPurchase({.transactionId = "later", .productId = "gems_125"});  // while the map is open
    }
}

// A purchase can take so long that the player has closed the offer and opened it again.
TEST(Shop, AnOpenOfferDoesNotSellWhatHasJustArrived) {
    ShopPlaythrough play;
    OpenMap(play);
    struct {
        const char *screen, *offer;
        PACK_IAP pack;
    } cases[]{{"starter-pack", "starter-pack/offer", PACK_IAP::STARTERPACK},
              {"starter-kits", "starter-kits/kit-1", PACK_IAP::STARTERKIT1},
              {"piggy-bank", "piggy-bank/buy", PACK_IAP::PIGGY_BANK}};
    for (auto [screen, offer, pack] : cases) {
        OpenPopup(screen);
        play.Advance(1s);
        EXPECT_TRUE(play.IsShown(offer));
        // The screen name serves as the transaction id, so each round has its own. With a shared
        // id the second and third purchases would be ignored as repeats.
        TheProductStore()->onPurchase({.transactionId = screen, .productId = ProductOf(pack).id});
        play.Advance(1s);
        EXPECT_FALSE(play.IsShown(offer)) << offer;
        // The offer may have closed by itself after the purchase, so it is hidden only if it is
        // still on top. Otherwise this could hide the reward that the next line waits for.
        if (TopPopupName() == screen) TopPopup()->HidePopup();
        ASSERT_TRUE(play.WaitFor("purchase-reward")) << screen;
        TopPopup()->HidePopup();
        play.Advance(1s);
    }
}

TEST(Shop, SellsOnlyBoostersThatThePlayerKnows) {
    ShopPlaythrough play;
    GameSetting.IDWorldMap = 1;
    // The player has just won the level that unlocks booster 5, which restores patience.
    Storage().SetInt("Levels1", GameSetting.UnlockBoostPatience + 1);
    Storage().SetString("UnlockNofire", "OK");  // booster 1, the Fire Guard, has been introduced
    ShopController::Open(TAB_IAP::BOOST);
    play.Advance(1s);
    EXPECT_TRUE(play.IsShown("booster-1/open"));
    EXPECT_TRUE(play.IsShown("booster-2/locked"))
        << "a booster should be locked until it has been introduced";
    EXPECT_TRUE(play.IsShown("booster-5/open"))
        << "a booster should be for sale after the level that unlocks it";
    EXPECT_TRUE(play.IsShown("booster-6/locked"))
        << "a booster should be locked until the player has won the level that unlocks it";
}

TEST(Shop, ATapOnABoosterExplainsIt) {
    ShopPlaythrough play;
    ShopController::Open(TAB_IAP::BOOST);
    play.Advance(1s);
    play.Tap("booster-1/picture");
    play.Advance(4s);
    play.Tap("booster-5/picture");
    // By now eight seconds have passed since the first tap but only four since the second. The
    // timer of the first tooltip must not close the second one.
    play.Advance(4s);
    EXPECT_TRUE(play.IsShown("page-boosters/info")) << "each tooltip should stay for seven seconds";
    play.Tap("info-bubble");
    // The tooltip would have stayed about three more seconds, so if it is gone after 0.3 seconds,
    // the tap has closed it.
    play.Advance(0.3s);
    EXPECT_FALSE(play.IsShown("page-boosters/info")) << "a tap on the tooltip should close it";
}

TEST(Shop, SellsBoostersForGemsAfterAConfirmation) {
    ShopPlaythrough play;
    Storage().SetString("UnlockNofire", "OK");  // booster 1, the Fire Guard, has been introduced
    const int price = 3 * GameSetting.PriceNoFire;
    // One gem more than the price allows a single purchase and leaves 1 gem, which makes the last
    // row run short. The rows build on each other: 3 boosters stay 3 after a refusal, become 6
    // after the purchase and remain 6.
    GameConstan.SetGem(price + 1);
    ShopController::Open(TAB_IAP::BOOST);
    play.Advance(1s);
    std::vector<std::string> events;
    auto previousHook = std::exchange(AppHooks.LogAppEvent, {});
    AppHooks.LogAppEvent = [&](const std::string& event, int) { events.push_back(event); };
    struct Case {
        const char* answer;
        int boosters, gems;  // that the player has afterwards
        const char* popupAfterwards;
    };
    for (auto [answer, boosters, gems, popupAfterwards] : {Case{"message-no", 3, price + 1, "shop"},
                                                           {"message-yes", 6, 1, "shop"},
                                                           {"message-yes", 6, 1, "gems-short"}}) {
        play.Tap("booster-1/buy");
        play.Advance(1s);
        EXPECT_EQ(play.Find<Text>("message-text")->PlainText(),
                  Translate("WarnBuy", {"3", Translate("Boost2")}));
        for (const char* shownPrice : {"booster-1/price", "words-yes"})
            EXPECT_EQ(play.Find<Text>(shownPrice)->PlainText(), std::to_string(price));
        play.Tap(answer);
        play.Advance(1s);
        EXPECT_EQ(GameData.BoosterCount(1), boosters);
        EXPECT_EQ(GameConstan.GetGem(), gems);
        EXPECT_EQ(play.Find<Text>("booster-1/stock")->PlainText(),
                  Translate("YouhaveBoost", {std::to_string(boosters)}));
        EXPECT_EQ(TopPopupName(), popupAfterwards);
    }
    EXPECT_EQ(events, (std::vector<std::string>{"Buy_Boost_ShowShop"}))
        << "the event should be logged only when the player lacks gems";
    AppHooks.LogAppEvent = previousHook;
}

TEST(Shop, SurvivesHugeNumbers) {
    ShopPlaythrough play;
    Storage().SetString("UnlockNofire", "OK");
    // Quantity, stock and gems are all at the largest int, so multiplying the price and adding to
    // the stock would both overflow without limits. A negative stock would reveal that the sum has
    // wrapped around.
    GameSetting.QuantityBoot = std::numeric_limits<int>::max();
    for (int booster = 1; booster <= BoosterKindCount; ++booster)
        GameData.BoosterCount(booster) = std::numeric_limits<int>::max();
    GameConstan.SetGem(std::numeric_limits<int>::max());
    ShopController::Open(TAB_IAP::BOOST);
    play.Advance(1s);
    play.Tap("booster-1/buy");
    play.Advance(1s);
    play.Tap("message-yes");
    play.Advance(1s);
    // The price would be even higher than the player's gems, but is capped at the largest int.
    EXPECT_EQ(GameConstan.GetGem(), 0);
    EXPECT_GT(GameData.BoosterCount(1), 0);
}

TEST(Shop, TheMapOpensAfterTheStarterPack) {
    for (bool buys : {false, true}) {
        // Each round builds its own playthrough, and the round without a purchase comes first. The
        // key checked at the end must exist only in the round where the pack was bought.
        ShopPlaythrough play({.restaurant = 1, .level = 4});
        ASSERT_TRUE(play.AdvanceUntil([] { return GameSetting.isStartGame; }, 20s));
        // The starter pack is due after the next win.
        GameSetting.SP_Res = GameSetting.SP_On = GameSetting.SP_Num = 1;
        GameSetting.Rate_Num = 0;               // the game never asks for a rating
        GameManage::Instance()->TestButton(1);  // wins
        ASSERT_TRUE(play.WaitFor("button-continue"));
        play.Advance(2s);
        play.Tap("button-continue");
        ASSERT_TRUE(play.WaitFor("starter-pack"));
        if (buys) play.Buy(*play.Find("starter-pack/offer"));
        else play.Tap("starter-pack/button-close");
        EXPECT_TRUE(play.AdvanceUntil([] { return TheStage().SceneName() == "Map1"; }, 20s)) << buys;
        EXPECT_EQ(Storage().HasKey("BuyStaterPack"), buys);
    }
}
