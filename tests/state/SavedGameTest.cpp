// What players of version 1.0.1 have on their disks and on the game server: each new version must still read all of it.
// Other tests name the keys of dates, texts and settings.
#include <gtest/gtest.h>

#include <functional>
#include <sstream>
#include <string>

#include "app/PendingRewards.h"
#include "meta/Achievement.h"
#include "meta/GiftCode.h"
#include "meta/Outfit.h"
#include "platform/device/Device.h"
#include "platform/storage/KeyValueStore.h"
#include "resort/MissionComplete.h"
#include "shop/PiggyBank.h"
#include "shop/Products.h"
#include "shop/Purchases.h"
#include "social/MyFacebookUtil.h"
#include "state/Cupcakes.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/Items.h"
#include "state/LevelProgress.h"
#include "state/Missions.h"
#include "support/Playthrough.h"

namespace {
// Each test writes values under their stored keys and then asks the game's own functions for them.
// The keys are spelled out here, so a key that is renamed in the game makes a test fail instead of
// quietly hiding what players have stored under the old name.
struct SavedGame : testing::Test {
    Playthrough play{{}};
};
}  // namespace

// A row passes only if its reader gives another value before the key is stored and exactly the
// stored value afterwards. Rows share one storage that isn't cleared in between, so a new row
// mustn't already be satisfied by an earlier one.
TEST_F(SavedGame, KeepsWhatThePlayerOwns) {
    struct {
        const char* key;
        int value;  // 1 if only the key matters
        // Readers that return bool are converted, so true matches the value 1.
        std::function<int()> read;
    } cases[]{
        {"PlayerCoins", 900, [] { return GameConstan.GetCoin(); }},
        {"PlayerGems1", 50, [] { return GameConstan.GetGem(); }},
        {"PlayerHeart", 2, [] { return GameConstan.GetHeart(); }},
        {"cupcake_number", 7, Cupcakes::Count},
        {"CurrentUpgradeCupcake", 4, [] { return Storage().GetInt(Cupcakes::TruckLevelKey); }},
        {"gemCollect", 30, PiggyBank::Gems},
        // Levels
        {"Levels2", 12, [] { return LevelProgress::CurrentLevel(2); }},
        {"RankLevel_1_5", 3, [] { return LevelProgress::StarsWon(1, 5); }},
        {"GetKeyDone_1_5", 1, [] { return LevelProgress::HasLevelKey(1, 5); }},
        {"GetCardDone_1_5", 1, [] { return LevelProgress::HasLevelCard(1, 5); }},
        {"CurentKey1", 9, [] { return LevelProgress::KeyCount(1); }},
        {"CurentCard", 8, LevelProgress::CardCount},
        {"LevelKeyLock1", 31, [] { return LevelProgress::NextGate(1); }},
        {"UnlockRes3", 1, [] { return LevelProgress::IsRestaurantOpen(3); }},
        {"UnlockWorld2", 1, [] { return LevelProgress::IsWorldUnlocked(2); }},
        // Awards, outfits and the resort
        {"ScoreType9", 130, [] { return Achievement::Of(9).score; }},
        {"IS_BOUGHT_CHARACTER_BURGER3", 1, [] { return Outfit::Of(3).IsOwned(); }},
        {"USE_CHARACTER_BURGER", 3, Outfit::WornId},
        {"UnlockResortItem1", 2, [] { return Missions::Style(1); }},
        // Gifts that the player has taken
        {"LevelDoneType9", 2, [] { return Achievement::Of(9).claimedTiers; }},
        {"RewardWorld1", 1, [] { return LevelProgress::IsWorldRewarded(1); }},
        {"BigMission1strClaim", 1, [] { return Missions::NextPresent().number == 2; }},
        {"RewardMission", 1, MissionComplete::IsRewardClaimed},
        {"RewardLoginFB", 1, [] { return Storage().HasKey(MyFacebookUtil::GiftTakenKey); }},
        {"isLikeFB", 1, [] { return Storage().HasKey(GameConstan.isLikeFB); }},
        {"isSubscriber", 1, GameData.IsNewsletterSubscriber},
        {"GiftCode_PIE", 1,
         [] {
             // A used code can no longer be found, so the reader is negated: 0 while the code is
             // still usable, 1 once its key is stored. The code must therefore be valid for this
             // device, or the first check would fail.
             return !GiftCode::FirstUsable({{"PIE", 500, 5, 0, TheDevice().Id()}});
         }},
        // Packs that are sold only once
        {"BuyStaterPack", 1, [] { return WasBought(PACK_IAP::STARTERPACK); }},
        {"BUY_SPECIAL_OFFER", 1, [] { return WasBought(PACK_IAP::SPECIAL_OFFER); }},
        {"BuyStarterKitPack1", 1, [] { return WasBought(PACK_IAP::STARTERKIT1); }},
        {"BuyStarterKitPack2", 1, [] { return WasBought(PACK_IAP::STARTERKIT2); }},
        {"BuyBundle1_Sale", 1, [] { return WasBought(PACK_IAP::BUNDLE1); }},
        {"Buy_piggy_bank", 1, [] { return WasBought(PACK_IAP::PIGGY_BANK); }},
    };
    for (const auto& stored : cases) {
        // Guards against rows that prove nothing: if the reader gave the stored value already, the
        // check after SetInt would pass with a wrong key too.
        EXPECT_NE(stored.read(), stored.value) << stored.key;
        Storage().SetInt(stored.key, stored.value);
        EXPECT_EQ(stored.read(), stored.value) << stored.key;
    }
}

TEST_F(SavedGame, KeepsBoosters) {
    // The number of a booster is its place in this list, starting at 1: "BossterNofire" is 1 and
    // "BOOST_CHANCE_QUANTITY" is 9. Changing the order would compare a key with the count of
    // another booster.
    for (int number = 0; const char* key :
                         {"BossterNofire", "BossterTimer", "BossterPrice", "BoostGameplay1", "BoostGameplay2",
                          "BoostGameplay3", "BoosterCustomer", "Booster30s", "BOOST_CHANCE_QUANTITY"}) {
        Storage().SetInt(key, 40);
        EXPECT_EQ(GameData.BoosterCount(++number), 40) << key;
    }
}

TEST_F(SavedGame, KeepsUpgrades) {
    // Keys are separated by spaces or line breaks and must be copied exactly. Spelling varies, as
    // in "BBQPanMeat_up" with a small u, and a prefix doesn't tell the restaurant: "Res8_Khoai_Up"
    // stands among the Res9 keys.
    std::istringstream keys(R"(
        DonutMachine_Juice_Up Pan_Donut_Up Donut_Up DonutJuice_Up Kemdau_Up Socola_Up Hat2_Up Hat1_Up
        Res1_DecoTable_Up Res1_DecoFlower_Up Res1_DecoChair_Up Res3_Machine_Juice_Up Pan_Egg_Up Pan_Flour_Up
        Machine_Bread_Up Res3_Egg_Up Res3_Bread_Up Res3_Meat_Up Res3_Flour_Up Res3_Sauce_Up Res3_Fruit_Up
        Res3_Juice_Up Res3_Cream_Up Machine_Coffee_Up Pan_Burger_Up Pan_Hotdog_Up Machine_Fried_Up Bun_Burger_Up
        Meat_Up Lectuce_Up Tomato_Up Bun_Hotdog_Up Sausage_Up Chetkup_Up Coffee_Up Fried_Up Cupcake_Up Snack_Up
        Machine_Soda_Up Pan_Fish_Up Pan_Lobster_Up Pan_Soup_Up Fish_Up Fish_Vegie_Up Fish_Sauce_Up Lobster_Up
        Lobster_Lemon_Up Lobster_Salad_Up Coca_Up Soup_Up Toast_Up Fish_Sauce2_Up Lobster_Salad2_Up
        Res8_MachineJuice_Up Res8_Lovisong_Up Res8_SocolaTim_Up Res8_SocolaNau_Up Res8_SocolaHong_Up Res8_Nho_Up
        Res8_DauTay_Up Res8_Cherry_Up Res8_Juice_Up Res8_Cake1_Up Res8_Cake2_Up Res8_Cake3_Up Res9_PanFish_Up
        Res9_PanBeef_Up Res9_MachineJuice_Up Res9_MachineSoup_Up Res9_Fish_Up Res9_Beef_Up Res9_Hanh_Up
        Res9_Vegetable_Up Res8_Khoai_Up Res9_Juice_Up Res9_Soup_Up Res9_Cake1_Up Res9_Cake2_Up Res9_Cake3_Up
        BBQMachineBeer_Up BBQPanMeat_up BBQPotSoup_Up BBQShirmp_Up BBQCucumber_Up BBQLemon_Up BBQChili_Up BBQMeat_Up
        BBQCorn_Up BBQSuppose_Up BBQSoup_Up BBQBeer_Up BBQChesse_Up KFC_Food1_Up KFC_Food2_Up KFC_Food3_Up
        KFC_Food4_Up KFC_Food5_Up KFC_Food6_Up KFC_Food7_Up KFC_Food8_Up KFC_Food9_Up KFC_Food10_Up KFC_Food11_Up
        KFC_Food12_Up KFC_Food13_Up KFC_Food14_Up Res6_MachineJuice_Up Res6_PanPizza_Up Res6_PanIcream_Up
        Res6_MachineCake_Up Res6_DishPizza_Up Res6_BanhPizza_Up Res6_SotPizza_Up Res6_OtPizza_Up Res6_NamPizza_Up
        Res6_BunIcream_Up Res6_IcreamHong_Up Res6_IcreamVani_Up Res6_IcreamSocola_Up Res6_Cake_Up Res6_Juice_Up
    )");
    for (std::string key; keys >> key;) {
        // UpgradeLevel returns 1 for a key it doesn't know, so 3 proves that the key belongs to an
        // item.
        Storage().SetInt(key, 3);
        EXPECT_EQ(UpgradeLevel(key), 3) << key;
    }
}

TEST_F(SavedGame, KeepsPurchasesAndPendingRewards) {
    // A prize still owed from an earlier run: one entry, number 7, with 80 coins. GrantAll must
    // find it under this key and return it.
    Storage().SetString("OwedPrizes", R"({"last":7,"owed":{"7":{"coins":80,"reason":"ADD_COIN_WIN"}}})");
    EXPECT_EQ(PendingRewards::GrantAll().size(), 1u);
    // Lists the transactions that count as delivered.
    Storage().SetString("GivenPurchases", R"(["first"])");
    EXPECT_TRUE(Purchases::IsDelivered("first"));
    // The payment is approved after the update.
    Storage().SetString("Ordered_gems_125", R"({"gems":999})");
    PendingRewards pending;
    // The stored order decides the amount: 999 differs from the number in the product's name,
    // which shows that Deliver reads the order and not just the product list.
    EXPECT_EQ(Purchases::Deliver(*FindProduct("gems_125"), "second", pending).gems, 999);
    EXPECT_TRUE(Storage().HasKey("BoughtPrizes"))
        << "the purchase should be carried over to a chosen cloud save";
    // Purchases from another save arrive as a JSON list. "third" was not delivered in this test,
    // so one purchase is carried over.
    EXPECT_EQ(
        Purchases::CarryOver(R"([{"product":"gems_35","prize":{"gems":35,"transaction":"third"}}])").size(), 1u);
}
