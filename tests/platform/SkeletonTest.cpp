#include "platform/skeleton/Skeleton.h"

#include "platform/base/Log.h"
#include "support/EmptyStage.h"

namespace {
class SkeletonTest : public EmptyStage {
  protected:
    SkeletonTest() { chef.Become("chef"); }
    Skeleton& chef = root.AddChild("chef").Add<Skeleton>();
};
}

TEST_F(SkeletonTest, EveryFigureHasTheClipsTheGameAsksFor) {
    struct {
        std::vector<const char*> figures, clips;
    } cases[]{
        {{"chef", "chef-3"},
         {"walk", "walk-1-hand", "walk-2-hands", "run", "run-1-hand", "run-2-hands", "idle", "idle-1-hand",
          "idle-2-hands", "waiting", "game-win-2", "reach", "serve", "throw", "idle-present"}},
        {{"student", "granny", "skater", "singer"},
         {"walk", "idle", "sitting-idle", "happy", "sitting-happy", "order", "sitting-oder", "sad",
          "sitting-sad", "angry", "sitting-angry", "eating"}},
        {{"fryer", "box"},
         {"lv1-idle", "lv2-fx-tap", "lv3-working", "lv1-done", "lv1-burning", "lv2-burnt", "lv1-fx-unlock"}},
        {{"bin"}, {"bin-eat"}},
    };
    for (auto& [figures, clips] : cases)
        for (const char* figure : figures) {
            chef.Become(figure);
            for (const char* clip : clips) {
                EXPECT_TRUE(chef.Has(clip)) << figure << " " << clip;
                EXPECT_GT(chef.Duration(clip), 0) << figure << " " << clip;
            }
        }
}

TEST_F(SkeletonTest, AnUnknownClipIsLoggedAndTheRunningOneGoesOn) {
    chef.Play("walk");
    chef.Play("fly");
    EXPECT_EQ(chef.Playing(), "walk");
    EXPECT_EQ(TakeLoggedErrors().size(), 1u);
}

TEST_F(SkeletonTest, ItMovesItsBonesAndTellsTheEnd) {
    chef.Play("walk");
    Advance(0.2);
    Vec2 foot = chef.BonePlace("leg-near");
    Advance(0.1);
    EXPECT_GT((chef.BonePlace("shoe-near") - foot).Length(), 1);

    int ends = 0;
    std::string moments;
    chef.onMoment = [&](const std::string& moment) { moments += moment; };
    chef.Act("serve", [&] { ++ends; });
    Advance(0.3);
    EXPECT_TRUE(moments.ends_with("serve")) << moments;
    EXPECT_EQ(ends, 0);
    Advance(0.3);
    EXPECT_EQ(ends, 1);

    chef.frozen = true;
    TheStage().Step();
    Vec2 still = chef.BonePlace("shoe-near");
    Advance(0.2);
    EXPECT_EQ(chef.BonePlace("shoe-near"), still);
}

TEST_F(SkeletonTest, MirroredItLooksTheOtherWay) {
    chef.Play("idle");
    TheStage().Step();
    float x = chef.BonePlace("hand-near").x;
    chef.mirrored = true;
    EXPECT_NEAR(chef.BonePlace("hand-near").x, -x, 0.01);
}
