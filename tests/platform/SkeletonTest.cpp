/*
 * Plays clips on a Skeleton, advances simulated time and checks the outcome in three ways: by the
 * positions of bones, by the callbacks and events that arrive, and by pixels of a captured frame
 * where only a picture can tell. The fixture starts each test with the figure "chef". Expected
 * counts and moments follow from the lengths of the clips, so a changed clip may need new numbers
 * here.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdint>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "level/Looks.h"
#include "platform/base/Log.h"
#include "platform/device/Window.h"
#include "platform/skeleton/Skeleton.h"
#include "support/EmptyStage.h"

namespace {
class SkeletonTest : public EmptyStage {
  protected:
    // `chef` is declared below but already initialized when this body runs.
    SkeletonTest() { chef.SetFigure("chef"); }
    Skeleton& chef = root.AddChild("chef").Add<Skeleton>();

    // Converts a canvas position, with the origin in the centre and y up, to a pixel of a frame
    // 1280 wide: (0, 0) becomes column 640, row 360. The position must lie inside the window, x
    // from -640 to below 640 and y from above -360 to 360, or the index is out of range. Only red,
    // green and blue are compared, and nothing may cover the top left corner.
    bool ShowsSomethingAt(Vec2 position) {
        TheWindow().Open(1280, 720);
        Pixels frame = TheWindow().CaptureFrame();
        size_t column = static_cast<size_t>(position.x + 640), row = static_cast<size_t>(360 - position.y);
        const uint8_t* pixel = &frame.rgba[(row * 1280 + column) * 4];
        return !std::equal(pixel, pixel + 3, frame.rgba.data());  // the corner shows the plain background
    }
};
}

TEST_F(SkeletonTest, FiguresHaveTheExpectedClips) {
    struct {
        std::vector<std::string> figures, clips;
    } cases[]{
        {{"chef", "chef-3"},
         {"walk", "walk-1-hand", "walk-2-hands", "run", "run-1-hand", "run-2-hands", "idle", "idle-1-hand",
          "idle-2-hands", "waiting", "game-win-2", "reach", "serve", "throw", "idle-present"}},
        {GuestLooks(),  // the misspelt "sitting-oder" is another name of "sitting-order"
         {"walk", "idle", "sitting-idle", "happy", "sitting-happy", "order", "sitting-oder", "sad",
          "sitting-sad", "angry", "sitting-angry", "eating", "sitting-order", "sitting-eating"}},
        {{"fryer", "box"},  // kitchen stations are animated figures, too
         {"lv1-idle", "lv2-fx-tap", "lv3-working", "lv1-done", "lv1-burning", "lv2-burnt", "lv1-fx-unlock"}},
        {{"bin"}, {"bin-eat"}},
    };
    for (auto& [figures, clips] : cases)
        for (const std::string& figure : figures) {
            chef.SetFigure(figure);
            for (const std::string& clip : clips) EXPECT_GT(chef.Duration(clip), 0) << figure << " " << clip;
        }
}

TEST_F(SkeletonTest, ClipsMoveBonesAsInTheReference) {
    // The positions are those of tools/art/animation.js, with y down. After changing a clip, get the new ones from
    //   node -p "require('./tools/art/animation.js').parseRow('girl:walk').positionOf('hand-near', 0.2)"
    struct {
        const char *figure, *clip;
        double seconds;
        const char* bone;
        Vec2 position;
    } cases[]{{"girl", "walk", 0.2, "hand-near", {65.50f, -118.13f}},
              {"chef", "throw", 0.2, "hand-near", {82.44f, -98.01f}},
              {"fryer", "lv3-working", 0.2, "food", {-0.07f, -6.91f}}};
    for (auto& [figure, clip, seconds, bone, expected] : cases) {
        chef.SetFigure(figure);
        chef.Play(clip);
        Advance(seconds);
        // BonePosition has y up and the reference has y down, so y changes its sign: a hand at
        // height 118.13 is compared as -118.13.
        const Vec2 position = chef.BonePosition(bone) * Vec2{1, -1};
        EXPECT_LT((position - expected).Length(), 0.05)
            << figure << " " << clip << ": " << bone << " is at " << position.x << ", " << position.y;
    }
}

TEST_F(SkeletonTest, UnknownClipsAndNewFiguresDoNotStopTheClip) {
    chef.Play("walk");
    chef.Play("fly");
    EXPECT_EQ(chef.CurrentClip(), "walk");
    EXPECT_EQ(TakeLoggedErrors().size(), 1u);
    chef.SetSkin("fashion-2");  // an outfit
    // A new figure continues the current clip if it has one of that name. The fryer below has
    // none.
    chef.SetFigure("granny");   // also has the clip "walk"
    EXPECT_EQ(chef.CurrentClip(), "walk");
    chef.SetFigure("fryer");
    EXPECT_FALSE(chef.HasClip("walk"));
    Advance(1);  // shouldn't crash, although the fryer can't continue the clip
}

TEST_F(SkeletonTest, ClipsReportTheirEndOnceOrAfterEachLoop) {
    struct {
        const char* clip;  // "walk" takes 0.5 s, "waiting" 2.5 s
        bool loop;
        double seconds;
        int expectedCalls;
    } cases[]{
        {"walk", true, 2.6, 5}, {"walk", false, 2.6, 1}, {"waiting", true, 5.1, 2}, {"waiting", false, 9, 1}};
    // The expected calls are the whole loops that fit: 2.6 / 0.5 gives 5 and 5.1 / 2.5 gives 2.
    // Without a loop there is one call, however long the wait.
    for (auto& [clip, loop, seconds, expectedCalls] : cases) {
        int calls = 0;
        chef.Play(clip, loop, [&] { ++calls; });
        Advance(seconds);
        EXPECT_EQ(calls, expectedCalls) << clip << (loop ? " in a loop" : " once");
        if (loop) continue;
        // After its end a single clip must hold its last pose, so the head stays where it is.
        Vec2 finalPosition = chef.BonePosition("head");
        Advance(0.3);
        EXPECT_EQ(chef.BonePosition("head"), finalPosition) << clip;
    }
}

TEST_F(SkeletonTest, EachEventIsReportedOncePerLoop) {
    for (float speed : {0.7f, 1.0f, 3.1f}) {
        std::map<std::string, int> eventCounts;
        chef.onEvent = [&](const std::string& event) { ++eventCounts[event]; };
        chef.speed = speed;
        chef.Play("game-win-2");  // 0.9 s
        // Allows ten loops at each speed, about 12.9 s at 0.7 and 2.9 s at 3.1. At the higher
        // speed a step covers more of the clip, so events are easier to skip or to report twice.
        Advance(0.9 * 10 / speed);
        EXPECT_EQ(eventCounts["jump"], 10) << speed;
        EXPECT_EQ(eventCounts["land"], 10) << speed;
        EXPECT_FALSE(eventCounts.contains("hat-stars")) << "effects such as stars should not be reported";
        chef.Play("idle");
    }
}

TEST_F(SkeletonTest, EffectsOfClipsCanBeReplaced) {
    // Lowers the chef so that the point 184 above the hat stays inside the captured frame, whose
    // top is at y = 360.
    chef.node().position = {0, -250};
    for (bool isReplaced : {false, true}) {
        if (isReplaced)
            chef.effectOverrides = {{"hat-stars", "gloom"}};  // a cloud that lasts longer than the stars
        chef.Play("idle");
        chef.Play("game-win-2", /*loop=*/false);
        // The clip ends after 0.9 s. By 1.2 s the stars are gone, so something above the hat shows
        // that the longer cloud replaced them.
        Advance(1.2);
        const Vec2 aboveTheHat = chef.node().position + chef.BonePosition("hat") + Vec2{0, 184};
        EXPECT_EQ(ShowsSomethingAt(aboveTheHat), isReplaced);
    }
}

TEST_F(SkeletonTest, ServingHidesTheDishUntilTheActionEnds) {
    Picture dish = Picture::Find("donut/dishes/dish-3-lv2");
    chef.Play("idle-1-hand");
    chef.SwapPicture("held-near", dish);  // now the chef holds the dish
    Advance(0.5);
    auto isHeld = [&] { return ShowsSomethingAt(chef.BonePosition("held-near") + Vec2{12, 30}); };
    EXPECT_TRUE(isHeld());
    int ends = 0;
    std::string events;
    chef.onEvent = [&](const std::string& event) { events += event; };
    chef.PlayAction("serve", [&] { ++ends; });
    // Checks at 0.15 s, 0.25 s and 0.55 s after the start of "serve": before its event, after the
    // event with the dish hidden, and after the end with the dish back.
    Advance(0.15);
    EXPECT_TRUE(isHeld());
    EXPECT_EQ(events, "");
    Advance(0.1);
    EXPECT_FALSE(isHeld());
    EXPECT_EQ(events, "serve");
    EXPECT_EQ(ends, 0);
    Advance(0.3);
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(isHeld()) << "\"serve\" should hide the dish only until the action ends";
}

TEST_F(SkeletonTest, SadFiguresDoNotBlink) {
    chef.Play("idle");
    chef.SwapPicture("blink", Picture::Find("more/parts/letter-paper"));  // a large picture that is easy to detect
    // Looks for the picture every 0.1 s for up to 5.5 s and stops at the first sighting. A result
    // of false therefore means that no sample in the whole period showed it.
    auto blinks = [&](const char* mood) {
        chef.SetMood(mood);
        for (int i = 0; i < 55; ++i) {
            Advance(0.1);  // shorter than a blink
            if (ShowsSomethingAt(chef.BonePosition("head") + Vec2{180, 60})) return true;
        }
        return false;
    };
    EXPECT_TRUE(blinks("happy"));
    EXPECT_FALSE(blinks("sad")) << "sad figures should not blink, because the face with closed eyes smiles";
}

TEST_F(SkeletonTest, ClipsBlendSmoothly) {
    Advance(0.5);
    Vec2 start = chef.BonePosition("hand-near"), last = start;
    chef.Play("idle-1-hand");  // raises this hand
    float longestStep = 0;
    for (int i = 0; i < 10; ++i) {
        TheStage().Step();
        Vec2 now = chef.BonePosition("hand-near");
        // `last` takes the new position while its old one is subtracted, which gives the distance
        // covered in this step. The hand has to move more than 30 in all but less than 12 in each
        // step, which a sudden change of pose would break.
        longestStep = std::max(longestStep, (now - std::exchange(last, now)).Length());
    }
    EXPECT_GT((last - start).Length(), 30);
    EXPECT_LT(longestStep, 12);
}

TEST_F(SkeletonTest, FiguresTurnRoundWithoutAJump) {
    chef.PlayAction("reach");  // she leans to one side
    Advance(0.2);
    for (bool mirrored : {true, false}) {  // the second turn interrupts the first
        const Vec2 head = chef.BonePosition("head"), hand = chef.BonePosition("hand-near");
        // No time passes between the two measurements, so a turn has to begin from the pose that
        // is visible now. The second turn starts 0.03 s after the first.
        chef.SetMirrored(mirrored);
        EXPECT_LT((chef.BonePosition("head") - head).Length(), 0.1);
        EXPECT_LT((chef.BonePosition("hand-far") - hand).Length(), 0.1) << "the near hand is now the far one";
        Advance(0.03);
    }
}

TEST_F(SkeletonTest, CallbacksMayReplaceOrRemoveTheFigure) {
    // This reference becomes empty when the node is removed, so it can be checked after the
    // Skeleton is gone.
    Ref<Node> node = chef.node();
    // The end of "walk" changes the figure and starts "happy", whose end removes the node. Both
    // happen inside callbacks of the Skeleton that is being changed or removed.
    chef.Play("walk", /*loop=*/false, [&] {
        chef.SetFigure("granny");
        chef.Play("happy", /*loop=*/false, [&] { chef.node().Remove(); });
    });
    chef.onEvent = [&](const std::string& event) {
        if (event == "step") {
            chef.PlayAction("reach");
            chef.PlayAction("serve");
            // Replaces the handler while it is running, so it comes last: nothing captured is used
            // afterwards.
            chef.onEvent = nullptr;
        }
    };
    Advance(3);
    EXPECT_FALSE(node);
}

TEST_F(SkeletonTest, FiguresBreatheOutOfStepUntilFrozen) {
    auto& other = root.AddChild("other").Add<Skeleton>();
    other.SetFigure("chef");
    Advance(0.3);
    EXPECT_NE(other.BonePosition("head"), chef.BonePosition("head"));
    chef.frozen = true;
    TheStage().Step();
    Vec2 frozenPosition = chef.BonePosition("head");
    Advance(0.2);
    EXPECT_EQ(chef.BonePosition("head"), frozenPosition);
    // Unlike a moving figure, a frozen one is mirrored at once: x changes its sign without a step
    // in between.
    chef.SetMirrored(true);
    EXPECT_EQ(chef.BonePosition("head"), (Vec2{-frozenPosition.x, frozenPosition.y}));
}
