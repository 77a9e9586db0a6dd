/*
 * Runs coroutine tasks and delayed calls on one component and checks when they go on, end or are
 * dropped. The tasks write their progress to the log of Waiter, so that one string shows both what
 * ran and in which order. The tests move the stage themselves, by Advance, Step or RunFrame, and
 * compare the string between these calls.
 */
#include <gtest/gtest.h>

#include <cstdint>
#include <stdexcept>
#include <string>

#include "platform/base/Log.h"
#include "support/EmptyStage.h"

namespace {
struct Waiter : Component {
    std::string log;  // Say adds "(" when it starts, then its text and ")" when it ends

    Task Say(std::string text, float delay) {
        log += "(";
        co_await Seconds(delay);
        log += text + ")";
    }
    // Awaiting Say makes it part of this task, so "b" can't start before "a" has ended.
    Task SayTwice() {
        co_await Say("a", 0.1f);
        co_await Say("b", 0);
        log += "end";
    }
    // Deactivation doesn't cut off code that is running: "2" is still written, and the task ends
    // at the wait before "3".
    Task DeactivateItself() {
        log += "1";
        node().SetActive(false);
        log += "2";
        co_await NextStep();
        log += "3";
    }
    Task AwaitFailure() {
        co_await Throw();
        log += "never";
    }
    Task Throw() {
        // This wait moves the exception to a later step, after Run has returned. It then passes
        // through the co_await in AwaitFailure.
        co_await NextStep();
        throw std::runtime_error("broken step");
    }
};

class WaitTest : public EmptyStage {
  protected:
    Node& node = root.AddChild("node");
    Waiter& waiter = node.Add<Waiter>();
};
}

TEST_F(WaitTest, RunStartsATaskAndReturnsAtItsFirstWait) {
    waiter.Run(waiter.SayTwice());
    EXPECT_EQ(waiter.log, "(");
    Advance(0.1 - StepSeconds);
    EXPECT_EQ(waiter.log, "(");
    TheStage().Step();
    EXPECT_EQ(waiter.log, "(a)(");  // a wait of 0 ends in the next step
    TheStage().Step();
    EXPECT_EQ(waiter.log, "(a)(b)end");
}

TEST_F(WaitTest, DeactivatingANodeEndsItsTasksForGood) {
    waiter.Run(waiter.Say("lost", 0.1f));
    node.SetActive(false);
    node.SetActive(true);
    // This is ten times the length of the wait, so a task that had merely been paused would have
    // finished by now.
    Advance(1);
    EXPECT_EQ(waiter.log, "(");

    node.SetActive(false);
    waiter.Run(waiter.Say("nothing", 0));
    EXPECT_EQ(waiter.log, "(");  // an inactive node doesn't even start its tasks
}

TEST_F(WaitTest, ATaskThatDeactivatesItsNodeEndsAtTheNextWait) {
    waiter.Run(waiter.DeactivateItself());
    Advance(0.1);
    EXPECT_EQ(waiter.log, "12");
}

TEST_F(WaitTest, TasksCanBeStoppedByTheirHandle) {
    TaskHandle handle = waiter.Run(waiter.Say("lost", 0.1f));
    EXPECT_TRUE(handle.IsRunning());
    handle.Stop();
    Advance(1);
    EXPECT_EQ(waiter.log, "(");
    handle.Stop();  // stopping it again does no harm
}

TEST_F(WaitTest, AnExceptionEndsTheWholeTaskAndIsLogged) {
    waiter.Run(waiter.AwaitFailure());
    Advance(0.1);
    EXPECT_EQ(waiter.log, "");
    // There is one error, although the exception leaves two coroutines.
    ASSERT_EQ(TakeLoggedErrors().size(), 1u);
}

TEST_F(WaitTest, DelayedCallsSurviveDeactivationButNotRemoval) {
    std::string called;  // the names of the calls so far
    waiter.After(0.5f, "tip", [&] { called += "tip"; });
    waiter.After(0.5f, "other", [&] { called += "other"; });
    node.SetActive(false);
    waiter.Cancel("other");
    Advance(0.5 - StepSeconds);
    EXPECT_EQ(called, "");
    TheStage().Step();
    EXPECT_EQ(called, "tip");

    waiter.After(0.5f, "late", [&] { called += "late"; });
    TheStage().timeScale = 10;  // the next call is due several times in a step
    // The first call removes the node, which must drop both the repeats that are due in the same
    // step and the call "late".
    waiter.Every(0.02f, "last", [&] {
        called += "!";
        node.Remove();
    });
    Advance(1);
    EXPECT_EQ(called, "tip!");
}

TEST_F(WaitTest, RepeatedCallsKeepTheirRate) {
    for (double framesPerSecond : {20.0, 60.0, 144.0}) {
        int ticks = 0;
        waiter.Every(0.1f, "tick", [&] { ++ticks; });
        // At 20 frames per second, these are 200 frames of 0.05 s, so 10 s with 100 ticks.
        for (int frame = 0; frame < framesPerSecond * 10; ++frame) TheStage().RunFrame(1 / framesPerSecond);
        EXPECT_NEAR(ticks, 100, 1) << "at " << framesPerSecond << " frames per second";
        // The call refers to ticks, which ends with this pass of the loop.
        waiter.CancelAllCalls();
    }
}

TEST_F(WaitTest, OnlyGameTimeIsScaled) {
    int gameCalls = 0, realCalls = 0;
    waiter.Every(0.1f, "game", [&] { ++gameCalls; });
    waiter.Every(RealSeconds(0.1f), "real", [&] { ++realCalls; });
    TheStage().timeScale = 0;
    Advance(1);
    EXPECT_EQ(gameCalls, 0);
    EXPECT_EQ(realCalls, 10);
    TheStage().timeScale = 2;
    // At double speed, a second adds 20 game calls but again only 10 real ones.
    Advance(1);
    EXPECT_EQ(gameCalls, 20);
    EXPECT_EQ(realCalls, 20);
}

TEST_F(WaitTest, LongFramesAreLimitedToFiveSteps) {
    uint64_t before = TheStage().stepCount;
    TheStage().RunFrame(3);
    EXPECT_EQ(TheStage().stepCount - before, 5u);
}
