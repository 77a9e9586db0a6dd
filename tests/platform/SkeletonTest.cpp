#include "platform/skeleton/Skeleton.h"

#include "level/Looks.h"
#include "platform/base/Log.h"
#include "platform/device/Window.h"
#include "support/EmptyStage.h"

namespace {
class SkeletonTest : public EmptyStage {
  protected:
    SkeletonTest() { chef.SetFigure("chef"); }
    Skeleton& chef = root.AddChild("chef").Add<Skeleton>();

    bool ShowsSomethingAt(Vec2 position) {
        TheWindow().Open(1280, 720);
        Pixels photo = TheWindow().Photograph();
        size_t column = static_cast<size_t>(position.x + 640), row = static_cast<size_t>(360 - position.y);
        const uint8_t* point = &photo.rgba[(row * 1280 + column) * 4];
        return !std::equal(point, point + 3, photo.rgba.data());  // the corner shows the plain background
    }
};
}

TEST_F(SkeletonTest, EveryFigureHasTheClipsTheGameUses) {
    struct {
        std::vector<std::string> figures, clips;
    } cases[]{
        {{"chef", "chef-3"},
         {"walk", "walk-1-hand", "walk-2-hands", "run", "run-1-hand", "run-2-hands", "idle", "idle-1-hand",
          "idle-2-hands", "waiting", "game-win-2", "reach", "serve", "throw", "idle-present"}},
        {GuestLooks(),
         {"walk", "idle", "sitting-idle", "happy", "sitting-happy", "order", "sitting-oder", "sad",
          "sitting-sad", "angry", "sitting-angry", "eating", "sitting-order", "sitting-eating"}},
        {{"fryer", "box"},
         {"lv1-idle", "lv2-fx-tap", "lv3-working", "lv1-done", "lv1-burning", "lv2-burnt", "lv1-fx-unlock"}},
        {{"bin"}, {"bin-eat"}},
    };
    for (auto& [figures, clips] : cases)
        for (const std::string& figure : figures) {
            chef.SetFigure(figure);
            for (const std::string& clip : clips) EXPECT_GT(chef.Duration(clip), 0) << figure << " " << clip;
        }
}

TEST_F(SkeletonTest, AnUnknownClipIsLoggedAndTheCurrentOneGoesOn) {
    chef.Play("walk");
    chef.Play("fly");
    EXPECT_EQ(chef.Playing(), "walk");
    EXPECT_EQ(TakeLoggedErrors().size(), 1u);
    chef.Skin("fashion-2");
    chef.SetFigure("granny");  // has this clip, too
    EXPECT_EQ(chef.Playing(), "walk");
    chef.SetFigure("fryer");
    EXPECT_FALSE(chef.Has("walk"));
    Advance(1);
}

TEST_F(SkeletonTest, ClipsReportTheirEndOnceOrAfterEachLoop) {
    struct {
        const char* clip;  // "walk" takes 0.5 s, "waiting" 2.5 s
        bool loop;
        double seconds;
        int ends;
    } cases[]{
        {"walk", true, 2.6, 5}, {"walk", false, 2.6, 1}, {"waiting", true, 5.1, 2}, {"waiting", false, 9, 1}};
    for (auto& [clip, loop, seconds, ends] : cases) {
        int calls = 0;
        chef.Play(clip, loop, [&] { ++calls; });
        Advance(seconds);
        EXPECT_EQ(calls, ends) << clip << loop;
        if (loop) continue;
        Vec2 still = chef.BonePosition("head");
        Advance(0.3);
        EXPECT_EQ(chef.BonePosition("head"), still) << clip;
    }
}

TEST_F(SkeletonTest, EachEventIsReportedOncePerLoop) {
    for (float speed : {0.7f, 1.0f, 3.1f}) {
        std::map<std::string, int> moments;
        chef.onEvent = [&](const std::string& moment) { ++moments[moment]; };
        chef.speed = speed;
        chef.Play("game-win-2");  // 0.9 s
        chef.Restart();
        Advance(0.9 * 10 / speed);
        EXPECT_EQ(moments["jump"], 10) << speed;
        EXPECT_EQ(moments["land"], 10) << speed;
        EXPECT_FALSE(moments.contains("stars")) << "stars are an effect and not reported";
        chef.Play("idle");
    }
}

TEST_F(SkeletonTest, TheEffectOfAClipCanBeReplaced) {
    chef.node().position = {0, -250};
    for (bool isReplaced : {false, true}) {
        if (isReplaced) chef.otherEffects = {{"stars", "gloom"}};  // a cloud that lasts longer than the stars
        chef.Play("idle");
        chef.Play("game-win-2", false);
        Advance(1.2);
        EXPECT_EQ(ShowsSomethingAt(chef.node().position + chef.BonePosition("hat") + Vec2{0, 184}), isReplaced);
    }
}

TEST_F(SkeletonTest, AnActionPlaysOverTheClipAndTheDishLeavesTheHand) {
    Picture dish = Picture::Find("donut/dishes/dish-3-lv2");
    chef.Play("idle-1-hand");
    chef.Swap("held-near", dish);
    Advance(0.5);
    auto isHeld = [&] { return ShowsSomethingAt(chef.BonePosition("held-near") + Vec2{12, 30}); };
    EXPECT_TRUE(isHeld());
    int ends = 0;
    std::string moments;
    chef.onEvent = [&](const std::string& moment) { moments += moment; };
    chef.PlayAction("serve", [&] { ++ends; });
    Advance(0.15);
    EXPECT_TRUE(isHeld());
    EXPECT_EQ(moments, "");
    Advance(0.1);
    EXPECT_FALSE(isHeld());
    EXPECT_EQ(moments, "serve");
    EXPECT_EQ(ends, 0);
    Advance(0.3);
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(isHeld()) << "the dish comes back until the game removes it";
}

TEST_F(SkeletonTest, OnlySmilingFiguresBlink) {
    chef.Play("idle");
    chef.Swap("blink", Picture::Find("more/parts/letter-paper"));  // large enough to be found easily
    auto blinks = [&](const char* mood) {
        chef.SetExpression(mood);
        for (int i = 0; i < 55; ++i) {
            Advance(0.1);  // a blink lasts longer
            if (ShowsSomethingAt(chef.BonePosition("head") + Vec2{180, 60})) return true;
        }
        return false;
    };
    EXPECT_TRUE(blinks("happy"));
    EXPECT_FALSE(blinks("sad")) << "the face with closed eyes smiles, so a sad figure must not blink";
}

TEST_F(SkeletonTest, ClipsBlendSmoothly) {
    Advance(0.5);
    Vec2 before = chef.BonePosition("hand-near"), last = before;
    chef.Play("idle-1-hand");  // lifts that hand
    float longestStep = 0;
    for (int i = 0; i < 10; ++i) {
        TheStage().Step();
        Vec2 now = chef.BonePosition("hand-near");
        longestStep = std::max(longestStep, (now - std::exchange(last, now)).Length());
    }
    EXPECT_GT((last - before).Length(), 30);
    EXPECT_LT(longestStep, 12);
}

TEST_F(SkeletonTest, CallbacksMayChangeEverything) {
    Ref<Node> node = chef.node();
    chef.Play("walk", false,
              [&] { chef.SetFigure("granny"), chef.Play("happy", false, [&] { chef.node().Remove(); }); });
    chef.onEvent = [&](const std::string& moment) {
        if (moment == "step") chef.PlayAction("reach"), chef.PlayAction("serve"), chef.onEvent = nullptr;
    };
    Advance(3);
    EXPECT_FALSE(node);
}

TEST_F(SkeletonTest, FiguresDoNotBreatheInStepAndFrozenOnesNotAtAll) {
    auto& other = root.AddChild("other").Add<Skeleton>();
    other.SetFigure("chef");
    Advance(0.3);
    EXPECT_NE(other.BonePosition("head"), chef.BonePosition("head"));
    chef.frozen = true;
    TheStage().Step();
    Vec2 still = chef.BonePosition("head");
    Advance(0.2);
    EXPECT_EQ(chef.BonePosition("head"), still);
    chef.mirrored = true;
    EXPECT_EQ(chef.BonePosition("head"), (Vec2{-still.x, still.y}));
}
