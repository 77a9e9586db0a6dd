/*
 * Drives the game's window with made-up SDL events and checks the canvas, the first window size,
 * the background state, redrawing, closing and the debug window. The helpers of the fixture fill
 * in an event, push it and let the window handle it at once, so that a test can check the effect
 * on its next line. Window, device and settings are global, so changes have to be undone for later
 * tests. The fixture restores the window size and the settings, while the tests themselves reset
 * the callbacks and flags of the device.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/device/Window.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Text.h"
#include "support/EmptyStage.h"

namespace {
class WindowTest : public EmptyStage {
  protected:
    WindowTest() { TheWindow().Open(1280, 720); }
    // Handling the events here keeps those still queued, such as any from reopening the window,
    // from reaching the next test.
    ~WindowTest() override {
        TheWindow().Open(1280, 720);
        TheWindow().HandleEvents();
        TheSettings() = previousSettings;
    }
    // This copy is made before the test body runs, so it holds the settings from before any change
    // by the test.
    Settings previousSettings = TheSettings();
    // SDL copies the event into its queue, so a local one will do. Events that were queued earlier
    // are handled in the same call.
    static void Send(SDL_Event event) {
        SDL_PushEvent(&event);
        TheWindow().HandleEvents();
    }
    // Fills in the button part of the event, so it suits only presses and releases. SDL counts x
    // and y from the top left of the window, with y growing downwards.
    static void SendMouse(Uint32 type, int x, int y) {
        SDL_Event event{};
        event.type = type;
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = x;
        event.button.y = y;
        Send(event);
    }
    // Sends no release of the key. Only isRepeat tells a held key from a new press.
    static void PressKey(SDL_Keycode key, bool isRepeat = false) {
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.repeat = isRepeat;
        event.key.keysym.sym = key;
        Send(event);
    }
};
}

TEST_F(WindowTest, TheCanvasFollowsTheShapeOfTheWindow) {
    struct Case {
        int width, height;  // of the window, in pixels
        Vec2 canvas;        // the expected size: at least 1280 x 720, at most 1600 wide
    };
    // The canvas takes the window's proportions within its limits. 1200 x 600 is 2:1, so a height
    // of 720 gives a width of 1440. 1024 x 768 is 4:3, so a width of 1280 gives a height of 960.
    // 1600 x 400 would need a width of 2880, which is cut to 1600.
    for (const Case& testCase :
         {Case{1280, 720, {1280, 720}}, Case{960, 540, {1280, 720}}, Case{1200, 600, {1440, 720}},
          Case{1024, 768, {1280, 960}}, Case{1600, 400, {1600, 720}}}) {
        SCOPED_TRACE("in a window " + std::to_string(testCase.width) + " pixels wide");
        TheWindow().Open(testCase.width, testCase.height);
        EXPECT_NEAR(TheDevice().canvasSize.x, testCase.canvas.x, 1);
        EXPECT_NEAR(TheDevice().canvasSize.y, testCase.canvas.y, 1);
        TheStage().Step();
        auto& button = root.AddChild("corner").Add<Button>();
        button.node().size = {100, 100};
        // The canvas has its origin in the middle and y grows upwards, so minus half its size is
        // the lower left corner. Adding 50, half the button's size, makes the button touch both
        // edges.
        button.node().position = TheDevice().canvasSize * -0.5f + Vec2{50, 50};
        bool pressed = false;
        button.OnClick.Add([&] { pressed = true; });
        // The widest canvas is 1600 x 720. In a window of 1600 x 400, it is 889 pixels wide, between two margins.
        int margin = testCase.width == 1600 ? (1600 - 889) / 2 : 0;
        // Clicks 5 pixels from the left and lower edges of the canvas. In the widest window, the
        // margin is 355, so x is 360; a click that ignored the margin would miss the button.
        SendMouse(SDL_MOUSEBUTTONDOWN, margin + 5, testCase.height - 5);
        SendMouse(SDL_MOUSEBUTTONUP, margin + 5, testCase.height - 5);
        TheStage().Step();
        EXPECT_TRUE(pressed) << "a click in the corner should reach the button";
        // The click handler refers to pressed, which ends with this pass, and the next case adds a
        // button of its own.
        button.node().Remove();
    }
}

TEST(WindowSize, OnlyTheDefaultGrowsWithTheScreen) {
    constexpr Vec2 Default{0, 0}, FullHd{1920, 1040}, FourK{3840, 2160}, Laptop{1366, 700};
    struct Case {
        Vec2 requested;
        std::optional<Vec2> room;
        Vec2 expected;
    };
    // A request of 0 x 0 stands for the default of 1280 x 720, which doubles on the 3840 x 2160
    // screen. An explicit size is never enlarged, but it shrinks in proportion if it doesn't fit:
    // 1400 x 1400 in a height of 700 is halved to 700 x 700. Without a known room, the size stays
    // as it is.
    for (auto [requested, room, expected] :
         {Case{Default, FullHd, {1280, 720}}, Case{Default, FourK, {2560, 1440}},
          Case{Default, std::nullopt, {1280, 720}}, Case{{1280, 720}, FourK, {1280, 720}},
          Case{{2560, 1440}, std::nullopt, {2560, 1440}}, Case{{1400, 1400}, Laptop, {700, 700}}}) {
        SCOPED_TRACE(testing::Message() << requested.x << " x " << requested.y << " requested");
        const Vec2 size = Window::InitialSize(requested, room);
        EXPECT_NEAR(size.x, expected.x, 0.01);
        EXPECT_NEAR(size.y, expected.y, 0.01);
    }
}

TEST_F(WindowTest, GoesToTheBackgroundWhenMinimisedOrBehindAnotherWindow) {
    std::string events;
    TheDevice().onBackgroundChange.emplace_back([&](bool isAway) { events += isAway ? "away " : "back "; });
    auto send = [](SDL_WindowEventID event) {
        SDL_Event sent{};
        sent.type = SDL_WINDOWEVENT;
        sent.window.event = static_cast<Uint8>(event);
        Send(sent);
    };
    // The callback hears only of changes, so minimising after the loss of focus adds no second
    // "away".
    for (auto event : {SDL_WINDOWEVENT_FOCUS_LOST, SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED})
        send(event);
    EXPECT_EQ(events, "away ") << "should stay in the background if it reappears behind another window";
    send(SDL_WINDOWEVENT_FOCUS_GAINED);
    EXPECT_EQ(events, "away back ");
    EXPECT_TRUE(SDL_IsScreenSaverEnabled()) << "a game that was put aside must not drain the battery";

    SDL_Event mouseMove{};
    mouseMove.type = SDL_MOUSEMOTION;
    // Waiting for the player counts as being away even though the window has the focus. A mouse
    // move ends that, but it doesn't end an absence that began with the loss of focus.
    TheWindow().WaitForPlayer();
    EXPECT_EQ(events, "away back away ");
    Send(mouseMove);
    EXPECT_EQ(events, "away back away back ");
    send(SDL_WINDOWEVENT_FOCUS_LOST);
    TheWindow().WaitForPlayer();
    Send(mouseMove);
    EXPECT_TRUE(TheWindow().IsInBackground())
        << "the mouse may pass over the game while another window is in use";
    send(SDL_WINDOWEVENT_FOCUS_GAINED);
    // The callback refers to the local string events, so it must go before the test returns.
    TheDevice().onBackgroundChange.pop_back();
}

TEST_F(WindowTest, UnchangedScenesAreNotRedrawn) {
    Node& node = root.AddChild("clock");
    auto& clock = node.Add<Text>();
    clock.SetText("0:10");
    // The second call must find nothing to draw, which also means that no earlier change is left
    // over to hide a missed one in the next check.
    auto expectOneFrameAfter = [&](const char* change) {
        EXPECT_TRUE(TheWindow().DrawIfChanged()) << "should draw after " << change;
        EXPECT_FALSE(TheWindow().DrawIfChanged()) << "should not draw again after " << change;
    };
    expectOneFrameAfter("a new text");
    node.position.x = 5;
    expectOneFrameAfter("a move");
    // With the width unchanged, a check that compared only sizes and positions would miss this.
    clock.SetText("0:01");  // takes the same width
    expectOneFrameAfter("a changed text");
    TheWindow().CaptureFrame();  // draws a frame without showing it
    expectOneFrameAfter("a screenshot");
    // The scene is the same here, but what the window showed may be lost.
    SDL_Event exposed{};
    exposed.type = SDL_WINDOWEVENT;
    exposed.window.event = SDL_WINDOWEVENT_EXPOSED;
    Send(exposed);
    expectOneFrameAfter("another window has covered this one");
}

TEST_F(WindowTest, GoesToTheBackgroundWhenClosed) {
    std::string events;
    TheDevice().onBackgroundChange.emplace_back([&](bool isAway) { events += isAway ? "away " : "back "; });
    SDL_Event event{};
    event.type = SDL_QUIT;
    Send(event);
    EXPECT_EQ(events, "away ");
    EXPECT_TRUE(TheDevice().isQuitRequested);
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_FOCUS_GAINED;  // so that later tests find the game in the foreground
    Send(event);
    // The fixture doesn't restore this flag.
    TheDevice().isQuitRequested = false;
    TheDevice().onBackgroundChange.pop_back();
}

// A level keeps the window open at first. That must never keep the system from ending the game.
TEST_F(WindowTest, ALevelCanKeepOnlyAPresentPlayersWindowOpen) {
    SDL_Event close{}, focusLost{}, focusGained{}, quit{};
    for (auto [event, kind] : {std::pair{&close, SDL_WINDOWEVENT_CLOSE},
                               {&focusLost, SDL_WINDOWEVENT_FOCUS_LOST},
                               {&focusGained, SDL_WINDOWEVENT_FOCUS_GAINED}}) {
        // The events must be complete before the cases below are built, because each case stores
        // copies of them.
        event->type = SDL_WINDOWEVENT;
        event->window.event = static_cast<Uint8>(kind);
    }
    quit.type = SDL_QUIT;
    struct Case {
        const char* description;
        bool levelKeepsOpen, hasWaited;
        std::vector<SDL_Event> events;
        bool closes;
    };
    for (const Case& test : {Case{"in a level", true, false, {close}, false},
                             Case{"outside a level", false, false, {close}, true},
                             Case{"in a level that has waited for the player", true, true, {close}, false},
                             Case{"while another window has the focus", true, false, {focusLost, close}, true},
                             Case{"by the system", true, false, {quit}, true}}) {
        SCOPED_TRACE(test.description);
        TheDevice().keepsWindowOpen = [&] { return test.levelKeepsOpen; };
        // This puts the game in the background while the window keeps the focus. The close event
        // itself must then count as a sign of the player, so the level may still refuse it.
        if (test.hasWaited) TheWindow().WaitForPlayer();
        for (const SDL_Event& event : test.events) Send(event);
        EXPECT_EQ(TheDevice().isQuitRequested, test.closes);
        EXPECT_EQ(TheWindow().IsInBackground(), test.closes)
            << "progress is saved on the way to the background";
        TheDevice().isQuitRequested = false;
        Send(focusGained);  // so that the next case begins afresh
    }
    // The last callback refers to a case that no longer exists after the loop.
    TheDevice().keepsWindowOpen = {};
}

TEST_F(WindowTest, F1OpensTheDebugWindowOnlyIfAllowed) {
    auto isDebugWindowShown = [] {  // it covers the pixel at (100, 100), but not the one in the corner
        Pixels frame = TheWindow().CaptureFrame();
        // Each pixel takes four bytes and a row has 1280 pixels, so the pixel at (100, 100) starts
        // at byte 512400. Only the first byte of each pixel is compared. The index relies on the
        // window size that the fixture sets.
        return frame.rgba[(100 * 1280 + 100) * 4] != frame.rgba[0];
    };
    PressKey(SDLK_F1);
    EXPECT_FALSE(isDebugWindowShown());
    TheSettings().testerTools = true;
    PressKey(SDLK_F1);
    PressKey(SDLK_F1, /*isRepeat=*/true);
    EXPECT_TRUE(isDebugWindowShown()) << "a key that is held down should switch only once";
    TheWindow().RecreateContext();  // closes the debug window
    PressKey(SDLK_F1);
    EXPECT_TRUE(isDebugWindowShown());
    PressKey(SDLK_F1);
    EXPECT_FALSE(isDebugWindowShown());
    // A debug window left behind would make DrawIfChanged draw every time and so break the test of
    // unchanged scenes.
    TheWindow().RecreateContext();  // while a debug window exists, even a hidden one, every frame is drawn
}
