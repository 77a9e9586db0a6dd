// The upgrade screen, and the offer to pay gems in place of missing coins.
#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <random>
#include <string>
#include <utility>
#include <vector>

#include "app/LevelSetup.h"
#include "app/PendingRewards.h"
#include "level/GameManage.h"
#include "platform/base/Files.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/ProgressBar.h"
#include "platform/widgets/Text.h"
#include "popups/ConvertCoinToGem.h"
#include "popups/UIPopup.h"
#include "state/ConnectDB.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Items.h"
#include "support/Equip.h"
#include "support/FollowTutorial.h"
#include "support/RestaurantNumbers.h"
#include "support/TempFolder.h"
#include "tutorials/TutorialHC.h"
#include "upgrades/ItemUpgrade.h"

namespace {
// Plays the upgrade screen and the popups around it through simulated taps and simulated time,
// then compares wallet, stored levels and shown texts. The tests first write progress into the
// storage and the global settings, next open a popup or a scene, and only then tap, because what
// appears depends on what is already stored. They share one fixture, which holds the playthrough
// and fixes the gem rate. The longer tests check money as a balance: what is left plus what the
// upgrades cost must match the starting amount.
constexpr int BreakfastLevel = 11, FirstStar = 1;  // the breakfast house's first level, and the star to win
constexpr int FullyUpgraded = 3;                   // upgrade level

class Upgrades : public testing::Test {
  protected:
    // One fixed rate for the fixture, so that the limits in the random test can be calculated from
    // it.
    static constexpr int CoinsPerGem = 20;

    // Runs again before each test, so a rate changed by one test does not reach the next.
    Upgrades() { GameConstan.GemConvert = CoinsPerGem; }

    // Returns whether the popup was on top and fully opened within 20 seconds. The name is
    // compared first, so TopPopup() is only dereferenced when the expected popup is there. The
    // extra 0.8 seconds pass even after a failure, so callers must check the result.
    bool WaitForPopup(const std::string& popup) {
        bool isOpen = play.AdvanceUntil([&] { return TopPopupName() == popup && TopPopup()->HasOpened(); }, 20s);
        play.Advance(0.8s);
        return isOpen;
    }
    // Opens the upgrade screen in an empty scene.
    void Open(int restaurant, int coins, int gems) {
        // Restaurant, progress and wallet must be in place before the popup opens, since the
        // screen starts from them.
        GameSetting.IDRestaurant = restaurant;
        for (const char* world : {"1", "2", "3"}) Storage().SetInt(std::string("Levels") + world, 90);
        GameConstan.SetCoin(coins);
        GameConstan.SetGem(gems);
        OpenPopup("upgrade");
    }
    // Puts the player at level 18 with the next gate at 21, so level 11, which the tests load, is
    // already behind them.
    static void ReachBreakfastHouse() {
        constexpr int CurrentLevel = 18, NextGate = 21;
        Storage().SetInt("Levels1", CurrentLevel);
        Storage().SetInt("LevelKeyLock1", NextGate);
    }
    // The coins and gems spent on upgrades of the breakfast house, minus the coins it gave as gifts.
    static std::pair<int, int> NetCost() {
        constexpr int CoinsColumn = 3, GemsColumn = 6;
        int coins = 0, gems = 0;
        for (const ItemUpgrade& upgrade : UpgradesOf())
            for (int level = 2; level <= upgrade.level; ++level) {
                // The row is used without a null check, so the table needs one for each level an
                // item has reached.
                const ConfigRow* row =
                    ConnectDB.FindUpgrade(upgrade.item->number, level, GameSetting.IDRestaurant);
                coins += row->Int(CoinsColumn);
                gems += row->Int(GemsColumn);
            }
        // A stored key marks a gift as given. With only the first key present, 300 coins are
        // subtracted, because they came into the wallet without being part of the starting amount.
        for (auto [gift, giftCoins] : {std::pair{"_1", 300}, {"_2", 600}, {"_3", 1000}})
            if (Storage().HasKey(std::string("BREAKFAST_REWARD_UPGRADE") + gift)) coins -= giftCoins;
        return {coins, gems};
    }
    Playthrough play{{}};
};
}  // namespace

// Follows a new player from the map through the guided first purchase and back into the level, to
// prove that the upgrade takes effect there.
TEST_F(Upgrades, TheMapTeachesTheFirstUpgrade) {
    Storage().SetInt("Levels1", 5);
    Storage().SetInt("Tutorial15", 1);
    Storage().SetInt("TutorialMap", 1);  // earlier tutorials are done
    play.MarkDailyGiftTaken();
    // Levels 1 to 4 count as won and their keys as collected, which matches the current level 5.
    for (const char* level : {"1", "2", "3", "4"}) {
        Storage().SetInt(std::string("RankLevel_1_") + level, 1);
        Storage().SetString(std::string("GetKeyDone_1_") + level, "ok");
    }
    Storage().SetInt("CurentKey1", 4);
    // The map should behave as if the player had just come back from level 4.
    GameSetting.Num_Levels = GameSetting.LastPlayedLevel() = 4;
    TheStage().Open("Map1");
    ASSERT_TRUE(WaitForPopup("level-start"));
    // Compares the order of the panels as well as their numbers, so a skipped or repeated step
    // fails here.
    EXPECT_EQ(FollowTutorial(play), (std::vector<int>{5, 6, 17, 7}));  // panel numbers in content/tutorials/map.json
    EXPECT_EQ(UpgradeLevel("Pan_Donut_Up"), 2);
    EXPECT_TRUE(Storage().HasKey("TutorialUpgrade"));
    play.Advance(3s);
    play.Tap("upgrade/button-close");
    ASSERT_TRUE(WaitForPopup("level-start"));
    // The level popup opens a second time after the purchase, and the tutorial must not start over
    // with it.
    EXPECT_FALSE(TutorialHC::Instance());
    play.Tap("button-play");
    ASSERT_TRUE(play.AdvanceUntil([] { return GameManage::Instance() && GameSetting.isStartGame; }, 30s));
    EXPECT_TRUE(play.IsShown("fryer-4")) << "the upgrade should have added two fryers";
}

// Goes from a lost level to the upgrade screen and back to the same loss, then replays. The detour
// must neither cost a heart nor lose the way back to the lose popup.
TEST_F(Upgrades, ALostLevelCanBeReplayedWithAnUpgrade) {
    constexpr int EggPan = 2, EggPanPrice = 310;
    ReachBreakfastHouse();
    Equip(BreakfastHouse, BreakfastLevel, FirstStar);
    // Comes after Equip, so the egg pan starts at level 1 whatever that call stores.
    Storage().SetInt("Pan_Egg_Up", 1);
    ASSERT_TRUE(LoadLevel(BreakfastHouse, BreakfastLevel, FirstStar));
    TheStage().Open("Breakfast");
    ASSERT_TRUE(play.AdvanceUntil([] { return GameSetting.isStartGame; }, 30s));
    GameManage::Instance()->TestButton(2);  // loses
    ASSERT_TRUE(WaitForPopup("lose"));
    play.Advance(3s);
    // Read after the loss has been dealt with, so the later comparison covers only the visit to
    // the upgrade screen.
    int hearts = GameConstan.GetHeart();
    // Exactly the price, so a balance of 0 afterwards shows that the purchase went through and
    // took neither more nor less.
    GameConstan.SetCoin(EggPanPrice);
    play.Tap("lose/button-upgrade");
    ASSERT_TRUE(WaitForPopup("upgrade"));
    // Must be read before the purchase, as it is the value the replayed level has to beat.
    float oldCookTime = CookSeconds(EggPan);
    play.Tap("upgrade/item-2");
    play.Advance(0.3s);
    play.Tap("upgrade/button-upgrade");
    play.Advance(0.5s);
    EXPECT_EQ(GameConstan.GetCoin(), 0);
    play.Tap("upgrade/button-close");  // while the upgrade is still being celebrated
    ASSERT_TRUE(WaitForPopup("lose"));
    EXPECT_EQ(GameConstan.GetHeart(), hearts);
    play.Tap("button-replay");
    ASSERT_TRUE(play.AdvanceUntil([] { return GameManage::Instance() && GameSetting.isStartGame; }, 30s));
    EXPECT_LT(CookSeconds(EggPan), oldCookTime);
}

// Loses the same level once per row, with a different goal, rule and set of upgradable items, and
// checks which hint the lose popup gives. The upgrade screen must then open at the item the hint
// showed.
TEST_F(Upgrades, TheLoseScreenSuggestsAnUpgrade) {
    constexpr auto OnlyFood = [](const Item& item) { return item.kind == ItemKind::Food; };
    constexpr auto AllButPans = [](const Item& item) { return item.kind != ItemKind::Pan; };
    constexpr auto Everything = [](const Item&) { return true; };
    constexpr auto Nothing = [](const Item&) { return false; };
    constexpr auto PancakePanAndJuice = [](const Item& item) { return item.number == 3 || item.number == 11; };
    struct {
        int goal, rule;
        // A plain function pointer is enough because the lambdas above capture nothing. A lambda
        // with a capture would not convert to it.
        bool (*canBeUpgraded)(const Item&);
        const char* hint;
    } losses[]{
        {CoinGoal, NoRule, Everything, "Upgrade it to cook faster!"},
        {CoinGoal, NoRule, OnlyFood, "Better food earns more!"},
        {CoinGoal, NoRule, PancakePanAndJuice, "Better food earns more!"},  // this early level has no pancakes yet
        {CoinGoal, NoRule, Nothing, ""},
        {LikeGoal, NoRule, AllButPans, "Better machines work faster!"},
        {LikeGoal, NoRule, OnlyFood, "Your kitchen can do more!"},
        {CoinGoal, NoBurnRule, Everything, "Upgrade it to burn less!"},
        {CoinGoal, NoBurnRule, AllButPans, "Juice Machine"},  // only pans could help: the hint just names an item
    };
    ReachBreakfastHouse();
    for (auto& loss : losses) {
        Equip(BreakfastHouse, BreakfastLevel, FirstStar);
        // Each row rewrites all the levels, so nothing is left from the row before. Items without
        // a level key have no level to store and are skipped.
        for (const Item& item : Items)
            if (item.restaurant == BreakfastHouse && !item.levelKey.empty())
                Storage().SetInt(std::string(item.levelKey), loss.canBeUpgraded(item) ? 1 : FullyUpgraded);
        ASSERT_TRUE(LoadLevel(BreakfastHouse, BreakfastLevel, FirstStar));
        TheStage().Open("Breakfast");
        ASSERT_TRUE(play.AdvanceUntil([] { return GameSetting.isStartGame; }, 30s));
        // Set once the level is running, so that the row and not the loaded level decides what was
        // lost.
        GameSetting.Type_Level = loss.goal;
        GameSetting.Condition_Level = loss.rule;
        GameSetting.isItemFire = loss.rule == NoBurnRule;  // food was burnt, which broke the rule
        GameManage::Instance()->TestButton(2);             // loses
        ASSERT_TRUE(WaitForPopup("lose"));
        // A hidden hint counts as an empty text, which is what the row without upgradable items
        // expects.
        EXPECT_EQ(play.IsShown("lose/hint") ? play.Find<Text>("lose/hint")->PlainText() : "", loss.hint);
        // Without a hint there is no picture to compare with the upgrade screen.
        if (!*loss.hint) continue;
        // Copied before the tap, because the comparison happens after another popup has opened.
        const Picture hintPicture = play.Find<Image>("lose/hint-next")->picture;
        play.Advance(1s);
        play.Tap("lose/button-upgrade");
        play.Advance(1s);
        EXPECT_EQ(play.Find<Image>("item-picture")->picture, hintPicture)
            << "the upgrade screen should open at the hint's item: " << loss.hint;
    }
}

// Leaves only the flowers to upgrade, so the screen has no other candidate to move on to after the
// purchase.
TEST_F(Upgrades, TheLastUpgradedItemStaysSelected) {
    constexpr int Flowers = 10;
    for (const Item& item : Items)
        if (item.restaurant == DonutShop && item.number != Flowers)
            Storage().SetInt(std::string(item.levelKey), FullyUpgraded);
    Open(DonutShop, 1000, 0);
    play.Advance(1s);
    play.Tap("upgrade/button-upgrade");
    // Long enough for the celebration to end, since the selection could change when it does.
    play.Advance(4s);
    EXPECT_EQ(UpgradeLevel("Res1_DecoFlower_Up"), FullyUpgraded);
    EXPECT_EQ(play.Find<Text>("upgrade/item-name")->PlainText(), Translate("UP17"));
    TopPopup()->HidePopup();
    play.Advance(1s);
    OpenPopup("upgrade");  // nothing is left to upgrade, so the screen selects the first pan
    play.Advance(1s);
    EXPECT_EQ(play.Find<Text>("upgrade/item-name")->PlainText(), Translate("UpDonut2"));
    // An item without further upgrades can still be selected by a tap.
    play.Tap("upgrade/item-1");
    EXPECT_EQ(play.Find<Text>("upgrade/item-name")->PlainText(), Translate("UpDonut1"));
}

// In earlier versions of the game, a player who closed it right after a purchase didn't receive the gift.
TEST_F(Upgrades, AMissedGiftComesOnTheNextVisit) {
    // All items are at the top level but no gift key is stored, which is the state of a player who
    // has earned the gifts without getting them. Opening the screen must be enough to bring one.
    for (const Item& item : Items)
        if (item.restaurant == BreakfastHouse && !item.levelKey.empty())
            Storage().SetInt(std::string(item.levelKey), FullyUpgraded);
    Open(BreakfastHouse, 0, 0);
    EXPECT_TRUE(WaitForPopup("reward"));
}

// After the last upgrade, there may be no next visit.
TEST_F(Upgrades, AGiftComesAlthoughThePlayerClosesTheScreenAtOnce) {
    constexpr int Eggs = 5;
    // The eggs are one step below the top and the first two gifts are marked as given, so the
    // single purchase below earns the third gift and no other can explain the reward popup.
    for (const Item& item : Items)
        if (item.restaurant == BreakfastHouse && !item.levelKey.empty())
            Storage().SetInt(std::string(item.levelKey), item.number == Eggs ? 2 : FullyUpgraded);
    for (const char* gift : {"1", "2"}) Storage().SetInt(std::string("BREAKFAST_REWARD_UPGRADE_") + gift, 1);
    Open(BreakfastHouse, 1000, 0);
    play.Advance(1s);
    play.Tap("upgrade/button-upgrade");
    // Closes the screen early, while other tests wait about four seconds for a purchase to finish.
    play.Advance(0.8s);
    play.Tap("upgrade/button-close");
    EXPECT_TRUE(WaitForPopup("reward"));
}

// Taps on the same spot without a break after a purchase, as an impatient player would, and
// expects that the next upgrade is not bought by accident.
TEST_F(Upgrades, RepeatedTapsBuyOnlyOneUpgrade) {
    ReachBreakfastHouse();
    Equip(BreakfastHouse, BreakfastLevel, FirstStar);
    GameConstan.SetCoin(5000);
    play.Advance(1s);
    OpenPopup("upgrade");
    ASSERT_TRUE(WaitForPopup("upgrade"));
    play.Advance(1s);
    // Keeps the position, because the button is hidden during an upgrade and the taps have to hit
    // the same place anyway.
    const Vec2 button = play.Find("upgrade/button-upgrade")->CanvasPosition();
    // Read before the first tap, since the label may show the price of the next upgrade
    // afterwards.
    const int price = std::stoi(play.Find<Text>("upgrade/coins")->PlainText());
    play.Tap(button);
    play.Advance(0.3s);
    const int coinsLeft = GameConstan.GetCoin();
    EXPECT_EQ(coinsLeft, 5000 - price);
    // Ten taps take six seconds, and no more than 0.3 seconds pass between a release and the next
    // press. The button may come back during this time, but the run of taps must still not buy
    // anything.
    for (int tap = 0; tap < 10; ++tap) {
        TheInput().Down(button);
        play.Advance(0.3s);
        TheInput().Up(button);
        play.Advance(0.3s);
    }
    EXPECT_EQ(GameConstan.GetCoin(), coinsLeft);
    play.Advance(1s);  // after a pause, a tap counts again
    play.Tap(button);
    play.Advance(0.3s);
    EXPECT_LT(GameConstan.GetCoin(), coinsLeft);
}

// The value promised as the next one before the purchase must be the current one after it.
TEST_F(Upgrades, TheScreenShowsWhatAnUpgradeImproves) {
    Open(BreakfastHouse, 5000, 0);
    play.Advance(1s);
    play.Tap("upgrade/item-5");
    EXPECT_EQ(play.Find<Image>("item-5/card-picture")->picture, play.Find<Image>("item-picture")->picture);
    auto textOf = [this](const char* node) { return play.Find<Text>(node)->PlainText(); };
    const std::string nextValue = textOf("stat-1-next");
    EXPECT_NE(textOf("stat-1-now"), nextValue);
    play.Tap("upgrade/button-upgrade");
    play.Advance(4s);
    // Selects the item again, since the screen may have moved on to another one after the
    // purchase.
    play.Tap("upgrade/item-5");
    EXPECT_EQ(textOf("stat-1-now"), nextValue);
    // From level 1 to level 3 there are two steps, and one is bought, so the bar stands at 1 / 2.
    // This value is exact in a float, so comparing with == works.
    EXPECT_EQ(play.Find<ProgressBar>("stat-1/bar-slim")->Value(), 0.5f) << "one more upgrade should be left";
    EXPECT_TRUE(play.IsShown("item-star-1/star-on") && play.IsShown("item-5/card-star-1/star-on"));
}

// A tap on an item during the celebration must be remembered, and neither be lost nor be replaced
// by the screen's own choice when the button returns.
TEST_F(Upgrades, AnItemTappedDuringAnUpgradeIsSelectedNext) {
    Open(BreakfastHouse, 5000, 0);
    play.Advance(1s);
    play.Tap("upgrade/button-upgrade");
    play.Advance(0.3s);
    play.Tap("upgrade/item-6");
    EXPECT_TRUE(play.AdvanceUntil([&] { return play.IsShown("upgrade/button-upgrade"); }, 5s));
    EXPECT_EQ(play.Find<Text>("upgrade/item-name")->PlainText(), Translate(FindItem(6)->nameTextKey));
    play.Advance(0.4s);  // a player who has waited for the button needs no further pause
    const int coins = GameConstan.GetCoin();
    play.Tap("upgrade/button-upgrade");
    EXPECT_LT(GameConstan.GetCoin(), coins);
}

// Buys everything in the burger terrace, which gives no coins as gifts in between.
TEST_F(Upgrades, EachCostsWhatItsButtonSays) {
    // Must cover the whole restaurant, or a purchase would end in an offer or a refusal and the
    // expected balance would no longer match.
    constexpr int Coins = 50'000, Gems = 500;
    Open(BurgerTerrace, Coins, Gems);
    play.Advance(1s);
    // A currency whose price is hidden costs nothing, so an upgrade for coins only gives 0 for
    // gems.
    auto shownPrice = [&](const std::string& currency) {
        return play.IsShown("price-" + currency) ? std::stoi(play.Find<Text>(currency)->PlainText()) : 0;
    };
    int coins = Coins, gems = Gems;
    // Ends when the button stays away for five seconds. That alone could also mean a stuck screen,
    // so the check after the loop makes sure that nothing is left to buy.
    while (play.AdvanceUntil([&] { return play.IsShown("upgrade/button-upgrade"); }, 5s)) {
        // Both prices are read before the tap, because the screen shows something else afterwards.
        // The expected balance is calculated only from them, never from the game's own wallet.
        coins -= shownPrice("coins");
        gems -= shownPrice("gems");
        play.Advance(0.4s);  // until the button takes taps
        play.Tap("upgrade/button-upgrade");
        // Stops at the first wrong price, as each later balance would be wrong too.
        ASSERT_EQ(GameConstan.GetCoin(), coins) << play.Find<Text>("upgrade/item-name")->PlainText();
        ASSERT_EQ(GameConstan.GetGem(), gems) << play.Find<Text>("upgrade/item-name")->PlainText();
        play.Advance(1s);
    }
    EXPECT_FALSE(RecommendedUpgrade(UpgradesOf())) << "the test should buy every upgrade";
    EXPECT_LT(gems, Gems) << "at least one upgrade should cost gems";
}

// If the screen has opened by itself, a tap on the map may have chosen another restaurant.
TEST_F(Upgrades, AnUpgradeCountsForTheRestaurantOnTheScreen) {
    Open(BreakfastHouse, 5000, 0);
    play.Advance(1s);
    play.Tap("upgrade/item-6");
    const int level = UpgradeLevel(6, BreakfastHouse);
    // Changes the global restaurant while the screen is open. The purchase must go to the
    // restaurant the screen was opened for, where item 6 gains exactly one level.
    GameSetting.IDRestaurant = BurgerTerrace;
    play.Tap("upgrade/button-upgrade");
    EXPECT_EQ(UpgradeLevel(6, BreakfastHouse), level + 1);
}

// Taps random buttons at random moments, then checks that money and upgrades still add up,
// whatever order of purchases, offers and closings came about.
TEST_F(Upgrades, RandomTapsPayForWhatTheyBuy) {
    // The fixed seed repeats the same sequence of random numbers, so a failure can be reproduced.
    std::mt19937 generator(3);
    auto randomBelow = [&](size_t limit) { return static_cast<size_t>(generator()) % limit; };
    constexpr int Coins = 5000, Gems = 70;
    Open(BreakfastHouse, Coins, Gems);
    int bought = 0;
    for (int tap = 0; tap < 400; ++tap) {
        // A random tap may have closed the screen, so it is opened again before the next one.
        if (!TopPopup()) OpenPopup("upgrade");
        if (TopPopup()->node().name == "gems-short") {  // this player buys no gems
            TopPopup()->HidePopup();
            play.Advance(0.5s);
            continue;
        }
        // Only active buttons of the top popup count, because a player cannot reach the ones below
        // it.
        std::vector<Button*> buttons = TopPopup()->node().GetAllActive<Button>();
        // Leaves out the wallet's buttons, which open the shop.
        std::erase_if(buttons, [](Button* button) { return button->node().name.starts_with("wallet"); });
        if (!buttons.empty()) {
            Node& node = buttons[randomBelow(buttons.size())]->node();
            play.Tap(node.ToCanvas() * node.Bounds().Centre());
        }
        // Waits between 0 and 1.18 seconds, so some taps fall into running animations and others
        // come after them.
        play.Advance(0.02s * randomBelow(60));
        bought = Storage().GetInt("BREAKFAST_UPGRADE_PROGRESS");
    }
    TheStage().Close();
    // Guards against a run that passes because it bought hardly anything.
    EXPECT_GT(bought, 8);
    EXPECT_EQ(ProgressOf(UpgradesOf()).bought, bought);
    auto [coins, gems] = NetCost();
    // Gems that are gone but not explained by gem prices. With 70 at the start, 40 left and 25
    // spent on prices, 5 were converted.
    int convertedGems = Gems - GameConstan.GetGem() - gems;  // paid in place of missing coins
    EXPECT_GE(convertedGems, 0);
    // The lower limit shows that no coins vanished. The upper one is not an exact match because a
    // gem may stand for fewer coins than its full rate: 5 converted gems explain up to 100 extra
    // coins, but perhaps only 81.
    EXPECT_GE(GameConstan.GetCoin() + coins, Coins);
    EXPECT_LE(GameConstan.GetCoin() + coins, Coins + convertedGems * CoinsPerGem)
        << "a gem should replace at most " << CoinsPerGem << " coins";
}

// Treats each version of the saved file as a moment at which the game could have been killed.
// Started from any of them, the player must have the full worth of the starting money.
TEST_F(Upgrades, KillingTheGameLosesNeitherMoneyNorUpgrades) {
    constexpr int Coins = 9000, Gems = 30;
    TempFolder folder;
    Storage().Open(folder / "values");
    std::vector<std::filesystem::path> snapshots;
    std::string lastContent;
    Open(BreakfastHouse, Coins, Gems);
    // Writes every change to the disk in the same step, and keeps a copy of each version of the file.
    auto advance = [&](std::chrono::duration<double> time) {
        // Called in each step and returns false, so AdvanceUntil never stops early and lets the
        // whole time pass.
        auto saveIfChanged = [&] {
            Storage().Flush();
            auto content = ReadFile(folder / "values").value_or("");
            // Compares with the previous content and replaces it in one go. The copies are named
            // 0, 1, 2 and so on, as the name is built before the new entry is added.
            if (content != std::exchange(lastContent, content))
                copy(folder / "values", snapshots.emplace_back(folder / std::to_string(snapshots.size())));
            return false;
        };
        play.AdvanceUntil(saveIfChanged, time);
    };
    advance(1s);
    for (int purchase = 0; purchase < 9; ++purchase) {
        play.Tap("upgrade/button-upgrade");
        advance(3.5s);
        // Only some purchases earn a gift, and its popup has to be collected before the upgrade
        // button can be tapped again.
        if (TopPopupName() != "reward") continue;
        advance(4s);
        play.Tap("button-collect");
        advance(3s);
    }
    // Without enough snapshots, and a gift among them, the loop below would prove little.
    EXPECT_GT(snapshots.size(), 10u);
    EXPECT_TRUE(Storage().HasKey("BREAKFAST_REWARD_UPGRADE_1"));
    for (auto& file : snapshots) {
        Storage().Open(file);
        // A snapshot may lie between earning a gift and receiving its coins. NetCost already
        // subtracts such a gift, so it has to be paid out before the sums are compared.
        PendingRewards::GrantAll();
        auto [coins, gems] = NetCost();
        EXPECT_EQ(GameConstan.GetCoin() + coins, Coins) << file;
        EXPECT_EQ(GameConstan.GetGem() + gems, Gems) << file;
        const UpgradeProgress progress = ProgressOf(UpgradesOf());
        // The first gift is due at a third of all upgrades. Multiplying avoids rounding: of 10
        // upgrades, 3 give 9 and are too few, while 4 give 12 and earn it.
        EXPECT_EQ(Storage().HasKey("BREAKFAST_REWARD_UPGRADE_1"), 3 * progress.bought >= progress.total)
            << "the gift should be stored together with the purchase that earns it";
    }
    // Empties the storage, so the last snapshot's values do not stay behind for later tests.
    Storage().DeleteAll();
    Storage().Open("");
}

// Checks how a price of 100 is split into coins and gems. The split depends on the wallet at the
// moment of paying, and the gems are rounded up.
TEST_F(Upgrades, GemsReplaceMissingCoinsIfThePlayerAgrees) {
    struct Case {
        int rate;         // coins per gem; the game uses 20 instead of a rate below 1
        int missing;      // coins, when the offer opens
        int gained;       // coins, while the player decides
        int coins, gems;  // the expected payment
    };
    constexpr int Price = 100;
    // With 21 coins missing at 20 per gem, one gem is too few, so the player pays 79 coins and 2
    // gems. With 50 missing and 30 gained, 20 are still missing, which makes 80 coins and 1 gem.
    // With 90 gained, the wallet holds 140 and no gem is needed.
    for (auto [rate, missing, gained, coins, gems] : {Case{20, 1, 0, 99, 1},
                                                      {20, 20, 0, 80, 1},
                                                      {20, 21, 0, 79, 2},
                                                      {0, 21, 0, 79, 2},
                                                      {-3, 40, 0, 60, 2},
                                                      {20, 50, 30, 80, 1},
                                                      {20, 50, 90, 100, 0}}) {
        SCOPED_TRACE(testing::Message() << missing << " coins missing, " << rate << " coins per gem");
        GameConstan.GemConvert = rate;
        GameConstan.SetCoin(Price - missing);
        GameConstan.SetGem(5);
        std::vector<int> payment;
        ConvertCoinToGem::Offer(Price, [&](int paidCoins, int paidGems) { payment = {paidCoins, paidGems}; });
        play.Advance(1s);
        // Changes the wallet while the offer is open, so an amount calculated at opening would
        // fail the last two cases.
        GameConstan.SetCoin(Price - missing + gained);
        play.Tap("button-pay");
        // A second tap at once must not change the payment.
        play.Tap("button-pay");
        EXPECT_EQ(payment, (std::vector<int>{coins, gems}));
        play.Advance(1s);
        EXPECT_EQ(TopPopupName(), "");
    }
    // The last case left the rate at 20, so 100 missing coins need 5 gems, one more than the
    // player has.
    GameConstan.SetCoin(0);
    GameConstan.SetGem(4);
    ConvertCoinToGem::Offer(Price,
                            [](int, int) { ADD_FAILURE() << "the player should not pay with too few gems"; });
    play.Advance(1s);
    play.Tap("button-pay");
    play.Advance(1s);
    ASSERT_EQ(TopPopupName(), "gems-short");
    play.Tap("gems-short/button-close");
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "coins-short") << "the offer should stay open until the player has enough gems";
}
