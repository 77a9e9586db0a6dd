/*
 * Feeds touches to the shared input and checks which buttons are clicked and how lists scroll.
 * Buttons from MakeButton append their names to `clicked`, in the order of the clicks, and Tap
 * returns and empties that record. After the touches, a test steps the stage or advances the time
 * before it looks at the result. Positions are in canvas units with y pointing up, and sizes
 * extend equally to both sides of a node's position.
 */
#include <gtest/gtest.h>

#include <string>
#include <utility>

#include "platform/draw/Clip.h"
#include "platform/motion/Tween.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/ScrollView.h"
#include "support/EmptyStage.h"

namespace {
class InputTest : public EmptyStage {
  protected:
    Button& MakeButton(Node& parent, const std::string& name, Vec2 position, Vec2 size = {100, 100}) {
        Node& node = parent.AddChild(name);
        node.position = position;
        node.size = size;
        auto& button = node.Add<Button>();
        button.OnClick.Add([this, name] { clicked += name + " "; });
        return button;
    }
    std::string Tap(Vec2 position) {
        TheInput().Down(position);
        TheInput().Up(position);
        TheStage().Step();
        // Empties the record, so that the next tap doesn't report these clicks again.
        return std::exchange(clicked, "");
    }
    std::string clicked;
};
}

TEST_F(InputTest, TheTopmostButtonGetsTheTap) {
    auto& low = MakeButton(root, "low", {});
    auto& high = MakeButton(root, "high", {30, 0});  // drawn above "low", because it is added later
    EXPECT_EQ(Tap({0, 0}), "high ");
    // "low" reaches from x -50 to 50 and "high" from -20 to 80, so only "low" is hit here.
    EXPECT_EQ(Tap({-45, 0}), "low ");
    low.node().order = 5;
    EXPECT_EQ(Tap({0, 0}), "low ");
    // The layer counts before the order, so "high" wins although the order of "low" is 5.
    high.node().layer = 1;
    EXPECT_EQ(Tap({0, 0}), "high ");
    high.passesThrough = true;
    EXPECT_EQ(Tap({0, 0}), "high low ");
    high.interactable = false;
    high.passesThrough = false;
    EXPECT_EQ(Tap({0, 0}), "");  // a button that isn't interactable still blocks the tap
    high.node().SetActive(false);
    EXPECT_EQ(Tap({0, 0}), "low ");
    low.node().Add<TouchGroup>().ignoresTouch = true;
    EXPECT_EQ(Tap({0, 0}), "");
}

TEST_F(InputTest, ClipsAndBlockersStopTaps) {
    Node& window = root.AddChild("window");
    window.size = {200, 100};
    window.Add<Clip>();
    MakeButton(window, "inside", {0, 0});
    // Reaches from y 50 to 150, while the window ends at 50, so the clip hides all of it.
    MakeButton(window, "outside", {0, 100});
    EXPECT_EQ(Tap({0, 10}), "inside ");
    EXPECT_EQ(Tap({0, 100}), "");

    root.AddChild("overlay").Add<Blocker>();  // without a size, it covers the whole screen
    EXPECT_EQ(Tap({0, 10}), "");
    // Nothing else is at this position, so the target must be the blocker.
    EXPECT_NE(TheInput().TopmostTargetAt({500, 300}), nullptr);
}

TEST_F(InputTest, AButtonMayRemoveItself) {
    Button& first = MakeButton(root, "first", {});
    // Set replaces the handler from MakeButton, so "first" doesn't appear in the result.
    first.OnClick.Set([&] {
        // Removes the button's own node while OnClick still has a second handler to call.
        for (Node* node : root.Children()) node->Remove();
    });
    first.OnClick.Add([this] { clicked += "second handler "; });
    EXPECT_EQ(Tap({0, 0}), "second handler ");
    EXPECT_EQ(root.ChildCount(), 0);
}

TEST_F(InputTest, DraggingScrollsWithoutClicking) {
    Node& window = root.AddChild("window");
    window.size = {300, 200};
    Node& content = window.AddChild("content");
    content.size = {300, 500};  // 300 units taller than the window: its y can be -150 to 150
    auto& view = window.Add<ScrollView>();
    view.SetScrollFraction({0, 0});
    const Node& row = MakeButton(content, "row", {0, 200}).node();  // at y 50 in the window: the content is at -150
    EXPECT_EQ(Tap({0, 50}), "row ");

    // At first, the flicked list is too fast for the player to aim at the row.
    for (auto [secondsAfterFlick, pressed] : {std::pair{0.25, "row "}, {0.0, ""}}) {
        // Lets the list come to rest after the previous round.
        Advance(1);
        view.SetScrollFraction({0, 0});
        TheInput().Down({0, 50});
        for (float y = 50; y <= 110; y += 10) TheInput().Move({0, y});
        TheStage().Step();
        EXPECT_NEAR(content.position.y, -150 + 50, 1);  // the first 10 units are too short to count as a drag
        TheInput().Up({0, 110});
        TheStage().Step();
        EXPECT_EQ(clicked, "");
        // The 50 units of the drag are 50 / 300 of the way. The list may already have glided
        // further.
        EXPECT_GE(view.ScrollFraction().y, 50.0f / 300);
        Advance(secondsAfterFlick);
        const float glidedTo = content.position.y;
        TheStage().Step();
        EXPECT_GT(content.position.y, glidedTo + 1);
        // The row has moved with the list, so its position is read again.
        TheInput().Down(row.CanvasPosition());
        TheStage().Step();
        const float touchedAt = content.position.y;
        Advance(0.1);
        EXPECT_EQ(content.position.y, touchedAt) << "a touch should stop a gliding list, also on a button";
        TheInput().Up(row.CanvasPosition());
        TheStage().Step();
        // After 0.25 s the list is slow enough for the touch to press the row as well. Right after
        // the flick, the touch only stops the list.
        EXPECT_EQ(std::exchange(clicked, ""), pressed);
    }
    bool mayBuy = false;
    row.Get<Button>()->OnClick.Add([&] { mayBuy = !TheInput().isStrayTap; });
    EXPECT_EQ(Tap(row.CanvasPosition()), "row ");
    EXPECT_TRUE(mayBuy) << "the touch that stopped the list was no tap";
    view.SetScrollFraction({0, 0});
    TheInput().Down({0, 50});
    for (float y = 50; y <= 110; y += 10) TheInput().Move({0, y});
    // The finger rests before it lifts, so the speed of the drag must be forgotten.
    Advance(0.3);
    TheInput().Up({0, 110});
    Advance(0.3);
    EXPECT_NEAR(content.position.y, -150 + 50, 1)
        << "a list that the finger has held still should stay there";
    view.SetScrollFraction({0, 1});
    EXPECT_FLOAT_EQ(content.position.y, 150);
    content.position.y = 0;
    // The fraction follows from the content's position, even if other code has set it: (0 + 150) /
    // 300 = 0.5.
    EXPECT_NEAR(view.ScrollFraction().y, 0.5, 0.01);
    TheInput().Wheel({0, 0}, {0, 100});  // more than enough to reach the top
    TheStage().Step();
    EXPECT_NEAR(view.ScrollFraction().y, 0, 0.01);
}

TEST_F(InputTest, ScrollViewsOvershootOnlyIfAllowed) {
    Node& window = root.AddChild("window");
    window.size = {300, 200};
    window.AddChild("content").size = {300, 500};
    auto& view = window.Add<ScrollView>();  // starts at the top, so dragging down pulls the content beyond its end
    for (bool isElastic : {true, false}) {
        view.elastic = isElastic;
        TheInput().Down({0, 50});
        for (float y = 50; y >= -60; y -= 10) TheInput().Move({0, y});
        TheStage().Step();
        // 0 is the top, so a negative fraction means that the content was pulled past it.
        EXPECT_EQ(view.ScrollFraction().y < 0, isElastic);
        TheInput().Up({0, -60});
        Advance(2);
        EXPECT_EQ(view.ScrollFraction().y, 0);
    }
}

TEST_F(InputTest, AListThatWasFlickedToItsEndTakesTapsAtOnce) {
    Node& window = root.AddChild("window");
    window.size = {300, 200};
    Node& content = window.AddChild("content");
    content.size = {300, 500};
    auto& view = window.Add<ScrollView>();
    MakeButton(content, "row", {0, 200});
    for (bool isElastic : {true, false}) {
        view.elastic = isElastic;
        // Only 30 units from the top, so the drag of 110 units runs into the end.
        view.SetScrollFraction({0, 0.1f});
        TheInput().Down({0, 50});
        for (float y = 50; y >= -60; y -= 20) TheInput().Move({0, y});
        TheInput().Up({0, -50});
        Advance(0.1);
        // If the list still counted as gliding, this touch would only stop it. At the top, the row
        // reaches from y 0 to 100, so the tap hits it even if the list is still slightly past its
        // end.
        EXPECT_EQ(Tap({0, 50}), "row ") << (isElastic ? "elastic" : "not elastic");
    }
}

TEST_F(InputTest, AListScrollsToARowEvenBeforeItsPopupGrows) {
    // As at the start of a popup's animation. All canvas positions in the window now coincide, so
    // ScrollTo can't rely on them.
    root.scale = {0, 0};
    Node& window = root.AddChild("window");
    window.size = {300, 200};
    Node& content = window.AddChild("content");
    content.size = {300, 500};
    Node& row = content.AddChild("row");
    row.position.y = 200;  // near the top
    auto& view = window.Add<ScrollView>();
    // Starts at the bottom, where the row is at 150 + 200 = 350, far above the window's upper edge
    // at 100.
    view.SetScrollFraction({0, 1});
    view.ScrollTo(row);
    EXPECT_EQ(view.ScrollFraction().y, 0);
}

TEST_F(InputTest, SeveralFingersCanTapAtOnce) {
    MakeButton(root, "left", {-100, 0});
    MakeButton(root, "right", {100, 0});
    // The last argument tells the fingers apart. The second goes down before the first lifts, so
    // the touches overlap.
    TheInput().Down({-100, 0}, 1);
    TheInput().Down({100, 0}, 2);
    TheInput().Up({-100, 0}, 1);
    TheInput().Up({100, 0}, 2);
    TheStage().Step();
    EXPECT_EQ(clicked, "left right ");
}

TEST_F(InputTest, ATapAtTheEdgeOfAButtonThatShrinksWhenPressedCounts) {
    MakeButton(root, "price", {});
    // Just 1 unit inside the edge at 50. Once the pressed button has shrunk, the finger is outside
    // of what is drawn.
    TheInput().Down({0, 49});
    Advance(0.2f);
    TheInput().Up({0, 49});
    TheStage().Step();
    EXPECT_EQ(clicked, "price ");
}

TEST_F(InputTest, TwoFingersOrALongPressAndATapBuyOnlyOnce) {
    TheInput().CancelTouches();  // forgets the taps of earlier tests
    int purchases = 0;
    // Counts a click only if it isn't stray.
    MakeButton(root, "price", {}).OnClick.Set([&] { purchases += !TheInput().isStrayTap; });
    TheInput().Down({-20, 0}, 1);
    TheInput().Down({20, 0}, 2);
    TheInput().Up({-20, 0}, 1);
    TheInput().Up({20, 0}, 2);
    Advance(1);
    // Both fingers tapped the button, but only one of them may buy.
    EXPECT_EQ(purchases, 1);

    TheInput().Down({});
    Advance(0.8f);
    TheInput().Up({});
    Advance(0.1f);
    // Comes 0.1 s after the long press ended but 0.9 s after it began, so comparing only the
    // starts of the touches could miss that they belong together.
    Tap({});
    EXPECT_EQ(purchases, 2);
}

TEST_F(InputTest, ReportsEveryFingerThatIsDown) {
    TheInput().Down({10, 0}, 1);
    TheInput().Down({-10, 0}, 4);
    TheInput().Move({-30, 0}, 4);
    TheStage().Step();
    EXPECT_TRUE(TheInput().IsDown());
    auto touches = TheInput().ActivePointers();
    ASSERT_EQ(touches.size(), 2u);
    // The finger that went down second, at the position of its last Move.
    EXPECT_EQ(touches[1].position.x, -30);
    TheInput().Up({10, 0}, 1);
    TheInput().Up({-30, 0}, 4);
    TheStage().Step();
    EXPECT_FALSE(TheInput().IsDown());
}

TEST_F(InputTest, ATouchThatEndsElsewhereOrNeverPressesNothing) {
    MakeButton(root, "left", {-100, 0});
    MakeButton(root, "right", {100, 0});
    TheInput().Down({-100, 0});
    TheInput().Up({100, 0});  // without a Move on the way
    TheStage().Step();
    EXPECT_EQ(clicked, "");
    for (const Vec2 next : {Vec2{100, 0}, Vec2{-100, 0}}) {
        // The next Down comes from the same finger while the input still considers it down. Only
        // the new tap may click, whether on the other button or on the same one.
        TheInput().Down({-100, 0});  // its Up gets lost
        TheStage().Step();
        EXPECT_EQ(Tap(next), next.x > 0 ? "right " : "left ");
    }
}
