#include "platform/draw/Particles.h"

#include "platform/base/Log.h"
#include "support/EmptyStage.h"

namespace {
class ParticlesTest : public EmptyStage {
  protected:
    // The effect "steam" emits 3 particles within 0.9 s, each of which lives up to 1.2 s.
    Particles& steam = root.AddChild("steam").Add<Particles>();
};
}

TEST_F(ParticlesTest, OnlyRepeatingEffectsMustBeStopped) {
    steam.Play("steam");
    Advance(1.3);
    EXPECT_TRUE(steam.HasParticles());
    Advance(0.7);
    EXPECT_FALSE(steam.HasParticles());

    steam.repeating = true;
    steam.Play();
    Advance(10);
    EXPECT_TRUE(steam.HasParticles());
    steam.StopEmitting();
    Advance(0.1);
    EXPECT_TRUE(steam.HasParticles()) << "existing particles should stay until their time is up";
    Advance(1.2);
    EXPECT_FALSE(steam.HasParticles());
    steam.Play();
    steam.Stop();
    EXPECT_FALSE(steam.HasParticles());
}

TEST_F(ParticlesTest, RepeatingEffectsOutliveTheirParticles) {
    steam.repeating = true;
    steam.Play("confetti");  // restarts after 1.5 s; no particle lives that long
    Advance(1.7);
    EXPECT_TRUE(steam.HasParticles());
}

TEST_F(ParticlesTest, OnlyRealTimeEffectsRunWhileTheGameIsPaused) {
    TheStage().timeScale = 0;
    for (bool realTime : {false, true}) {
        steam.Stop();
        steam.realTime = realTime;
        steam.Play("steam");
        Advance(3);
        EXPECT_EQ(steam.HasParticles(), !realTime);
    }
}

TEST_F(ParticlesTest, BurstsLeaveNoNodesBehind) {
    Node& parent = root.AddChild("parent");
    parent.position = {100, 0};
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
