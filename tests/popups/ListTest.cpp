// Tabs and a list with a scroll bar, in a screen loaded from tests/scenes/list.json.
#include <gtest/gtest.h>

#include <algorithm>
#include <set>
#include <string>

#include "platform/device/Window.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/ScrollView.h"
#include "popups/Tabs.h"
#include "support/Playthrough.h"

namespace {
constexpr const char* ListScene = "../../../tests/scenes/list";  // relative to the game's own scenes

// In a node's bounds, y grows upwards, so the origin is at the lower edge and adding the size
// leads to the upper one. The result is in canvas coordinates, so that nodes with different
// parents can be compared.
float TopEdge(const Node& node) {
    Rect bounds = node.Bounds();
    return (node.ToCanvas() * (bounds.origin + bounds.size)).y;
}
float BottomEdge(const Node& node) { return (node.ToCanvas() * node.Bounds().origin).y; }

// A list of 20 rows with a scroll bar.
struct LongList : Playthrough {
    // The base class loads the scene first, then the members below find their nodes, and only then
    // does this body run, so it can already use list. It fills up the rows that the scene brings
    // along.
    LongList() : Playthrough({.scene = ListScene}) {
        while (list.ChildCount() < 20) list.AddChild("row").size = {900, 90};
        Advance(0.5s);
    }
    // Distances count downwards while y grows upwards, hence the subtraction. A negative distance
    // gives a point above the track.
    Vec2 OnTrack(float fromTop) const { return {track.CanvasPosition().x, TopEdge(track) - fromTop}; }

    ScrollView& rows = *Find<ScrollView>("rows");
    Node &list = *Find("content"), &track = *Find("scroll-track"), &thumb = *Find("scroll-thumb");
};
}  // namespace

TEST(ListTest, TheScrollBarFollowsTheLengthOfTheList) {
    Playthrough play({.scene = ListScene});
    play.Advance(0.5s);
    Node &viewport = *play.Find("rows"), &list = *play.Find("content"), &track = *play.Find("scroll-track"),
         &thumb = *play.Find("scroll-thumb");
    Node& first = list.Child(0);
    EXPECT_NEAR(TopEdge(first), TopEdge(viewport), 1);
    int taps = 0;
    first.Add<Button>().OnClick.Add([&] { ++taps; });
    play.Tap(first.name);
    EXPECT_EQ(taps, 1)
        << "a button in the list should receive taps, although the list itself scrolls by touch";
    float thumbLength = thumb.size.y;
    for (int row = 0; row < 6; ++row) list.AddChild("row").size = {900, 90};
    play.Advance(0.1s);
    EXPECT_NEAR(TopEdge(first), TopEdge(viewport), 1);
    EXPECT_NEAR(TopEdge(thumb), TopEdge(track), 1);
    EXPECT_LT(thumb.size.y, thumbLength);

    // The fraction runs from 0 at the top of the list to 1 at its end, against the direction of y
    // on the canvas.
    viewport.Get<ScrollView>()->SetScrollFraction({0, 1});  // to the end of the list
    play.Advance(0.1s);
    EXPECT_NEAR(BottomEdge(thumb), BottomEdge(track), 1);

    while (list.ChildCount() > 2) list.Child(2).Remove();
    // The list was scrolled to its end when the rows went, so it has to find its way back to the
    // top.
    play.Advance(2s);
    EXPECT_NEAR(TopEdge(first), TopEdge(viewport), 1);
    EXPECT_FALSE(thumb.IsActive()) << "there should be nothing to scroll: the whole list fits";
    EXPECT_EQ(track.opacity, 0);
    EXPECT_EQ(TheInput().TopmostTargetAt(track.CanvasPosition()), viewport.Get<ScrollView>())
        << "an invisible bar should take no taps";
}

TEST(ListTest, TheThumbStaysUnderThePointer) {
    LongList play;
    const float top = TopEdge(play.thumb);
    // The list is at its start, so a point 10 below the top of the track is on the thumb. The
    // thumb must move as far as the pointer, by 100.
    play.Drag(play.OnTrack(10), play.OnTrack(110));
    play.Advance(0.5s);
    EXPECT_NEAR(TopEdge(play.thumb), top - 100, 1);
    // This grips the thumb 10 below its upper edge again. At -200 the thumb stops at the top of
    // the track, and at 60 its edge is 50 lower: going beyond the end must not change where the
    // pointer holds it.
    TheInput().Down(play.OnTrack(110));
    for (float fromTop : {-200.f, 60.f}) {  // beyond the end and back
        TheInput().Move(play.OnTrack(fromTop));
        play.Advance(0.1s);
        EXPECT_NEAR(TopEdge(play.thumb), top - std::max(0.f, fromTop - 10), 1);
    }
    TheInput().Up(play.OnTrack(60));
}

TEST(ListTest, TapsOnTheTrackShowEachRow) {
    LongList play;
    const Vec2 nearEnd = play.OnTrack(play.track.size.y - 5);
    std::set<const Node*> seenRows;  // as a whole, not cut off at an edge
    // Notes the rows that are entirely within the viewport, give or take 1. If a tap scrolled by
    // more than what is shown, some row would never get into the set.
    auto look = [&] {
        for (const Node* row : play.list.Children())
            if (TopEdge(*row) < TopEdge(play.rows.node()) + 1 &&
                BottomEdge(*row) > BottomEdge(play.rows.node()) - 1)
                seenRows.insert(row);
    };
    look();
    for (int taps = 0; taps < 10; ++taps) {  // the last ones hit the thumb, which has arrived there
        play.Tap(nearEnd);
        play.Advance(0.5s);
        look();
    }
    EXPECT_EQ(play.rows.ScrollFraction().y, 1);
    // The set holds each row once, however often it was seen, so equal sizes mean that no row was
    // skipped.
    EXPECT_EQ(seenRows.size(), play.list.Children().size());
    play.Tap(play.OnTrack(5));
    play.Advance(0.5s);
    EXPECT_LT(play.rows.ScrollFraction().y, 1);
}

TEST(ListTest, ATouchOnTheScrollBarStopsTheList) {
    LongList play;
    play.rows.ScrollTo(play.list.Child(10), /*seconds=*/1);
    play.Advance(0.3s);
    // The touch comes 0.3 s into a scroll of one second, so the list is still moving.
    TheInput().Down(play.track.CanvasPosition());
    play.Advance(0.1s);
    const float stoppedAt = play.rows.ScrollFraction().y;
    play.Advance(1s);
    // Without this, a list that never started to move would pass the next check too.
    EXPECT_GT(stoppedAt, 0);
    EXPECT_EQ(play.rows.ScrollFraction().y, stoppedAt);
    TheInput().Up(play.track.CanvasPosition());
}

TEST(ListTest, TheChosenTabIsLargerThanTheOthers) {
    Playthrough play({.scene = ListScene});
    auto* tabs = play.Find<Tabs>("tabs");
    EXPECT_EQ(tabs->ChosenTab(), "tab-send");
    Node &send = *play.Find("tab-send"), &inbox = *play.Find("tab-inbox");
    // These are copies, because the sizes of both nodes change when another tab is chosen.
    Vec2 large = send.size, small = inbox.size;
    std::string choices;
    // Adding to a string shows repeated calls as well as wrong ones.
    tabs->onChosen = [&](const std::string& tab) { choices += tab + " "; };
    play.Tap("tab-inbox");
    play.Tap("tab-inbox");
    EXPECT_TRUE(TakeScreenshot("build/tabs.png"));
    EXPECT_EQ(choices, "tab-inbox ") << "a second tap on the same tab should change nothing";
    EXPECT_GT(inbox.size.y, small.y);
    EXPECT_LT(send.size.y, large.y);
    EXPECT_EQ(inbox.Get<Image>()->picture.Name(), "hub/parts/tab-on");
    play.Tap("tab-send");
    // Going back must restore the exact sizes, so that they don't drift with each change of tab.
    EXPECT_EQ(send.size, large);
    EXPECT_EQ(inbox.size, small);
}
