/*
 * Checks tweens by building them with chained calls on a node, moving the stage on by a known
 * number of steps, and comparing properties, callback counts and running states. A tween does
 * nothing when it is built; it begins with the next step of the stage, and until then calls can
 * still be added to it. Delay, Over and Then apply to the current segment, and Next begins another
 * one. Several tests stop one step before the expected end and then take that step alone, so that
 * ending too early fails as well as ending too late.
 */
#include <gtest/gtest.h>

#include <functional>
#include <stdexcept>
#include <string>
#include <utility>

#include "platform/base/Log.h"
#include "platform/motion/Tween.h"
#include "platform/widgets/Image.h"
#include "support/EmptyStage.h"

namespace {
class TweenTest : public EmptyStage {
  protected:
    // Each test gets a new node, and the expected values rely on it starting at position 0 with
    // scale 1.
    Node& node = root.AddChild("node");
};
}

TEST_F(TweenTest, EveryKindOfTweenEndsOnTime) {
    Node& parent = root.AddChild("parent");
    // The offset, scale, pivot and anchor make positions in the parent differ from canvas
    // positions, so that MoveToCanvas has to convert its target.
    parent.position = {100, 0};
    parent.scale = {2, 2};
    parent.size = {200, 100};
    parent.pivot = {0, 0};
    node.SetParent(parent, /*keepCanvasPosition=*/false);
    // The 6 shows that MoveToX leaves y alone, as the first case expects {9, 6}.
    node.position = {0, 6};
    node.anchor = {1, 1};
    auto& image = node.Add<Image>();
    float value = 0;
    // Converting canvas positions brings rounding errors. The other cases compare exactly, because
    // a tween must end on its target itself and not on a value calculated close to it.
    auto isNear = [](Vec2 a, Vec2 b) { return (a - b).Length() < 0.001f; };
    struct {
        const char* name;
        std::function<void(Tween&)> start;
        std::function<bool()> hasArrived;
    } cases[]{
        // Each case begins with the values that the previous one leaves.
        // clang-format off
        {"x alone", [](Tween& t) { t.MoveToX(9); }, [&] { return node.position == Vec2{9, 6}; }},
        {"position", [](Tween& t) { t.MoveTo({5, 5}); }, [&] { return node.position == Vec2{5, 5}; }},
        {"offset", [](Tween& t) { t.MoveBy({1, 1}); }, [&] { return node.position == Vec2{6, 6}; }},
        {"on the canvas", [](Tween& t) { t.MoveToCanvas({0, 0}); }, [&] { return isNear(node.CanvasPosition(), {}); }},
        {"jump", [](Tween& t) { t.JumpTo({3, 3}, /*height=*/50, /*jumps=*/2); }, [&] { return node.position == Vec2{3, 3}; }},
        {"through points", [](Tween& t) { t.MoveAlong({{1, 1}, {2, 5}, {7, 7}}); }, [&] { return node.position == Vec2{7, 7}; }},
        {"scale", [](Tween& t) { t.ScaleTo({2, 3}); }, [&] { return node.scale == Vec2{2, 3}; }},
        {"turn", [](Tween& t) { t.TurnTo(720); }, [&] { return node.rotation == 720; }},
        {"turn further", [](Tween& t) { t.TurnBy(-90); }, [&] { return node.rotation == 630; }},
        {"colour", [](Tween& t) { t.ColourTo({0, 0.1f, 0.7f, 1}); }, [&] { return node.colour == Color{0, 0.1f, 0.7f, 1}; }},
        {"fade", [](Tween& t) { t.FadeTo(0.5f).FadeAllTo(0.3f); }, [&] { return node.colour.a == 0.5f && node.opacity == 0.3f; }},
        {"fill", [](Tween& t) { t.FillTo(0.4f); }, [&] { return image.fillAmount == 0.4f; }},
        {"number", [&](Tween& t) { t.Value(7, 0.7f, [&](float v) { value = v; }); }, [&] { return value == 0.7f; }},
        // clang-format on
    };
    // The order of the cases matters: the offset leads from {5, 5} to {6, 6}, and turning by -90
    // leads from 720 to 630. Each target must also differ from the value before it, or hasArrived
    // would be true too early.
    for (auto& [name, start, hasArrived] : cases) {
        bool done = false;
        Tween tween = Animate(node).Over(0.1f).Then([&] { done = true; });
        start(tween);
        // The tween lasts six steps of 1/60 s. After five of them, neither the callback nor the
        // final value may have come.
        Advance(0.1 - StepSeconds);
        EXPECT_FALSE(done || hasArrived()) << name;
        TheStage().Step();
        EXPECT_TRUE(done && hasArrived()) << name;
        EXPECT_FALSE(tween.IsRunning()) << name;
    }
}

TEST_F(TweenTest, TweensOfLengthZeroEndInTheNextStep) {
    int done = 0;
    Animate(node).MoveToX(5).Over(0).Then([&] { ++done; });
    EXPECT_EQ(node.position.x, 0);
    TheStage().Step();
    EXPECT_EQ(done, 1);
    EXPECT_EQ(node.position.x, 5);
    Animate(node).MoveToX(6).Over(0).Then({}).Loop(1).Then({});  // empty callbacks are allowed
    TheStage().Step();
    EXPECT_EQ(node.position.x, 6);
    // A round of length zero uses up no time, so running rounds until the step's time is spent
    // would never end. One round per step is the rule that prevents this.
    Tween endless = Animate(node).Over(0).Then([&] { ++done; }).Loop(Forever);
    Advance(0.1);
    EXPECT_EQ(done, 1 + 6);  // once in each of the six steps
    endless.Stop();
}

TEST_F(TweenTest, ChainedTweensLoseNoTime) {
    std::string order;
    // clang-format off
    Animate(node).MoveToX(10).Over(0.1f).Then([&] { order += "a"; })
        .Next().Delay(0.1f).MoveToX(0).Over(0.1f).Then([&] { order += "b"; });
    // clang-format on
    Advance(0.2);
    // The first move and the delay have used up the 0.2 s, so x still rests at 10. The second move
    // takes the last 0.1 s.
    EXPECT_EQ(order, "a");
    EXPECT_EQ(node.position.x, 10);
    Advance(0.1);
    EXPECT_EQ(order, "ab");
    EXPECT_EQ(node.position.x, 0);

    // A walk of 0.07 s lasts 4.2 steps. Ten walks would take 0.83 s if each had to start with a new step.
    int walkCalls = 0;  // the eleventh call comes when the tenth walk ends
    // Each walk starts the next from its own end callback. The new tween has to take over the
    // unused part of the step, here 0.8 steps after the first walk.
    std::function<void()> walk = [&] {
        if (++walkCalls <= 10) Animate(node).MoveBy({10, 0}).Over(0.07f).Then(walk);
    };
    walk();
    // Ten walks last 42 steps. After 41 steps, nine walks have ended at 37.8 steps and the tenth
    // is under way, which makes ten calls. The next step brings the eleventh.
    Advance(0.7 - StepSeconds);
    EXPECT_EQ(walkCalls, 10);
    TheStage().Step();
    EXPECT_EQ(walkCalls, 11);
    EXPECT_NEAR(node.position.x, 100, 0.01);
}

TEST_F(TweenTest, LoopsRestartOrReverseAndCanBeFinished) {
    // With two rounds back and forth, x goes from 10 over 50 to 20 and returns to 10; a third
    // round ends at 20 again. Finishing early leads to the same place as playing all rounds, and
    // an endless tween then ends like a forward round.
    struct {
        int rounds;
        LoopKind kind;
        float endX;            // 20, or 10 if the last round leads back; not checked for endless loops
        float endXIfFinished;  // after a call of FinishTweens in the second round
    } cases[]{
        {2, LoopKind::Restart, 20, 20},      {3, LoopKind::Restart, 20, 20},
        {2, LoopKind::BackAndForth, 10, 10}, {3, LoopKind::BackAndForth, 20, 20},
        {4, LoopKind::BackAndForth, 10, 10}, {Forever, LoopKind::BackAndForth, 20, 20},
    };
    for (auto& [rounds, kind, endX, endXIfFinished] : cases)
        for (bool finish : {false, true}) {
            int lastSegmentEnds = 0, tweenEnds = 0;
            node.position = {10, 0};
            // Waits 0.1 s once. Each round then takes 0.3 s: two moves of 0.1 s with a wait of 0.1 s in between.
            Tween tween =
                Animate(node).Delay(0.1f).MoveToX(50).Over(0.1f).Next().Delay(0.1f).MoveToX(20).Over(0.1f);
            // A callback added before Loop is called whenever the last segment ends, one added later only once.
            tween.Then([&] { ++lastSegmentEnds; }).Loop(rounds, kind).Then([&] { ++tweenEnds; });
            // This is the initial wait, one whole round and 0.05 s of the second, so the last
            // segment has ended once.
            Advance(0.1 + 0.3 + 0.05);
            EXPECT_EQ(lastSegmentEnds, 1);
            if (finish) {
                FinishTweens(node);
            } else if (rounds == Forever) {
                // A hundred more rounds must not end an endless tween. It is stopped afterwards so
                // that it can't move the node during the next case.
                Advance(30);
                EXPECT_TRUE(tween.IsRunning());
                tween.Stop();
                continue;
            } else {
                // The whole tween takes 0.1 + 0.3 * rounds, of which 0.45 s have passed. With two
                // rounds, 0.25 s or 15 steps are left: 14 here and one below.
                Advance(0.3 * (rounds - 1) - 0.05 - StepSeconds);
                EXPECT_TRUE(tween.IsRunning()) << rounds;
                TheStage().Step();
            }
            EXPECT_FALSE(tween.IsRunning()) << rounds;
            EXPECT_EQ(node.position.x, finish ? endXIfFinished : endX)
                << rounds << " rounds, kind " << static_cast<int>(kind) << ", Finish called: " << finish;
            EXPECT_EQ(tweenEnds, 1);
        }
}

TEST_F(TweenTest, RestartingLoopsResetAllProperties) {
    Animate(node).MoveToX(10).Over(0.1f).Next().ScaleTo(2).Over(0.1f).Loop(2);
    // The first round ends exactly now. The scale must return to 1 at once, although the segment
    // that changes it comes second in the round.
    Advance(0.2);
    EXPECT_EQ(node.scale.x, 1);
    EXPECT_EQ(node.position.x, 0);
}

TEST_F(TweenTest, PathsAreFollowedAtANearlyConstantSpeed) {
    for (bool smooth : {false, true}) {
        node.position = {};
        // The two stretches are 10 and 90 long, so at constant speed x is 10 after 0.1 s and 60
        // after 0.6 s. If each stretch took half the time, x would be 2 and 28. Only a linear ease
        // makes these numbers valid.
        Animate(node).MoveAlong({{10, 0}, {100, 0}}, smooth).Over(1).Ease(Ease::Linear);
        Advance(0.1);
        EXPECT_NEAR(node.position.x, 10, 0.01);
        Advance(0.5);
        EXPECT_NEAR(node.position.x, 60, smooth ? 6 : 0.01);  // the speed along a smooth curve varies a little
        // Lets the tween end before the next round of the loop resets the position.
        Advance(0.4);
    }
}

TEST_F(TweenTest, TweensSurviveDeactivationButNotRemoval) {
    int done = 0;
    Animate(node).MoveToX(10).Over(0.1f).Then([&] { ++done; });
    node.SetActive(false);
    Advance(0.2);
    EXPECT_EQ(node.position.x, 10);
    Animate(node).MoveToX(0).Over(0.1f).Then([&] { ++done; });
    // Removing the node drops its tween without calling back, so the count stays at 1.
    node.Remove();
    Advance(0.2);
    EXPECT_EQ(done, 1);
}

TEST_F(TweenTest, TheLaterOfTwoTweensWritesLast) {
    // Both tweens write x in each step, and the later one has the last word while it runs. The
    // first continues underneath from its own start value, so it still reaches 10 on time.
    Animate(node).MoveToX(10).Over(1);
    Animate(node).MoveToX(-10).Over(0.1f);
    Advance(0.1);
    EXPECT_EQ(node.position.x, -10);
    Advance(0.9);
    EXPECT_EQ(node.position.x, 10);
}

TEST_F(TweenTest, FinishingATweenCallsBackForEverySegment) {
    int calls = 0;
    auto count = [&] { ++calls; };
    // The second segment hasn't begun when FinishTweens is called, but it must still take effect
    // and call back.
    Animate(node).MoveToX(10).Over(9).Then(count).Next().ScaleTo(2).Over(9).Then(count);
    Tween other = Animate(node).TurnTo(90).Over(9).Then(count).Named("turn");
    TheStage().Step();
    // Stopping by name affects just the turn: its callback is not called, and the rotation stays
    // where one step of 540 has left it.
    StopTweens(node, "turn");
    EXPECT_FALSE(other.IsRunning());
    EXPECT_TRUE(HasTweens(node));
    FinishTweens(node);
    EXPECT_EQ(calls, 2);
    EXPECT_EQ(node.position.x, 10);
    EXPECT_EQ(node.scale.x, 2);
    EXPECT_LT(node.rotation, 1);
    EXPECT_FALSE(HasTweens(node));
}

// A callback may even stop the tween that is calling it, or remove its node. Value calls back in each step, Then at
// the end.
TEST_F(TweenTest, CallbacksMayDoAnything) {
    for (bool atEnd : {false, true}) {
        // The lambdas in the cases refer to these two variables, which the inner loop fills again
        // for each case before any callback can run.
        Tween tween;
        Ref<Node> target;
        // Stopping the tween, removing its node or closing the scene during a step prevents the
        // end callback. At the end, that callback is already running and has been counted, so 1 is
        // expected. An exception doesn't keep the tween from ending.
        struct {
            const char* name;
            std::function<void()> call;
            int expectedEndCalls;  // how often the callback of Then runs
        } cases[]{
            {"stops it", [&] { tween.Stop(); }, atEnd ? 1 : 0},
            {"finishes it", [&] { FinishTweens(*target); }, 1},
            {"starts a hundred tweens",
             [&] {
                 for (int i = 0; i < 100; ++i) Animate(*target).MoveToY(1).Over(0.1f);
             },
             1},
            {"removes the node", [&] { target->Remove(); }, atEnd ? 1 : 0},
            {"closes the scene", [&] { TheStage().Close(); }, atEnd ? 1 : 0},
            {"throws", [&] { throw std::runtime_error("on purpose"); }, 1},
        };
        for (auto& [name, call, expectedEndCalls] : cases) {
            int endCalls = 0;
            bool called = false;
            // Value calls back in each step, and finishing the tween from inside may call back
            // once more. The flag is set before the action runs, so even a nested call can't
            // repeat it.
            auto callOnce = [&] {
                if (!std::exchange(called, true)) call();
            };
            // The root is fetched anew because one of the cases closes the scene.
            target = TheStage().Root().AddChild("target");
            tween = Animate(*target).MoveToX(10).Over(0.1f).Value(0, 1, [&](float) {
                if (!atEnd) callOnce();
            });
            tween.Then([&] {
                ++endCalls;
                if (atEnd) callOnce();
            });
            Advance(0.3);
            EXPECT_TRUE(called) << name;
            EXPECT_EQ(endCalls, expectedEndCalls) << name << (atEnd ? " at the end" : " in a step");
            EXPECT_FALSE(tween.IsRunning()) << name;
            // Taking the errors also clears them, so each case sees only its own. An exception
            // from a callback must be logged exactly once.
            EXPECT_EQ(TakeLoggedErrors().size(), name == std::string("throws") ? 1u : 0u) << name;
        }
    }
}

TEST_F(TweenTest, RunningTweensCannotBeChanged) {
    Tween tween = Animate(node).MoveToX(10).Over(1);
    // Until this step the tween could still be extended; from now on, changes throw.
    TheStage().Step();
    EXPECT_THROW(tween.MoveToY(10), std::logic_error);
    tween.Stop();
    tween.MoveToY(10);       // a stopped tween can be changed, without any effect
    Tween{}.Over(1).Stop();  // the same holds for an empty one
}

TEST_F(TweenTest, OnlyRealTimeTweensRunWhileGameTimeStops) {
    // The stage still steps, but game time stands still, so y must stay at 0 while x arrives.
    TheStage().timeScale = 0;
    Animate(node).MoveToX(10).Over(0.1f).RealTime();
    Animate(node).MoveToY(10).Over(0.1f);
    Advance(0.2);
    EXPECT_EQ(node.position, (Vec2{10, 0}));
}

TEST_F(TweenTest, EasesRunFromZeroToOne) {
    // This covers the eases by their numbers, so InOutElastic has to remain the last one.
    for (int ease = 0; ease <= static_cast<int>(Ease::InOutElastic); ++ease) {
        // Values just inside the ends reveal a curve that jumps there, even if 0 and 1 themselves
        // were handled separately.
        EXPECT_NEAR(EaseAt(static_cast<Ease>(ease), 0.0001f), 0, 0.02) << ease;
        EXPECT_NEAR(EaseAt(static_cast<Ease>(ease), 0.9999f), 1, 0.02) << ease;
    }
    EXPECT_GT(EaseAt(Ease::OutBack, 0.7f), 1);
    EXPECT_LT(EaseAt(Ease::InBack, 0.3f), 0);
    // The first half of the curve is 4t³, and 4 * 0.25³ = 0.0625.
    EXPECT_NEAR(EaseAt(Ease::InOutCubic, 0.25f), 0.0625f, 0.0001f);
}
