// Dragging and zooming on the island, and travelling between the maps and the resort.
// Piece 1 of the island is the hotel.
#include <gtest/gtest.h>

#include <string>

#include "app/ProcessLoading.h"
#include "platform/device/Device.h"
#include "platform/scene/SceneLoader.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Text.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "support/CoveredFraction.h"
#include "support/OnTheIsland.h"
#include "worldmap/UIMapHandle.h"

struct ResortLand : OnTheIsland {};

TEST_F(ResortLand, DraggingAndZoomingNeverLeaveTheIsland) {
    for (Vec2 canvas : {Vec2{1280, 720}, {1600, 720}, {1280, 960}}) {
        // Set before the scene opens, so that the island is laid out for this canvas from the
        // start.
        TheDevice().canvasSize = canvas;
        OpenWithPieces(0);
        auto* camera = play.Find<Camera>("world");
        auto isViewInside = [&] {  // the island measures 2560 x 1440 units, and there is more sea below it
            // The island is centred on the origin, so its edges are at 1280 and 720 units. The
            // extra half unit allows for rounding.
            Rect view = camera->VisibleArea();
            return view.origin.x >= -1280.5f && view.origin.y >= -720.5f - Island::SeaBelow &&
                   view.origin.x + view.size.x <= 1280.5f && view.origin.y + view.size.y <= 720.5f;
        };
        for (float wheelLines : {-40.0f, 40.0f}) {  // zooms out as far as possible, then in
            TheInput().Wheel({}, {0, wheelLines});
            play.Advance(0.1s);
            EXPECT_TRUE(isViewInside()) << "canvas width " << canvas.x << ", wheel " << wheelLines;
        }
        for (Vec2 corner : {Vec2{1, 1}, {-1, 1}, {1, -1}, {-1, -1}}) {
            // Each drag pulls the island 400 units away from the corner along both axes, so the
            // view moves towards that corner. Eight of them are meant to go beyond the edge, where
            // the view has to stop.
            for (int drag = 0; drag < 8; ++drag) play.Drag(corner * 200, corner * -200, 0.1s);
            EXPECT_TRUE(isViewInside());
            // The wheel has left the camera at the largest zoom. At the edge, its centre is half a
            // visible width away from 1280: with a canvas of 1280, that is 640 / MaxZoom.
            // Multiplying by corner.x lets one formula serve the left and the right side.
            EXPECT_NEAR(camera->target.x * corner.x, 1280 - canvas.x / 2 / PichZoom::MaxZoom, 1)
                << "a drag should reach the very edge";
        }

        // Starts from zoom 1, so the zoom expected below is simply the ratio of the distances, 600
        // / 400 = 1.5.
        camera->LookAt({}, 1);
        Vec2 left{-200, 10}, right{200, 10};
        TheInput().Down(left, 1);  // two fingers, 1 and 2, zoom in: they start 400 units apart and end at 600
        TheInput().Down(right, 2);
        Vec2 middleBefore = camera->ToWorld({0, 10});  // between the fingers
        for (int step = 1; step <= 20; ++step) {
            TheInput().Move(left + Vec2{-5.0f * static_cast<float>(step), 0}, 1);
            TheInput().Move(right + Vec2{5.0f * static_cast<float>(step), 0}, 2);
            play.Advance(1s / 60.0);
        }
        EXPECT_NEAR(camera->zoom, 1.5f, 0.1f);
        // The spot between the fingers should stay under them while they spread.
        EXPECT_LT((camera->ToWorld({0, 10}) - middleBefore).Length(), 15);
        Vec2 targetBefore = camera->target;
        TheInput().Up({-300, 10}, 1);
        // The remaining finger moves by one unit only. If the camera mistook the change from the
        // fingers' middle at 0 to this finger at 301 for a drag, it would jump by about 300 / 1.5
        // = 200 units.
        TheInput().Move({301, 10}, 2);
        play.Advance(0.1s);
        EXPECT_LT((camera->target - targetBefore).Length(), 2)
            << "the view should not jump when one finger is lifted";
        TheInput().Up({301, 10}, 2);
        play.Advance(0.1s);
    }
}

TEST_F(ResortLand, OnlyAStillFingerOpensTheStylesOfAPiece) {
    OpenWithPieces(1);
    Vec2 hotel = PiecePosition(1);
    TheInput().Down(hotel);
    // The finger is down for 0.8 s altogether, but moves after 0.3 s. The time before the move
    // must not count towards a long press.
    play.Advance(0.3s);
    TheInput().Move(hotel + Vec2{30, 0});
    play.Advance(0.5s);
    TheInput().Up(hotel + Vec2{30, 0});
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "") << "a finger that drags the island should open nothing";
    // The drag may have moved the island, so the position is looked up again.
    hotel = PiecePosition(1);
    TheInput().Down(hotel, 1);
    play.Advance(0.2s);
    // The second finger comes down during the first one's press and has to cancel it, although
    // neither finger moves.
    TheInput().Down(hotel + Vec2{60, 0}, 2);
    play.Advance(0.5s);
    TheInput().Up(hotel, 1);
    TheInput().Up(hotel + Vec2{60, 0}, 2);
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "") << "two fingers that zoom should open nothing";
    EXPECT_FALSE(play.Find("hold")) << "the ring that fills during a long press should be gone";
    const Vec2 ruin = PiecePosition(7), lookedAt = play.Find<Camera>("world")->target;
    TheInput().Down(ruin);
    play.Advance(0.6s);
    TheInput().Move(ruin - Vec2{50, 0});
    // No time passes between the move and the release, so the drag must count even if both arrive
    // together.
    TheInput().Up(ruin - Vec2{50, 0});
    play.Advance(0.1s);
    EXPECT_NE(play.Find<Camera>("world")->target.x, lookedAt.x)
        << "a finger that rests on a ruin can still drag";
}

TEST_F(ResortLand, TheCameraZoomsInOnAPieceThatIsRestyled) {
    OpenWithPieces(1);
    // Zooms out as far as possible first, so that the default zoom at the end can only come from
    // the long press.
    TheInput().Wheel({}, {0, -40});
    play.Advance(0.1s);
    LongPressPiece(1);
    EXPECT_EQ(TopPopupName(), "decorate");
    EXPECT_NEAR(play.Find<Camera>("world")->zoom, PichZoom::DefaultZoom, 0.01f);
}

TEST_F(ResortLand, ThePanelWithTheStylesDoesNotCoverThePier) {
    constexpr int Pier = 75;  // at the lower edge
    // Stored before the island opens, so that the pier is already unlocked when the scene is
    // built.
    Storage().SetInt("UnlockResortItem75", 1);
    OpenWithPieces(1);
    auto resort = ManageResort::Instance();
    resort->OpenStyles(*resort->Item(Pier));
    // Stops here if the panel doesn't open, because the check below dereferences a node that is
    // looked up by name.
    ASSERT_TRUE(WaitForPopup("decorate"));
    play.Advance(0.5s);
    EXPECT_LT(CoveredFraction(*play.Find("deco-strip"), resort->Item(Pier)->node().Child(0)), 0.05f);
}

TEST_F(ResortLand, VisitingTheResortChangesNothingOnTheMap) {
    auto scenes = SceneLoader::SceneList();
    for (const World& world : Worlds) {
        if (!scenes.contains(world.scene)) continue;  // a new world may not have a map yet
        GameSetting.IDWorldMap = world.id;
        Storage().SetInt("Levels" + std::to_string(world.id), 9);
        // The gift is marked as taken and the first restaurant as unlocked before the map opens,
        // since the test later expects no popup there.
        play.MarkDailyGiftTaken();
        Storage().SetInt("UnlockRes" + std::to_string(RestaurantOfLevel(world.id, 1)->id), 1);
        GameConstan.SetCoin(1234);
        GameSetting.FromTitleOrResort() = true;
        TheStage().Open(scenes.at(world.scene));
        play.Advance(2s);
        UIMapHandle::Instance()->LoadingResortMap();
        play.Advance(1s);
        if (world.id == 1) {
            EXPECT_EQ(TopPopupName(), "resort-closed") << "the resort should be closed before level 10";
            play.Tap("resort-closed-ok");
            Storage().SetInt("Levels1", 10);
            // The first attempt at level 9 was refused, so world 1 tries again with level 10. The
            // other worlds are let in at the first attempt.
            UIMapHandle::Instance()->LoadingResortMap();
        }
        auto waitForScene = [&](int scene) {
            return play.AdvanceUntil(
                [&] { return TheStage().SceneIndex() == scene && !ProcessLoading::Instance(); }, 20s);
        };
        ASSERT_TRUE(waitForScene(GameConstan.id_scene_Resort));
        EXPECT_EQ(play.Find<Text>("coins")->PlainText(), "1234");
        EXPECT_EQ(play.Find<Text>("profile-level")->PlainText(), std::to_string(world.id == 1 ? 10 : 9));
        play.Tap("tab-map");
        ASSERT_TRUE(waitForScene(world.scene));
        EXPECT_EQ(play.Find<Text>("coins")->PlainText(), "1234");
        // Gives a popup that opens with a delay the time to appear before the check.
        play.Advance(3s);
        EXPECT_EQ(TopPopupName(), "") << "no level should open by itself";
        EXPECT_EQ(GameSetting.IDWorldMap, world.id);
    }
}
