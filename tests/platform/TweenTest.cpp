#include "platform/motion/Tween.h"

#include "support/EmptyStage.h"

namespace {
class TweenTest : public EmptyStage {
  protected:
    Node& node = root.AddChild("node");
};
}

TEST_F(TweenTest, EachKindArrivesAtItsEndInTime) {
    Node& parent = root.AddChild("parent");
    parent.at = {100, 0}, parent.scale = {2, 2};
    node.SetParent(parent, false);
    struct {
        const char* what;
        std::function<void(Tween&)> go;
        std::function<bool()> there;
    } cases[]{
        // clang-format off
        {"place", [](Tween& t) { t.MoveTo({5, 6}); }, [&] { return node.at == Vec2{5, 6}; }},
        {"x alone", [](Tween& t) { t.MoveToX(9); }, [&] { return node.at == Vec2{9, 6}; }},
        {"way", [](Tween& t) { t.MoveBy({1, 1}); }, [&] { return node.at == Vec2{10, 7}; }},
        {"canvas", [](Tween& t) { t.MoveToCanvas({0, 0}); }, [&] { return node.PlaceOnCanvas().Length() < 0.01f; }},
        {"jump", [](Tween& t) { t.JumpTo({3, 3}, 50, 2); }, [&] { return (node.at - Vec2{3, 3}).Length() < 0.1f; }},
        {"path", [](Tween& t) { t.Along({{1, 1}, {2, 5}, {7, 7}}); }, [&] { return node.at == Vec2{7, 7}; }},
        {"scale", [](Tween& t) { t.ScaleTo({2, 3}); }, [&] { return node.scale == Vec2{2, 3}; }},
        {"turn", [](Tween& t) { t.TurnTo(720); }, [&] { return node.rotation == 720; }},
        {"turn on", [](Tween& t) { t.TurnBy(-90); }, [&] { return node.rotation == 630; }},
        {"fade", [](Tween& t) { t.FadeTo(0.5f).FadeAllTo(0.25f); }, [&] { return node.colour.a == 0.5f && node.opacity == 0.25f; }},
        // clang-format on
    };
    for (auto& [what, go, there] : cases) {
        bool done = false;
        Tween tween = Animate(node).Over(0.1f).Then([&] { done = true; });
        go(tween);
        Advance(0.1 - 1 / 60.0);
        EXPECT_FALSE(done) << what;
        TheStage().Step();
        EXPECT_TRUE(done && there()) << what;
        EXPECT_FALSE(tween.IsRunning()) << what;
    }
}

TEST_F(TweenTest, OneWithoutLengthEndsInTheNextStepNeverAtOnce) {
    bool done = false;
    Animate(node).MoveToX(5).Over(0).Then([&] { done = true; });
    EXPECT_EQ(node.at.x, 0);
    TheStage().Step();
    EXPECT_TRUE(done);
    EXPECT_EQ(node.at.x, 5);
}

TEST_F(TweenTest, StagesFollowEachOtherWithoutLosingTime) {
    std::string order;
    Animate(node).MoveToX(10).Over(0.1f).Then([&] { order += "a"; }).Next().Delay(0.1f).MoveToX(0).Over(0.1f).Then([&] {
        order += "b";
    });
    Advance(0.2);
    EXPECT_EQ(order, "a");
    EXPECT_NEAR(node.at.x, 10, 0.01);
    Advance(0.1);
    EXPECT_EQ(order, "ab");
    EXPECT_EQ(node.at.x, 0);
}

TEST_F(TweenTest, LoopsRestartOrComeBack) {
    Tween there = Animate(node).MoveToX(10).Over(0.1f).Loop(2, LoopKind::BackAndForth);
    Advance(0.2);
    EXPECT_EQ(node.at.x, 0);
    EXPECT_FALSE(there.IsRunning());
    Tween turning = Animate(node).TurnBy(360).Over(0.5f).Loop(Forever);
    Advance(3.25);
    EXPECT_TRUE(turning.IsRunning());
    turning.Stop();
    float stopped = node.rotation;
    Advance(0.2);
    EXPECT_EQ(node.rotation, stopped);
}

TEST_F(TweenTest, HidingDoesNotStopItButRemovalDoes) {
    int done = 0;
    Animate(node).MoveToX(10).Over(0.1f).Then([&] { ++done; });
    node.SetActive(false);
    Advance(0.2);
    EXPECT_EQ(node.at.x, 10);
    Animate(node).MoveToX(0).Over(0.1f).Then([&] { ++done; });
    node.Remove();
    Advance(0.2);
    EXPECT_EQ(done, 1);
}

TEST_F(TweenTest, FinishingJumpsToTheEndOfAllStagesAndTellsIt) {
    int told = 0;
    Animate(node).MoveToX(10).Over(9).Then([&] { ++told; }).Next().ScaleTo(2).Over(9).Then([&] { ++told; });
    TheStage().Step();
    FinishTweens(node);
    EXPECT_EQ(told, 2);
    EXPECT_EQ(node.at.x, 10);
    EXPECT_EQ(node.scale.x, 2);
    EXPECT_FALSE(HasTweens(node));
}

TEST_F(TweenTest, TheEndMayStartAnotherOneOnTheSameNode) {
    int steps = 0;
    std::function<void()> walk = [&] {
        if (++steps < 5) Animate(node).MoveBy({10, 0}).Over(0.1f).Ease(Ease::Linear).Then(walk);
    };
    walk();
    Advance(0.6);
    EXPECT_EQ(steps, 5);
    EXPECT_NEAR(node.at.x, 40, 0.01);
}

TEST_F(TweenTest, RealTimeRunsWhileTheGameStandsStill) {
    TheStage().timeScale = 0;
    Animate(node).MoveToX(10).Over(0.1f).RealTime();
    Animate(node).MoveToY(10).Over(0.1f);
    Advance(0.2);
    EXPECT_EQ(node.at, (Vec2{10, 0}));
}

TEST_F(TweenTest, EasesBeginAtNothingAndEndAtAll) {
    for (int ease = 0; ease <= static_cast<int>(Ease::InOutElastic); ++ease) {
        EXPECT_NEAR(EaseAt(static_cast<Ease>(ease), 0), 0, 0.001) << ease;
        EXPECT_NEAR(EaseAt(static_cast<Ease>(ease), 1), 1, 0.001) << ease;
    }
    EXPECT_GT(EaseAt(Ease::OutBack, 0.7f), 1);
    EXPECT_LT(EaseAt(Ease::InBack, 0.3f), 0);
}
