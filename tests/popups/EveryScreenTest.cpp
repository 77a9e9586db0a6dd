// Opens every screen of the game in its usual place, checks it for a second and closes it. New screens are tested
// automatically; only those that need a level or the resort around them are listed here.
#include <filesystem>
#include <set>

#include "level_ui/UIBoostInfo.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/sound/Sound.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Text.h"
#include "popups/RewardPopup.h"
#include "popups/UIPopup.h"
#include "shop/TestShop.h"
#include "state/GameSetting.h"
#include "support/KitchenShift.h"
#include "support/Playthrough.h"
#include "support/SaveScreenshot.h"
#include "support/SkipMapTutorials.h"
#include "worldmap/ManageLevel.h"

namespace {
const std::set<std::string> LevelScreens{"booster-info", "buy-heart", "lose", "more-customers", "more-time",
                                         "pause",        "quit",      "win",  "second-chance"},
    ResortScreens{"missions", "resort-complete"},
    TitleScreens{"start-error", "privacy", "update", "thanks", "new-start"},
    // These depend on the situation, such as a restaurant to open or a level that begins.
    WithTheirOwnTests{"goal", "new-restaurant", "locked-restaurant", "decorate"};

// Screens that need to know what to show.
const std::map<std::string, void (*)()> Openers{
    {"booster-info", [] { OpenPopup<UIBoostInfo>("booster-info")->ShowInfoBoost(1); }},
    {"test-shop", [] { TestShop::Ask("gems_10", [](bool) {}); }},
    {"level-start", [] { ManageLevel::Instance()->OpenLevelScreen(9); }},
};

// Numbers that never change: one heart, the start of a bar, the gain of a rescue, the level with a key in a picture.
bool IsFixedNumber(const Text& text) {
    static const std::set<std::string> fixed{"0", "+1", "-1", "+3"};
    return fixed.contains(text.text) || text.node().Parent()->name == "step-1";
}

std::vector<std::string> Screens() {
    std::vector<std::string> names;
    for (auto& file : std::filesystem::directory_iterator(TheDevice().AssetFolder() / "templates/popups"))
        names.push_back(file.path().stem());
    std::ranges::sort(names);
    return names;
}

std::vector<std::string> MapScreens() {
    std::vector<std::string> names = Screens();
    std::erase_if(names, [](auto& name) {
        return LevelScreens.contains(name) || ResortScreens.contains(name) || TitleScreens.contains(name) ||
               WithTheirOwnTests.contains(name);
    });
    return names;
}

// The tab of the open page, the truck while cupcakes hop out of it, a question that was never asked, and tools for testers.
bool IsSilent(const std::string& button) {
    return button.find("/tab-") != button.npos || button.ends_with("upgrade/button-upgrade") ||
           button.ends_with("cupcakes-room-yes") || button.starts_with("test");
}

// Finds sample numbers from the layout, such as a price, countdown or stock, that the game never replaced. Reading every
// text also logs an error for missing text keys; without drawing, nothing else would.
void ExpectRealText(const Node& screen, const std::string& name) {
    for (auto* text : screen.GetAll<Text>(false)) {
        text->VisibleText();
        if (text->IsSample() && !IsFixedNumber(*text) &&
            text->text.find_first_of("0123456789") != std::string::npos)
            ADD_FAILURE() << name << " still shows the sample text " << text->text << " at "
                          << text->node().Path();
    }
}

void OpenForTest(const std::string& name) {
    if (auto opener = Openers.find(name); opener != Openers.end()) opener->second();
    else OpenPopup(name);
}

void CheckScreens(Playthrough& play, const std::vector<std::string>& names) {
    for (const std::string& name : names) {
        SCOPED_TRACE(name);
        while (UIPopup* openPopup = TopPopup()) openPopup->onClosed = {}, openPopup->HidePopup();
        play.Advance(1s);
        const size_t countBefore = TheStage().Root().Children().size();
        OpenForTest(name);
        play.Advance(1s);
        Ref<UIPopup> popup(TopPopup());
        ASSERT_TRUE(popup) << name << " did not open";
        EXPECT_TRUE(popup->HasArrived()) << name;
        ExpectRealText(popup->node(), name);
        popup->onClosed = {};
        popup->HidePopup();
        play.Advance(2s);
        EXPECT_FALSE(popup) << name << " did not close";
        const auto left = TheStage().Root().Children();
        EXPECT_LE(left.size(), countBefore) << left.back()->name << " was left behind or opened by itself";
    }
}
}

TEST(EveryScreen, OfTheMapsShowsRealTextAndClosesWithoutATrace) {
    Playthrough play{{}};
    Storage().SetInt("Levels1", 12);
    SkipMapTutorials();
    Storage().SetString("TimeLogin", play.now.Text());  // so that no gift opens by itself
    TheStage().Open("Map1");
    CheckScreens(play, MapScreens());
}

TEST(EveryScreen, OfTheMapsIsVisibleOverOthersWhetherItsPicturesAreLoadedOrNot) {
    Playthrough play{{}};
    Storage().SetInt("Levels1", 12);
    SkipMapTutorials();
    Storage().SetString("TimeLogin", play.now.Text());
    TheStage().Open("Map1");
    for (const char* below : {"settings", "shop"}) {  // one has a ribbon, the other has none
        for (float loaded : {0.0f, 1.0f}) {
            OpenPopup(below);
            play.Advance(1s);
            TheStage().prepare = [loaded](Node&) { return loaded; };
            for (const std::string& name : MapScreens()) {
                if (name == below) continue;
                SCOPED_TRACE(name + " over " + below +
                             (loaded < 1 ? ", pictures not loaded" : ", pictures loaded"));
                OpenForTest(name);
                play.Advance(1.5s);
                Ref<UIPopup> open(TopPopup());
                ASSERT_TRUE(open);
                Node* panel = open->node().Find("popup");
                for (Node* node = panel ? panel : &open->node(); node; node = node->Parent())
                    EXPECT_FLOAT_EQ(node->opacity, 1) << node->Path();
                while ((open = TopPopup()) && open->node().name != below) {
                    open->onClosed = {};
                    open->HidePopup();
                    play.Advance(0.2s);
                }
                play.Advance(0.5s);
                ASSERT_TRUE(open) << "it closed the screen below as well";
                EXPECT_FLOAT_EQ(open->node().opacity, 1) << "the screen below stayed hidden";
            }
            TheStage().prepare = nullptr;
            TopPopup()->HidePopup();
            play.Advance(1s);
        }
    }
}

// A second ribbon or a shop full of text would show between a gift's rays. Afterwards, only what was visible before returns.
TEST(EveryScreen, BelowAGiftIsHidden) {
    Playthrough play{{}};
    Storage().SetString("TimeLogin", play.now.Text());
    TheStage().Open("Map1");
    auto opacity = [&play](const char* screen) { return play.Find(screen)->opacity; };
    for (const char* screen : {"settings", "shop", "gift-code"}) OpenPopup(screen), play.Advance(2s);
    EXPECT_EQ((std::vector{opacity("settings"), opacity("gift-code"), opacity("shop")}),
              (std::vector{0.f, 1.f, 1.f}));
    RewardPopup& gift = RewardPopup::Open({.coins = 5});
    play.Advance(3s);
    SaveScreenshot("gift");
    EXPECT_EQ((std::vector{opacity("settings"), opacity("gift-code"), opacity("shop")}),
              (std::vector{0.f, 0.f, 0.f}));
    gift.HidePopup();
    play.Advance(2s);
    SaveScreenshot("after-the-gift");
    EXPECT_EQ((std::vector{opacity("settings"), opacity("gift-code"), opacity("shop")}),
              (std::vector{0.f, 1.f, 1.f}));
}

TEST(EveryScreen, OfALevelShowsRealTextAndClosesWithoutATrace) {
    KitchenShift play(1, 8, 1);
    CheckScreens(play, {LevelScreens.begin(), LevelScreens.end()});
}

TEST(EveryScreen, OfTheResortShowsRealTextAndClosesWithoutATrace) {
    Playthrough play{{}};
    Storage().SetInt("Decorate", 1);
    Storage().SetInt("TusD", 1);
    TheStage().Open("Resort");
    CheckScreens(play, {ResortScreens.begin(), ResortScreens.end()});
}

TEST(EveryScreen, OfTheMapsPlaysASoundForEveryButton) {
    Playthrough play{{}};
    Storage().SetInt("Levels1", 12);
    SkipMapTutorials();
    TheDevice().openLink = [](auto&) {};
    for (const std::string& name : MapScreens()) {
        Ref<UIPopup> screen;
        for (size_t i = 0;; ++i) {
            if (!screen || TopPopup() != screen.Get() || screen->IsClosing()) {
                TheStage().Open("Map1");
                play.Advance(0.1s);
                OpenForTest(name);
                play.Advance(1s);
                screen = TopPopup();
            }
            if (!screen) break;  // it closed by itself
            auto buttons = screen->node().GetAll<Button>(false);
            if (i >= buttons.size()) break;
            const std::string path = buttons[i]->node().Path();
            if (!buttons[i]->interactable || IsSilent(path)) continue;
            TheSound().TakePlayed();
            buttons[i]->Press();
            play.Advance(0.1s);
            EXPECT_FALSE(TheSound().TakePlayed().empty()) << path;
        }
    }
    TheDevice().openLink = nullptr;
}

TEST(EveryScreen, IsReportedWhenItsNameIsMisspelt) {
    EXPECT_TRUE(HasPopup("pause"));
    EXPECT_FALSE(HasPopup("pasue"));
    EXPECT_EQ(TakeLoggedErrors(), std::vector<std::string>{"there is no screen pasue; the nearest is pause"});
}
