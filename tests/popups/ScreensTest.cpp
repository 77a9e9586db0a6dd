/*
 * Builds small screens on an empty stage and drives them with taps and simulated time, mostly to
 * interrupt an animation at an awkward moment. The recurring rule is that whatever moves, scales
 * or fades must end exactly where it was laid out, whether its animation finished, was cut short
 * or was started again. Many tests repeat one scenario with different pauses, so that the
 * interruption falls before, during and after the animation. The last tests check texts:
 * explanations of boosters in the shop and a story that is typed out.
 */
#include <gtest/gtest.h>

#include <ranges>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Text.h"
#include "popups/EFPopupBtn.h"
#include "popups/UIEffect.h"
#include "popups/UIPopup.h"
#include "shop/UIPopupInfo.h"
#include "state/EventDispatcher.h"
#include "state/GameSetting.h"
#include "support/EmptyStage.h"
#include "ui_fx/CoinGemEffect.h"

namespace {
class Screens : public EmptyStage {
  protected:
    Node& Add(Node& parent, const char* name, Vec2 position = {}, Vec2 size = {200, 100}) {
        Node& node = parent.AddChild(name);
        node.position = position;
        node.size = size;
        return node;
    }
    // Opens a popup that consists of a dimming overlay and a panel with a button.
    Node& OpenScreen(const char* extraNode = nullptr) {
        // The screen stays inactive until its overlay, panel and popup component are in place, so
        // that it opens as a whole and not half built.
        Node& screen = root.AddChild("screen");
        screen.SetActive(false);
        Add(screen, "veil", {}, {1280, 720});
        Node& panel = Add(screen, "popup", {0, 20}, {600, 400});
        Add(panel, "button", {30, -100}).Add<Button>();
        if (extraNode) Add(panel, extraNode, {0, 200});
        screen.Add<UIPopup>();
        screen.SetActive(true);
        return screen;
    }
    // Takes 0.1 s of simulated time, which counts towards the pauses in the tests.
    void Tap(Vec2 position) {
        TheInput().Down(position);
        Advance(0.05);
        TheInput().Up(position);
        Advance(0.05);
    }
};

// Opacity must be back at 1 and rotation at 0, whatever the animation did. The text in `when`
// tells which round of a loop failed.
void ExpectAtRest(const Node& node, Vec2 position, Vec2 scale, const std::string& when) {
    EXPECT_LT((node.position - position).Length(), 0.01f)
        << when << ": at " << node.position.x << ", " << node.position.y;
    EXPECT_LT((node.scale - scale).Length(), 0.001f) << when << ": scale " << node.scale.x;
    EXPECT_FLOAT_EQ(node.opacity, 1) << when;
    EXPECT_FLOAT_EQ(node.rotation, 0) << when;
}
}

TEST_F(Screens, AScreenClosesExactlyOnceEvenWhileOpening) {
    TheStage().timeScale = 0;  // game time stands still; screens should open and close nevertheless
    // Relative to the centre, the panel covers x from -300 to 300 and y from -180 to 220. This
    // point lies outside it, but still on the overlay and on the ground button, which both fill
    // 1280 x 720.
    constexpr Vec2 BesidePanel{-500, 250};
    int tapsBelow = 0;
    Node& ground = Add(root, "ground", {}, {1280, 720});
    ground.Add<Button>().OnClick.Set([&] { ++tapsBelow; });
    for (double seconds : {0.0, 0.1, 0.3, 2.0}) {
        // The reference turns false once the node is gone, which the check after closing relies
        // on. The plain `popup` pointer must not be used after that.
        Ref<Node> screen = OpenScreen();
        int closedCount = 0;
        auto* popup = screen->Get<UIPopup>();
        popup->onClosed = [&] { ++closedCount; };
        Advance(seconds);
        if (seconds == 2.0) {
            ExpectAtRest(*screen->Find("popup"), {0, 20}, {1, 1}, "open");
            ExpectAtRest(*screen->Find("button"), {30, -100}, {1, 1}, "open");
        }
        Tap(BesidePanel);
        EXPECT_EQ(tapsBelow, 0) << "the overlay should block taps on what is below";
        popup->HidePopup();
        // The second call comes while the screen is already closing and must not run onClosed
        // again.
        popup->HidePopup();
        Advance(0.15);
        EXPECT_FALSE(screen);
        EXPECT_EQ(closedCount, 1) << "closed after " << seconds << " s";
        Tap(BesidePanel);
        // Reads the count and resets it, so that the next round starts from zero.
        EXPECT_EQ(std::exchange(tapsBelow, 0), 1) << "an overlay that is fading out should not block taps";
        Advance(1);
        EXPECT_FALSE(root.Find("veil"));
    }
}

TEST_F(Screens, OnlyTheTopmostRibbonAndTopBarAreVisible) {
    const std::string Ribbon = "title-ribbon", TopBar = "mini-top-bar", Tabs = "tabs";
    for (const std::string& header : {Ribbon, TopBar, Tabs})
        for (double pause : {0.0, 0.1, 2.0}) {  // before the upper screen opens and after it closes
            Node& below = OpenScreen(header.c_str());
            // A covered ribbon or tabs are hidden with their whole screen, a covered top bar on its own.
            Node& covered = header == TopBar ? *below.Find(TopBar) : below;
            // The lower screen stays open while three others open and close above it one after the
            // other, so it has to reappear each time. When the header is the tabs, they are simply
            // tried twice.
            for (const std::string& content : {header, Tabs, std::string("picture")}) {
                Advance(pause);
                Node& above = OpenScreen(content.c_str());
                Advance(2);
                // A ribbon would stick out behind tabs, too.
                const bool isHidden = content == header || (header == Ribbon && content == Tabs);
                EXPECT_FLOAT_EQ(covered.opacity, isHidden ? 0 : 1)
                    << header << " below " << content << ", pause " << pause;
                EXPECT_FLOAT_EQ(above.opacity, 1) << content << ", pause " << pause;
                above.Get<UIPopup>()->HidePopup();
                Advance(pause);
            }
            Advance(2);
            EXPECT_FLOAT_EQ(covered.opacity, 1) << header << ", pause " << pause;
            below.Get<UIPopup>()->HidePopup();
            Advance(1);
        }
}

TEST_F(Screens, CoveredScreensReappearEvenAfterQuickClosing) {
    for (double seconds = 0; seconds < 2; seconds += 0.15) {
        Node& below = OpenScreen("title-ribbon");
        Node& topBar = Add(below, "mini-top-bar");
        Advance(2);
        std::vector<Node*> above;
        for (int i = 0; i < 2; ++i) {
            above.push_back(&OpenScreen("title-ribbon"));
            Add(*above.back(), "mini-top-bar");
            Advance(seconds);
        }
        // Closes the topmost screen first. With short pauses, the screens may still be opening
        // when they are told to close.
        for (Node* screen : above | std::views::reverse) {
            screen->Get<UIPopup>()->HidePopup();
            Advance(0.2);
        }
        Advance(2);
        // The screen and its top bar are hidden separately. If either of them stays at 0, the
        // product is 0 as well.
        EXPECT_FLOAT_EQ(below.opacity * topBar.opacity, 1) << "with pauses of " << seconds << " s";
        below.Get<UIPopup>()->HidePopup();
        Advance(1);
    }
}

TEST_F(Screens, AScreenThatIsNotVisibleYetIgnoresTaps) {
    TheStage().preload = [](Node&) { return 0.0f; };  // its pictures are still loading
    int presses = 0;
    OpenScreen().Find("button")->Get<Button>()->OnClick.Set([&] { ++presses; });
    Advance(0.05);
    for (int expected : {0, 1}) {  // after 0.4 s, the screen appears even without its pictures
        // The panel's {0, 20} plus the button's {30, -100} gives this position. The first tap
        // comes 0.05 s after opening and the second more than 2 s later, past the 0.4 s limit.
        Tap({30, -80});
        EXPECT_EQ(presses, expected);
        Advance(2);
    }
    TheStage().preload = {};
}

TEST_F(Screens, AnInterruptedEntranceLeavesEverythingInPlace) {
    Node& panel = Add(root, "panel");
    panel.SetActive(false);
    auto& entrances = panel.Add<EFPopupBtn>();
    // Covers each kind of entrance by its index, which assumes that the values of MoveType run
    // from 0 without gaps.
    size_t kinds = NamesOf(MoveType{}).size();
    for (size_t kind = 0; kind < kinds; ++kind) {
        // Each part gets a place of its own, such as {30, 5} for kind 3, and a scale other than 1.
        // An entrance that ends at a default place or size is thus noticed.
        Node& node = Add(panel, "part", {static_cast<float>(kind) * 10, 5});
        node.scale = {0.8f, 0.8f};
        entrances.Btn.emplace_back(node, static_cast<MoveType>(kind));
        entrances.Btn.back().duration = 0.2f;
    }
    auto expectAll = [&](const std::string& when) {
        for (size_t kind = 0; kind < kinds; ++kind)
            ExpectAtRest(*entrances.Btn[kind].ob, {static_cast<float>(kind) * 10, 5}, {0.8f, 0.8f},
                         when + ", " + std::string(NamesOf(MoveType{})[kind]));
        ExpectAtRest(panel, {}, {1, 1}, when);
    };
    for (double seconds : {0.0, 0.05, 0.15, 0.3, 0.6, 1.0}) {
        panel.SetActive(true);
        Advance(seconds);
        panel.SetActive(false);
        // No time passes between hiding and this check, so hiding itself has to put the parts
        // back. Otherwise, the next entrance would take a half-finished position for the place to
        // return to.
        expectAll("hidden after " + std::to_string(seconds));
        panel.SetActive(true);
        Advance(seconds);
        // After the short pauses, the first entrance is still running when this event starts it
        // again.
        EventDispatcher.Dispatch(EventName::MoreGemIAP);  // replays the entrances
        Advance(2);
        expectAll("replayed after " + std::to_string(seconds));
        panel.SetActive(false);
    }
    panel.SetActive(true);
    Advance(2);
    EventDispatcher.Dispatch(EventName::HideCombo);  // fades out the parts that can fade
    Advance(0.3);
    EXPECT_FALSE(panel.IsActive()) << "the panel should be inactive once a part has faded out";
}

// A popup moves its button to make room for a price, which may appear while the button is still sliding in.
TEST_F(Screens, AButtonCanBeMovedWhileItSlidesIn) {
    // The first shift comes 0.05 s into the entrance and the second at 0.75 s. Both must add up:
    // 30 + 60 + 60 = 150. An entrance that kept writing positions computed at its start would
    // swallow the first shift.
    Node& button = *OpenScreen().Find("button");
    for (double seconds : {0.05, 0.7}) {
        Advance(seconds);
        button.position.x += 60;
    }
    Advance(2);
    ExpectAtRest(button, {150, -100}, {1, 1}, "in the end");
}

TEST_F(Screens, ButtonsReturnToTheirSizeAfterQuickTaps) {
    for (const char* kind : {"Button", "UIButtonHandle", "UIButtonClickHandle", "UIClickHandle"}) {
        Node& node = Add(root, kind);
        node.scale = {0.5f, 0.5f};
        // Creates the component by its name. The cast to a reference throws if that component
        // isn't a Button, so all four kinds have to derive from it.
        auto& button = dynamic_cast<Button&>(node.Add(kind));
        int clicks = 0;
        button.OnClick.Set([&] { ++clicks; });
        TheInput().Down({});
        Advance(0.1);
        EXPECT_NE(node.scale, (Vec2{0.5f, 0.5f})) << kind << " should react to a press";
        TheInput().Up({});
        // These taps follow without a pause, while the node may still be springing back. A button
        // that took its current size for its normal one would end up at a wrong scale.
        Tap({});
        Tap({});
        Advance(1);
        ExpectAtRest(node, {}, {0.5f, 0.5f}, kind);
        EXPECT_EQ(clicks, 3) << kind;
        // All kinds are tested at the same place, so the old node has to go before the next one is
        // added.
        node.Remove();
    }
}

TEST_F(Screens, AButtonTappedAsItBeginsToPulseDoesNotKeepShrinking) {
    Node& node = Add(root, "button");
    node.Add<Button>();
    node.Add("UIEffectButton");  // pulses from 1.5 seconds on
    Advance(1.45);
    // The press lasts from 1.45 s to 1.55 s, so the pulse begins in the middle of it.
    TheInput().Down({});
    Advance(0.1);
    TheInput().Up({});
    Advance(1);
    // Samples the scale for five seconds, since a shrinkage that adds up with each pulse shows
    // only after a while.
    for (int i = 0; i < 50; ++i) {
        Advance(0.1);
        ASSERT_GT(node.scale.x, 0.99f);
    }
}

TEST_F(Screens, APictureThatFliesAwayReturnsToItsPlace) {
    Node& picture = Add(root, "gem", {40, -60});
    picture.SetActive(false);
    auto& effect = picture.Add<CoinGemEffect>();
    int landed = 0;
    auto done = [&] { ++landed; };
    for (int round = 0; round < 2; ++round) {
        effect.JumpEffect({300, 300}, done);
        Advance(0.4);
        EXPECT_TRUE(picture.IsActive());
        // Both flights share one callback, and the count must be 1 afterwards: the replaced flight
        // must not report a landing. The second round shows that the picture can fly again after
        // it was hidden.
        effect.JumpEffect({0, 0}, {300, 300}, done);  // replaces the first flight
        Advance(1.9);
        EXPECT_EQ(std::exchange(landed, 0), 1);
        EXPECT_FALSE(picture.IsActive());
        ExpectAtRest(picture, {40, -60}, {1, 1}, "landed");
    }
    effect.FadEffect(/*y=*/100, done);
    Advance(1);
    EXPECT_EQ(landed, 1);
    ExpectAtRest(picture, {40, -60}, {1, 1}, "faded");
}

// A booster with a tutorial stays locked in the shop until the tutorial has stored `tutorialKey`. The speed booster
// also unlocks when the player wins the level with its tutorial. "6-1" is the first star of level 6.
TEST_F(Screens, TheShopSaysWhatABoosterDoesOrWhenItUnlocks) {
    constexpr int NoFire = 0, Speed = 3, MoreGuests = 6;  // for ShowInforBoost(), which counts from 0
    struct Case {
        int booster, currentLevel;
        const char* tutorialKey;
        const char* explanation;
    };
    GameSetting = {};
    GameSetting.IDWorldMap = 1;
    GameSetting.LevBossterNofire = 6;
    GameSetting.UnlockBoostSpeed = 8;
    Node& bubble = Add(root, "bubble");
    auto& text = bubble.Add<Text>();
    auto& info = bubble.Add<UIPopupInfo>();
    info.txtContent = text;
    // The first case is far past level 6 but has no stored key, so the booster is still locked.
    // The second is only at level 1, but its key unlocks it. Speed is locked at level 8, its own
    // tutorial level, and unlocked at 9 without a key.
    for (auto [booster, currentLevel, tutorialKey, explanation] :
         {Case{NoFire, 20, "", "From level 6-1"},
          {NoFire, 1, "UnlockNofire", "Nothing burns during the whole level."},
          {Speed, 8, "", "From level 8-1"},
          {Speed, 9, "", "The chef runs faster until the level ends."},
          {MoreGuests, 1, "", "Three more guests come in after the last one."}}) {
        Storage().SetInt("Levels1", currentLevel);
        if (*tutorialKey) Storage().SetInt(tutorialKey, 1);
        info.ShowInforBoost(booster);
        EXPECT_EQ(text.PlainText(), explanation);
        // A key left behind would unlock the booster in later cases.
        if (*tutorialKey) Storage().DeleteKey(tutorialKey);
    }
    Storage().DeleteKey("Levels1");
    GameSetting = {};
}

TEST_F(Screens, AStoryTypesWholeCharactersAndColouredWords) {
    Node& page = Add(root, "page");
    Node& next = Add(root, "next");
    page.SetActive(false);
    auto& text = page.Add<Text>();
    auto& typing = page.Add<UIEffect>();
    typing.btnNext = next;
    // Six characters are visible: two letters, a space and the three letters of the coloured word.
    // The count thus goes 1, 2, 3 and jumps to 6. Tags don't count, and an accented letter counts
    // once although it takes several bytes.
    text.SetText("Đã <color=#ff0000>phở</color>");
    for (int opened = 0; opened < 2; ++opened) {
        page.SetActive(true);
        EXPECT_FALSE(next.IsActive());
        Advance(0.29);  // typing starts after 0.3 s
        EXPECT_EQ(text.visibleCharacters, 0);
        std::set<int> visibleCounts;
        for (int step = 0; step < 20; ++step) {
            // The first step passes 0.3 s, so 0 is no longer among the counts. Twenty steps are a
            // third of a second, enough for the whole text.
            Advance(1 / 60.0);
            visibleCounts.insert(text.visibleCharacters);
        }
        EXPECT_EQ(visibleCounts, (std::set<int>{-1, 1, 2, 3, 6}))  // -1: all
            << "the coloured word should appear at once";
        EXPECT_TRUE(next.IsActive());
        page.SetActive(false);
    }
}
