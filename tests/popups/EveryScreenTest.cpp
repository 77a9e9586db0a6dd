// Opens the screens of the map, of a level and of the resort, checks each after a second and closes it. A new screen
// is tested on the map unless it is listed here.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <regex>
#include <set>
#include <string>
#include <utility>
#include <vector>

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
#include "support/KitchenShift.h"
#include "support/Playthrough.h"
#include "support/SaveScreenshot.h"
#include "support/ShopPlaythrough.h"
#include "support/SkipMapTutorials.h"
#include "worldmap/ManageLevel.h"

namespace {
constexpr const char* CurrentLevelKey = "Levels1";  // stored key of the current level in the first world

const std::set<std::string> LevelScreens{"booster-info", "buy-heart", "lose", "more-customers", "more-time",
                                         "pause",        "quit",      "win",  "second-chance"},
    ResortScreens{"missions", "resort-complete"},
    TitleScreens{"start-error", "privacy", "update", "thanks", "new-start"},  // not tested here
    // These need a certain situation, such as a restaurant that can be opened.
    TestedElsewhere{"goal", "new-restaurant", "locked-restaurant", "decorate"};

// How to open screens that need to be told what to show.
const std::map<std::string, void (*)()> Openers{
    {"booster-info", [] { OpenPopup<UIBoostInfo>("booster-info")->ShowInfoBoost(1); }},
    {"test-shop", [] { TestShop::Ask("gems_10", [](bool) {}); }},
    {"level-start", [] { ManageLevel::Instance()->OpenLevelScreen(9); }},
};

// Numbers in the layout that players see, unlike the sample numbers, which the game replaces.
bool IsFinalNumber(const Text& text) {
    static const std::set<std::string> finalNumbers{
        "0",   // the left end of a progress bar
        "+1",  // a heart or a booster
        "-1",  // a lost heart
        "+3",  // guests, in an offer that rescues a lost level; gems, in the settings
    };
    const bool isInExample = text.node().Parent()->name == "step-1";  // the level in an explanatory picture
    return finalNumbers.contains(text.text) || isInExample;
}

std::vector<std::string> AllScreens() {
    std::vector<std::string> names;
    for (auto& file : std::filesystem::directory_iterator(TheDevice().AssetFolder() / "templates/popups"))
        names.push_back(file.path().stem());
    std::ranges::sort(names);
    return names;
}

std::vector<std::string> MapScreens() {
    std::vector<std::string> names = AllScreens();
    std::erase_if(names, [](auto& name) {
        return LevelScreens.contains(name) || ResortScreens.contains(name) || TitleScreens.contains(name) ||
               TestedElsewhere.contains(name);
    });
    return names;
}

bool MayBeSilent(const std::string& buttonPath) {
    return buttonPath.find("/tab-") != buttonPath.npos ||     // one of the tabs is already open
           buttonPath.ends_with("upgrade/button-upgrade") ||  // does nothing while cupcakes fly out of the truck
           buttonPath.ends_with("cupcakes-room-yes") ||       // only works if the truck's screen opened it
           buttonPath.starts_with("test");                    // test services, and tools for testers
}

// Finds sample numbers of the layout that the game never replaced, such as a price, a countdown or a stock.
void ExpectRealText(const Node& screen, const std::string& name) {
    for (auto* text : screen.GetAllActive<Text>()) {
        text->PlainText();  // logs an error if the text key is missing, which fails the test
        if (text->ShowsSampleText() && !IsFinalNumber(*text) &&
            text->text.find_first_of("0123456789") != std::string::npos)
            ADD_FAILURE() << name << " should replace the sample text " << text->text << " at "
                          << text->node().Path();
    }
}

// Finds countdowns that stand still. Those have two digits for each unit, unlike the length of a level ("1:30").
void ExpectClocksRun(Playthrough& play, const Node& screen) {
    static const std::regex clock("[0-9]{2,}(:[0-9]{2})+");
    std::vector<std::pair<Ref<Text>, std::string>> before;  // clocks with the time they show
    for (auto* text : screen.GetAllActive<Text>())
        if (std::regex_match(text->PlainText(), clock)) before.emplace_back(text, text->PlainText());
    if (before.empty()) return;
    play.Advance(1.5s);
    for (auto& [text, time] : before) {
        if (!text) continue;
        EXPECT_NE(text->PlainText(), time) << text->node().Path();
    }
}

void OpenScreen(const std::string& name) {
    if (auto opener = Openers.find(name); opener != Openers.end()) opener->second();
    else OpenPopup(name);
}

void CheckScreens(Playthrough& play, const std::vector<std::string>& names) {
    for (const std::string& name : names) {
        SCOPED_TRACE(name);
        while (UIPopup* openPopup = TopPopup()) {
            openPopup->onClosed = {};
            openPopup->HidePopup();
        }
        play.Advance(1s);
        const size_t countBefore = TheStage().Root().Children().size();
        OpenScreen(name);
        play.Advance(1s);
        Ref<UIPopup> popup(TopPopup());
        ASSERT_TRUE(popup) << name << " should open";
        EXPECT_TRUE(popup->HasOpened()) << name;
        ExpectRealText(popup->node(), name);
        ExpectClocksRun(play, popup->node());
        popup->onClosed = {};
        popup->HidePopup();
        play.Advance(2s);
        EXPECT_FALSE(popup) << name << " should close";
        const auto remaining = TheStage().Root().Children();
        EXPECT_LE(remaining.size(), countBefore)
            << "nothing should be left behind or open by itself: " << remaining.back()->name;
    }
}
}

TEST(EveryScreen, MapScreensShowRealTextAndCloseCleanly) {
    ShopPlaythrough play;  // a new game, without a scene yet; with prices, so that sales can start
    Storage().SetInt(CurrentLevelKey, 12);
    SkipMapTutorials();
    play.MarkDailyGiftTaken();
    Storage().SetString("COUNT_DOWN_TIMER_PIGGYBANK", (play.now + 3600).ToString());  // on offer for an hour
    TheStage().Open("Map1");
    play.Advance(1s);
    ExpectRealText(TheStage().Root(), "the map");
    ExpectClocksRun(play, TheStage().Root());
    CheckScreens(play, MapScreens());
}

// A screen should be visible even if its pictures are still loading.
TEST(EveryScreen, MapScreensAreVisibleAboveOtherScreens) {
    Playthrough play{{}};
    Storage().SetInt(CurrentLevelKey, 12);
    SkipMapTutorials();
    play.MarkDailyGiftTaken();
    TheStage().Open("Map1");
    // The settings have a title ribbon, so many screens hide them while open. The shop has none.
    for (const char* below : {"settings", "shop"}) {
        for (float loadedFraction : {0.0f, 1.0f}) {
            OpenPopup(below);
            play.Advance(1s);
            TheStage().preload = [loadedFraction](Node&) { return loadedFraction; };
            for (const std::string& name : MapScreens()) {
                if (name == below) continue;
                SCOPED_TRACE(name + " over " + below +
                             (loadedFraction < 1 ? ", pictures not loaded" : ", pictures loaded"));
                OpenScreen(name);
                play.Advance(1.5s);
                Ref<UIPopup> top(TopPopup());
                ASSERT_TRUE(top);
                Node* panel = top->node().Find("popup");
                for (Node* node = panel ? panel : &top->node(); node; node = node->Parent())
                    EXPECT_FLOAT_EQ(node->opacity, 1) << node->Path();
                while ((top = TopPopup()) && top->node().name != below) {
                    top->onClosed = {};
                    top->HidePopup();
                    play.Advance(0.2s);
                }
                play.Advance(0.5s);
                ASSERT_TRUE(top) << "the screen below should stay open";
                EXPECT_FLOAT_EQ(top->node().opacity, 1) << "the screen below should reappear";
            }
            TheStage().preload = nullptr;
            TopPopup()->HidePopup();
            play.Advance(1s);
        }
    }
}

// Screens below a gift would show between the rays around it. When the gift closes, the shop and the gift code
// reappear. The settings stay hidden, because the shop is still open above them.
TEST(EveryScreen, ScreensBelowAGiftAreHidden) {
    Playthrough play{{}};
    play.MarkDailyGiftTaken();
    TheStage().Open("Map1");
    auto opacities = [&play] {
        return std::vector{play.Find("settings")->opacity, play.Find("shop")->opacity,
                           play.Find("gift-code")->opacity};
    };
    for (const char* screen : {"settings", "shop", "gift-code"}) {
        OpenPopup(screen);
        play.Advance(2s);
    }
    EXPECT_EQ(opacities(), (std::vector{0.f, 1.f, 1.f}));
    RewardPopup& gift = RewardPopup::Open({.coins = 5});
    play.Advance(3s);
    SaveScreenshot("gift");
    EXPECT_EQ(opacities(), (std::vector{0.f, 0.f, 0.f}));
    gift.HidePopup();
    play.Advance(2s);
    SaveScreenshot("after-the-gift");
    EXPECT_EQ(opacities(), (std::vector{0.f, 1.f, 1.f}));
}

TEST(EveryScreen, LevelScreensShowRealTextAndCloseCleanly) {
    KitchenShift play(1, 8, 1);
    CheckScreens(play, {LevelScreens.begin(), LevelScreens.end()});
}

TEST(EveryScreen, ResortScreensShowRealTextAndCloseCleanly) {
    Playthrough play{{}};
    Storage().SetInt("Decorate", 1);  // the player knows the story of the resort
    Storage().SetInt("TusD", 1);      // and has done the first job
    TheStage().Open("Resort");
    play.Advance(1s);
    ExpectRealText(TheStage().Root(), "the island");
    CheckScreens(play, {ResortScreens.begin(), ResortScreens.end()});
}

TEST(EveryScreen, MapScreensPlayASoundForEveryButton) {
    Playthrough play{{}};
    Storage().SetInt(CurrentLevelKey, 12);
    SkipMapTutorials();
    TheDevice().fakeBrowser = [](auto&) {};
    for (const std::string& name : MapScreens()) {
        Ref<UIPopup> screen;
        for (size_t i = 0;; ++i) {
            if (!screen || TopPopup() != screen.Get() || screen->IsClosing()) {
                TheStage().Open("Map1");
                play.Advance(0.1s);
                OpenScreen(name);
                play.Advance(1s);
                screen = TopPopup();
            }
            if (!screen) break;  // it closed by itself
            auto buttons = screen->node().GetAllActive<Button>();
            if (i >= buttons.size()) break;
            const std::string path = buttons[i]->node().Path();
            if (!buttons[i]->interactable || MayBeSilent(path)) continue;
            TheSound().TakePlayedClips();  // forgets earlier sounds
            buttons[i]->Press();
            play.Advance(0.1s);
            EXPECT_FALSE(TheSound().TakePlayedClips().empty()) << path;
        }
    }
    TheDevice().fakeBrowser = nullptr;
}

TEST(EveryScreen, AMisspeltNameIsReported) {
    EXPECT_TRUE(IsKnownPopup("pause"));
    EXPECT_FALSE(IsKnownPopup("pasue"));
    EXPECT_EQ(TakeLoggedErrors(), std::vector<std::string>{"there is no screen pasue; the nearest is pause"});
}
