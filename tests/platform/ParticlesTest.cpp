/*
 * Drives a Particles component and the function Burst through simulated time and checks when
 * particles exist. Advance moves the clock, and the waiting times are chosen around the lifetimes
 * of the effects. What counts is whether particles or nodes are left afterwards, and how many
 * errors were logged.
 */
#include <gtest/gtest.h>

#include "platform/base/Log.h"
#include "platform/draw/Particles.h"
#include "support/EmptyStage.h"

namespace {
class ParticlesTest : public EmptyStage {
  protected:
    Particles& particles = root.AddChild("particles").Add<Particles>();
};
}

// The effect "steam" emits 3 particles within 0.9 s, each of which lives up to 1.2 s.
TEST_F(ParticlesTest, OnlyRepeatingEffectsMustBeStopped) {
    particles.Play("steam");
    Advance(1.3);
    EXPECT_TRUE(particles.HasParticles());
    Advance(0.7);
    EXPECT_FALSE(particles.HasParticles());

    particles.repeating = true;
    particles.Play();
    Advance(10);
    EXPECT_TRUE(particles.HasParticles());
    particles.StopEmitting();
    Advance(0.1);
    EXPECT_TRUE(particles.HasParticles()) << "existing particles should stay until their time is up";
    // Together with the 0.1 s above this makes 1.3 s since emission stopped, more than the 1.2 s a
    // particle can live.
    Advance(1.2);
    EXPECT_FALSE(particles.HasParticles());
}

TEST_F(ParticlesTest, ABurstRepeatsWhenItsParticlesAreGone) {
    particles.repeating = true;
    particles.Play("confetti");  // all its particles appear immediately and live up to 1.5 s
    // After 1.7 s the first burst is over, so particles seen now belong to a second one.
    Advance(1.7);
    EXPECT_TRUE(particles.HasParticles()) << "the next burst should have started";
}

TEST_F(ParticlesTest, UnknownEffectsAreReportedOnce) {
    particles.repeating = true;
    // The effect is set without Play, and one second has many steps, yet only one error may
    // appear.
    particles.effect = "starz";
    Advance(1);
    EXPECT_EQ(TakeLoggedErrors().size(), 1u);
    EXPECT_FALSE(particles.HasParticles());
}

TEST_F(ParticlesTest, OnlyRealTimeEffectsRunWhileGameTimeStops) {
    TheStage().timeScale = 0;
    for (bool realTime : {true, false}) {
        particles.realTime = realTime;
        particles.Play("steam");
        Advance(3);
        const bool isOver = !particles.HasParticles();
        EXPECT_EQ(isOver, realTime);
    }
}

TEST_F(ParticlesTest, BurstsLeaveNoNodesBehind) {
    Node& parent = root.AddChild("parent");
    parent.position = {100, 0};
    // The position is on the canvas: if it were relative to the parent, the node would be at (120,
    // 30).
    Burst("stars", parent, {20, 30});
    EXPECT_EQ(parent.Child(0).CanvasPosition(), (Vec2{20, 30}));
    Advance(0.5);
    EXPECT_EQ(parent.ChildCount(), 1);
    Advance(0.5);
    EXPECT_EQ(parent.ChildCount(), 0);
    Burst("starz", parent, {});  // no such effect
    EXPECT_EQ(TakeLoggedErrors().size(), 1u);
    TheStage().Step();
    TheStage().Step();
    EXPECT_EQ(parent.ChildCount(), 0);
}
