// Checks that packs contain what their cards promise: reads each card of each screen, buys the pack and compares
// the card with what the player has received.
#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <string>

#include "platform/widgets/Text.h"
#include "shop/PackCard.h"
#include "shop/PiggyBank.h"
#include "shop/Purchases.h"
#include "shop/ShopAI.h"
#include "shop/ShopController.h"
#include "state/BoosterTable.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/LevelRules.h"
#include "state/UserDataSyncTask.h"
#include "support/ShopPlaythrough.h"

namespace {
using Goods = std::map<std::string, int>;

Goods Owned() {
    Goods owned{{"coins", GameConstan.GetCoin()}, {"gems", GameConstan.GetGem()}};
    for (int booster = 1; booster <= BoosterKindCount; ++booster)
        owned["booster-" + std::to_string(booster)] = GameData.BoosterCount(booster);
    return owned;
}

int NumberIn(const Node* label) {  // 12 for "x12", 0 if the label is missing or inactive
    if (!label || !label->IsActive()) return 0;
    std::string text = label->Get<Text>()->PlainText();
    return std::stoi(text.substr(text.find_first_of("0123456789")));
}

Goods Promised(const Node& card) {
    Goods promised{{"coins", NumberIn(card.Find("coins"))}, {"gems", NumberIn(card.Find("gems"))}};
    for (int booster = 1; booster <= BoosterKindCount; ++booster) {
        std::string name = "booster-" + std::to_string(booster);
        promised[name] = NumberIn(card.Find(name + "/number"));
    }
    return promised;
}

// Gives all of these settings different values, so that the test notices if two are mixed up.
void MakeNumbersUnique() {
    int next = 100;
    auto makeUnique = [&](auto& numbers) {
        for (int& number : numbers) number = next += 7;
    };
    makeUnique(GameSetting.GemsPackSales);
    makeUnique(GameSetting.GemsPack);
    makeUnique(GameSetting.Cb_BoostX);
    // Packs 1 to 6 hold only gems. Packs 7 to 10 are the baskets that also hold coins.
    for (int pack = 7; pack <= 10; ++pack) GameSetting.CoinsPack[pack] = next += 7;
    for (int* number : {&GameSetting.CoinStarterPack, &GameSetting.GemStarterPack, &GameSetting.QuantityBootSP,
                        &GameSetting.CoinSpecialOffer, &GameSetting.GemSpecialOffer,
                        &GameSetting.QuantityBootSO, &GameSetting.GemHelperPack, &GameSetting.BoostHelperPack})
        *number = next += 7;
    for (int kit : {1, 2}) {  // the starter kits
        GameSetting.P[kit].Gem = next += 7;
        GameSetting.P[kit].Coin = next += 7;
        makeUnique(GameSetting.P[kit].Boost);
    }
    GameSetting.B[1].Gem = next += 7;  // the only gem bundle
    makeUnique(GameSetting.B[1].Boost);
}

const std::map<std::string, std::function<void()>> Screens{
    {"gems", [] { ShopController::Open(TAB_IAP::GEM); }},
    {"all packs", [] { ShopController::Open(TAB_IAP::GEM)->MoreIAP(); }},
    {"packs of the day", [] { ShopController::Open(TAB_IAP::DAILY); }},
    {"130 gems short", [] { ShopAI::Offer(130); }},
    {"starter pack", [] { OpenPopup("starter-pack"); }},
    {"special offer", [] { OpenPopup("special-offer"); }},
    {"limited offer", [] { OpenPopup("limited-offer"); }},
    {"helping hand", [] { OpenPopup("helper-pack"); }},
    {"starter kits", [] { OpenPopup("starter-kits"); }},
};
}  // namespace

TEST(Shop, PacksContainWhatTheirCardsPromise) {
    ShopPlaythrough play;
    MakeNumbersUnique();
    size_t bought = 0;
    for (auto& [name, open] : Screens)
        for (size_t i = 0, cardCount = 1; i < cardCount; ++i) {  // the real number is known once the screen is open
            Storage().DeleteAll();
            Storage().SetInt("Helper", 4);  // the helper pack then contains patience boosters
            open();
            play.Advance(1s);
            Ref<UIPopup> screen(TopPopup());
            auto cards = screen->node().GetAllActive<PackCard>();
            cardCount = cards.size();
            ASSERT_GT(cardCount, 0u) << name;
            SCOPED_TRACE(name + ", card " + std::to_string(i + 1));
            Goods before = Owned(), promised = Promised(cards[i]->node());
            if (Node* fullPrice = cards[i]->node().Find("old-price"); fullPrice && fullPrice->IsActive()) {
                EXPECT_NE(fullPrice->Get<Text>()->PlainText(),
                          cards[i]->node().Find("price")->Get<Text>()->PlainText());
            }
            play.Buy(cards[i]->node());
            Goods after = Owned();
            for (auto& [goods, number] : promised) EXPECT_EQ(after[goods] - before[goods], number) << goods;
            EXPECT_GT(promised["gems"], 0);
            if (name == "starter kits" || name == "limited offer") {
                EXPECT_GT(promised["booster-1"], 0);
            }
            EXPECT_EQ(Storage().GetString("NoAds"), "OK")
                << "every purchase should switch off ads between levels";
            if (screen && !screen->IsClosing()) screen->HidePopup();
            play.Advance(1s);
            ++bought;
        }
    EXPECT_GE(bought, 28u) << "the screens should still show all of their packs";
}

static void OpenPiggyBank(ShopPlaythrough& play, int gems) {
    Storage().SetInt("gemCollect", gems);
    Storage().SetString("COUNT_DOWN_TIMER_PIGGYBANK", (play.now + 3600).ToString());  // on offer for an hour
    OpenPopup("piggy-bank");
    play.Advance(1s);
}

TEST(Shop, ThePiggyBankGivesItsGemsAndCloses) {
    ShopPlaythrough play;
    OpenPiggyBank(play, 120);
    EXPECT_EQ(NumberIn(play.Find("piggy-bank/gems-now")), 120);
    int before = GameConstan.GetGem();
    play.Buy(*play.Find("piggy-bank"));
    EXPECT_EQ(GameConstan.GetGem(), before + 120);
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "");
    EXPECT_EQ(Storage().GetString("Buy_piggy_bank"), "OK");
    EXPECT_FALSE(PiggyBank::IsRunning()) << "the map should not go on offering it";
}

TEST(Shop, PacksPaidLateContainWhatTheyShowed) {
    struct {
        PACK_IAP pack;
        const char *popup, *key;  // the contents depend on this stored number
        int ordered, later;       // the number at the order, and when the payment is approved
    } const cases[]{
        {PACK_IAP::PIGGY_BANK, "piggy-bank", "gemCollect", 120, 10},  // the next piggy bank has started
        {PACK_IAP::HELPERPACK, "helper-pack", "Helper", NoBurnPack, TimerPack},  // another level was lost
        {PACK_IAP::BUNDLE1, "limited-offer", "TypeUser", 0, 0},  // its contents depend on the balance tables only
    };
    for (auto& [pack, popup, key, ordered, later] : cases) {
        SCOPED_TRACE(popup);
        ShopPlaythrough play;
        Storage().SetInt(key, ordered);
        const Reward shown = ContentsOf(pack);
        OpenPopup(popup);
        play.Advance(1s);
        play.Find(popup)->Find("buy")->Get<Button>()->Press();
        play.Advance(1s);
        // The player goes on with the saved game of another device.
        UserDataSyncTask.ForceUseDataFromServer(Json(Json::Object{{key, later}}).Serialize(),
                                                /*clearAllOldData=*/1);
        // Meanwhile, a new balance table has changed the bundle.
        GameSetting.B[1].Gem /= 2;
        GameSetting.B[1].Boost[1] = 1;
        const Goods before = Owned();
        play.Tap("test-shop/buy");
        ASSERT_TRUE(play.WaitFor("purchase-reward/button-collect"));
        play.Advance(2s);
        play.Tap("purchase-reward/button-collect");
        play.Advance(5s);
        Goods after = Owned();
        EXPECT_EQ(after["gems"] - before.at("gems"), shown.gems);
        for (auto [booster, quantity] : shown.boosters) {
            const std::string name = "booster-" + std::to_string(booster);
            EXPECT_EQ(after[name] - before.at(name), quantity) << name;
        }
    }
}

// The player continues with the saved game of another device.
TEST(Shop, APiggyBankCarriedOverLeavesTheOneOfTheOtherSavedGame) {
    ShopPlaythrough play;
    OpenPiggyBank(play, 120);
    play.Buy(*play.Find("piggy-bank"));
    const std::string purchases = Storage().GetString(Purchases::HistoryKey);
    Storage().DeleteAll();
    EXPECT_EQ(Purchases::CarryOver(purchases).size(), 1u);
    EXPECT_TRUE(Storage().HasKey("NoAds")) << "the purchase should still switch off ads between levels";
    EXPECT_FALSE(Storage().HasKey("Buy_piggy_bank"));
}
