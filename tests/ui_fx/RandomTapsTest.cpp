// A player who taps wildly, also while screens come and go: nothing may be logged as an error, and nothing may get stuck.
#include <random>

#include "platform/store/KeyValueStore.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Input.h"
#include "state/ConnectDB.h"
#include "state/GameSetting.h"
#include "support/Playthrough.h"

// Taps 150 times at places drawn from a random generator, about two in three of them aimed at a
// button, with short simulated waits between. Afterwards some button must still turn up within ten
// seconds. The game settings are reset before and after, because they are global.
TEST(RandomTaps, LeaveTheGameWhole) {
    GameSetting = {};
    if (ConnectDB.tables.Empty()) ConnectDB.Connect();
    ConnectDB.LoadDataGame();
    Playthrough play{{}};
    Store().SetInt("Levels1", 9);
    TheStage().Open("Map1");
    play.Advance(2s);
    // The fixed seed gives the same numbers in every run, so a failure can be repeated.
    std::mt19937 dice(5);
    auto below = [&](int number) { return static_cast<int>(dice() % static_cast<unsigned>(number)); };
    for (int tap = 0; tap < 150; ++tap) {
        // The canvas has its origin in the middle: x runs from -640 to 639, y from -360 to 359.
        Vec2 place{static_cast<float>(below(1280) - 640), static_cast<float>(below(720) - 360)};
        auto buttons = TheStage().Root().GetAll<Button>(false);
        if (below(3) > 0 && !buttons.empty())
            place =
                buttons[static_cast<size_t>(below(static_cast<int>(buttons.size())))]->node().PlaceOnCanvas();
        TheInput().Down(place);
        play.Advance(0.02s * (1 + below(5)));
        TheInput().Up(place);
        play.Advance(0.02s * (1 + below(40)));
    }
    EXPECT_TRUE(play.AdvanceUntil([] { return !TheStage().Root().GetAll<Button>(false).empty(); }, 10s))
        << "there is nothing left to tap";
    GameSetting = {};
}
