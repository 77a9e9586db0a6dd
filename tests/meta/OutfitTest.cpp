/*
 * Checks the chef's outfits in the kitchen, where they change her figure and give a bonus, and on
 * the screens where they are shown, sold and put on. The first two tests need a level and build a
 * new KitchenShift for each case, while those based on the struct Outfits run on the quiet map.
 * Coins, levels and the outfit worn are shared state of the game, so most tests set them before
 * they open the screen that depends on them.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>
#include <string>
#include <vector>

#include "chef/CharacterObject.h"
#include "meta/Outfit.h"
#include "meta/WornHat.h"
#include "platform/draw/Picture.h"
#include "platform/skeleton/Figures.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "support/KitchenShift.h"
#include "support/QuietMap.h"

constexpr int Restaurant = 1, Level = 8, Rank = 1;  // `Rank` is the star to win
constexpr int OrdinaryOutfit = 0;                   // the player owns it from the start; it gives no bonus

TEST(Outfit, OutfitsShowInTheKitchenAndGiveTheirBonus) {
    // Measured in the first round, because OrdinaryOutfit is 0, and then used as the yardstick for
    // the other outfits. The loop must therefore start with that outfit.
    double walkTimeWithoutBonus = 0;
    for (int id = 0; id < Outfit::Count; ++id) {
        SCOPED_TRACE(id);
        KitchenShift shift(Restaurant, Level, Rank);
        Outfit outfit = Outfit::Of(id);
        outfit.Wear();
        EXPECT_EQ(Figures::dressedFigure("chef"), id == OrdinaryOutfit ? "chef" : "chef-" + std::to_string(id));
        EXPECT_EQ(Figures::dressedFigure("student"), "student") << "guests should have no outfits";
        auto& chef = *FindComponent<CharacterObject>();
        double start = TheStage().gameTime;
        // The chef walks to each of these spots in turn. kitchen/Routes.h explains the numbers.
        for (int spot : {2, 5, 1, 6, 2, 5, 1, 6}) chef.SendChef({.chefSpot = spot, .place = nullptr});
        // The list holds the spots that the chef still has to visit, so she has finished once it
        // is empty.
        ASSERT_TRUE(shift.AdvanceUntil([&] { return chef.ListTypePos.empty(); }, 30s));
        double walkTime = TheStage().gameTime - start;
        if (id == OrdinaryOutfit) walkTimeWithoutBonus = walkTime;
        float speedBonus =
            outfit.bonusKind == Outfit::BonusKind::Speed ? static_cast<float>(outfit.bonusPercent) : 0;
        // If the walk takes 20 seconds without a bonus, a speed bonus of 10 percent should bring
        // it to 18. The tolerance is 1 percent of the plain walk, here 0.2 seconds. Outfits with a
        // patience bonus must not change the time.
        EXPECT_NEAR(walkTime, walkTimeWithoutBonus * (1 - speedBonus / 100), 0.01 * walkTimeWithoutBonus);
        float patienceBonus =
            outfit.bonusKind == Outfit::BonusKind::Patience ? static_cast<float>(outfit.bonusPercent) : 0;
        // OnGetDeltaTimeWait() returns by how many seconds the outfit extends the guests' patience.
        EXPECT_FLOAT_EQ(GameData.OnGetDeltaTimeWait(), GameSetting.TIME_CUS * patienceBonus / 100);
        // An outfit has one kind of bonus, so at most one of the two numbers is above 0. This also
        // fails if an outfit other than the ordinary one gives nothing.
        EXPECT_EQ(speedBonus + patienceBonus > 0, id != OrdinaryOutfit);
    }
}

// After some wins, the game asks for a rating. Players who have already rated it get an offer instead if they visit
// the upgrades after the win: the outfits if they have up to 15 gems, otherwise the shop.
TEST(Outfit, VisitingTheUpgradesLeadsToAnOffer) {
    struct Case {
        bool visitsUpgrades;
        int gems;
        std::string expectedPopup;
    };
    // 15 and 16 gems lie on either side of the limit. The last case has few enough gems for the
    // outfits, but skips the upgrades and so gets no offer.
    for (auto& [visitsUpgrades, gems, expectedPopup] :
         std::vector<Case>{{true, 15, "outfits"}, {true, 16, "shop"}, {false, 15, ""}}) {
        SCOPED_TRACE(expectedPopup);
        KitchenShift shift(Restaurant, Level, Rank);
        GameConstan.SetGem(gems);
        GameSetting._showRate = GameSetting.Rate_Num - 1;  // a rating is due after the next win
        Storage().SetString("Rate", "OK");                 // the player has already given it
        GameManage::Instance()->TestButton(1);             // wins
        ASSERT_TRUE(shift.AdvanceUntil([&] { return shift.IsShown("button-continue"); }, 20s));
        shift.Advance(3s);
        if (visitsUpgrades) {
            shift.Tap("win/button-upgrade");
            shift.Advance(2s);
            shift.Tap("upgrade/button-close");
        } else {
            shift.Tap("button-continue");
        }
        shift.Advance(1s);
        EXPECT_EQ(TopPopupName(), expectedPopup);
        if (!expectedPopup.empty()) shift.Tap(expectedPopup + "/button-close");
        // The win must still lead back to the map, whether or not an offer came in between.
        EXPECT_TRUE(shift.AdvanceUntil([] { return TheStage().SceneName() == "Map1"; }, 20s));
    }
}

struct Outfits : QuietMap {
    // Looks for the outfit's torso among the pictures that the skeleton draws. Exactly one must
    // match, so a chef drawn with two such torsos fails as well. The ordinary outfit has no number
    // in the name of its figure.
    bool IsDressedIn(int outfit, const std::string& chef) {
        const std::string figure = outfit == OrdinaryOutfit ? "chef" : "chef-" + std::to_string(outfit);
        const std::vector<Picture> pictures = play.Find<Skeleton>(chef)->Pictures();
        return std::ranges::count(pictures, Picture::Find("figures/" + figure + "/torso")) == 1;
    }
};

TEST_F(Outfits, EachCardShowsItsOutfit) {
    OpenQuietMap();
    OpenScreen("outfits");
    for (int id = 0; id < Outfit::Count; ++id)
        EXPECT_TRUE(IsDressedIn(id, "outfit-" + std::to_string(id) + "/chef")) << id;
}

TEST_F(Outfits, PortraitsOnTheMapWearTheCurrentHat) {
    OpenQuietMap();
    // The map is already open when the outfit changes, so the portraits have to follow the change,
    // first to outfit 3 and then back.
    for (int id : {3, OrdinaryOutfit}) {
        Outfit::Of(id).Wear();
        play.Advance(1s);
        auto hats = TheStage().Root().GetAllActive<WornHat>();
        ASSERT_EQ(hats.size(), 2u) << "the map should show two portraits of the chef";
        for (WornHat* hat : hats)
            EXPECT_EQ(hat->Get<Image>()->picture.Name(), "hub/parts/outfit-" + std::to_string(id) + "-hat");
    }
}

TEST_F(Outfits, AllNamesHaveTheSameSize) {
    OpenQuietMap();
    Texts().SetLanguage("German");  // some German names are too long for the full size
    OpenScreen("outfits");
    // A set keeps each size once, so a single element means that the names are equally large.
    std::set<float> sizes;
    for (int id = 0; id < Outfit::Count; ++id)
        sizes.insert(play.Find<Text>("outfit-" + std::to_string(id) + "/name")->fontSize);
    // Must come before the assertion below, which would leave the test on failure and keep German
    // for the following tests.
    Texts().SetLanguage("ENGLISH");
    ASSERT_EQ(sizes.size(), 1u);
    constexpr float LayoutSize = 21;
    // Without this check, the test would also pass if no name had shrunk and the sizes were equal
    // for that reason.
    EXPECT_LT(*sizes.begin(), LayoutSize) << "all names should shrink together with the longest one";
}

TEST_F(Outfits, TappingACardMakesTheChefPose) {
    OpenQuietMap(/*currentLevel=*/25);
    OpenScreen("outfits");
    for (const std::string card : {"outfit-0", "outfit-1", "outfit-3"}) {  // worn, for sale, locked
        play.Tap(play.Find(card + "/chef")->CanvasPosition());
        play.Advance(0.1s);
        EXPECT_EQ(play.Find<Skeleton>(card + "/chef")->CurrentClip(), "fashion")
            << "the chef should pose on the card " << card;
    }
}

TEST_F(Outfits, OutfitsAreSoldFromTheirLevelOn) {
    OpenQuietMap(/*currentLevel=*/25);
    OpenScreen("outfits");
    EXPECT_TRUE(play.IsShown("outfit-3/locked"));
    play.Tap("outfit-3/locked");
    // The player is at level 25, and the tooltip has to name level 30, from which outfit 3 is
    // sold.
    EXPECT_EQ(play.Find<Text>("note/words")->PlainText(), Translate("OutfitLater", {"30"}));
    // Level 70 in world 1 is past the required 30, while level 1 in world 2 is not. The card is
    // therefore unlocked only if the screen looks at world 1.
    Storage().SetInt("Levels1", 70);  // the player's current level in world 1
    GameSetting.IDWorldMap = 2;       // in world 2 the player is still at level 1
    // The screen is closed and opened again so that it shows the cards for the new levels.
    TopPopup()->HidePopup();
    play.Advance(1s);
    OpenScreen("outfits");
    EXPECT_FALSE(play.IsShown("outfit-3/locked"))
        << "only the level in world 1 should decide which outfits are for sale";
}

TEST_F(Outfits, BuyingAnOutfitDoesNotPutItOn) {
    GameConstan.SetCoin(9000);
    OpenQuietMap(/*currentLevel=*/25);
    OpenScreen("outfits");
    EXPECT_TRUE(play.IsShown("outfit-0/worn"));
    // The price and the position are read before the purchase, because the buy button then gives
    // way to the one for wearing the outfit.
    const int price = std::stoi(play.Find<Text>("outfit-1/buy/price")->PlainText());
    Vec2 button = play.Find("outfit-1/buy")->CanvasPosition();
    play.Tap(button);
    EXPECT_FALSE(Outfit::Of(1).IsWorn());
    play.Tap(button);  // the button to wear the outfit is now at this position
    // The price has gone down once: the second tap put the outfit on and cost nothing.
    EXPECT_EQ(GameConstan.GetCoin(), 9000 - price);
    play.Advance(3s);
    EXPECT_TRUE(Outfit::Of(1).IsWorn());
    EXPECT_EQ(TopPopupName(), "")
        << "the outfits screen should close after the chef has shown her new outfit";
}

TEST_F(Outfits, TheScreenStaysOpenAfterAPurchase) {
    GameConstan.SetCoin(9000);
    // With outfit 1 on, the card of the ordinary outfit offers a button to wear it.
    Outfit::Of(1).Wear();
    OpenQuietMap(/*currentLevel=*/25);
    OpenScreen("outfits");
    play.Tap("outfit-0/wear");  // this would close it
    play.Advance(1s);
    // The purchase comes while the screen is about to close and has to cancel that. The three
    // seconds afterwards are as long as the test above allows for closing.
    play.Tap("outfit-2/buy");
    play.Advance(3s);
    EXPECT_TRUE(play.IsShown("outfit-2/wear"))
        << "the player should have time to put on what they have bought";
}

TEST_F(Outfits, OnlyOwnedOutfitsCanBeWornInALevel) {
    // Exactly the price of outfit 2, so a balance of 0 later shows that it was paid for.
    GameConstan.SetCoin(Outfit::Of(2).price);
    GameData.OnSaveBoughtCharacter(1);  // the player owns outfit 1
    OpenQuietMap();
    play.Tap("button-quick-play");
    play.Advance(1s);
    ASSERT_EQ(TopPopupName(), "level-start");
    // Finds the button anew at each call, so it reports the state at that moment.
    auto canPlay = [&] { return play.Find<Button>("button-play")->interactable; };
    // An outfit that the player owns is put on as soon as it is chosen.
    play.Tap("outfit-next");
    EXPECT_TRUE(Outfit::Of(1).IsWorn());
    EXPECT_TRUE(canPlay());
    play.Tap("outfit-next");
    EXPECT_TRUE(IsDressedIn(2, "outfit-chef")) << "the player should see the outfit before buying it";
    // Outfit 2 is only a preview until it is bought: outfit 1 stays on, and the level can't be
    // started meanwhile.
    EXPECT_TRUE(Outfit::Of(1).IsWorn());
    EXPECT_FALSE(canPlay());
    play.Advance(0.5s);
    EXPECT_EQ(play.Find<Text>("outfit-price")->PlainText(), std::to_string(Outfit::Of(2).price));
    Vec2 button = play.Find("outfit-buy")->CanvasPosition();
    play.Tap(button);
    play.Tap(button);  // the second tap must not buy anything
    // Here, unlike on the outfits screen, buying also puts the outfit on, which makes the play
    // button usable again.
    EXPECT_TRUE(Outfit::Of(2).IsWorn());
    EXPECT_TRUE(canPlay());
    EXPECT_EQ(GameConstan.GetCoin(), 0);
    play.Tap("outfit-next");
    play.Advance(0.5s);
    // Outfit 3 costs gems, so this tap must not complete the purchase, and the play button stays
    // blocked.
    play.Tap("outfit-buy");
    play.Advance(0.5s);
    EXPECT_FALSE(Outfit::Of(3).IsOwned())
        << "the outfit should not be sold before the player agrees to pay with gems";
    EXPECT_FALSE(canPlay());
}
