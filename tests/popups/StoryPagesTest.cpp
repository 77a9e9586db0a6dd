#include "popups/StoryPages.h"

#include "platform/sound/Sound.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Text.h"
#include "support/Playthrough.h"

namespace {
TEST(StoryPages, TheFirstTapCompletesAPageTheNextTurnsItAndThenTheMapMusicReturns) {
    Playthrough play{{}};
    Storage().SetString("NamePlayer", "<b>Mia");
    for (bool skips : {false, true}) {
        Ref<UIPopup> story = OpenPopup("story-resort");
        ASSERT_TRUE(story);
        play.Advance(1s);
        EXPECT_EQ(TheSound().Music(), "music/terrace");
        auto* words = play.Find<Text>("story-text");
        EXPECT_GE(words->visible, 0) << "still typing";
        EXPECT_FALSE(play.IsShown("speaker-right"));
        if (skips) {
            play.Tap("button-skip");
        } else {
            play.Tap("taps");
            EXPECT_EQ(words->visible, -1);
            play.Tap("taps");
            play.Advance(0.5s);
            EXPECT_TRUE(play.IsShown("speaker-right"));
            EXPECT_EQ(words->Words().find("{0}"), std::string::npos);
            EXPECT_NE(words->Words().find(", Mia!"), std::string::npos) << words->Words();
            for (int tap = 0; tap < 4; ++tap) play.Tap(Vec2{0, 0});
        }
        play.Advance(0.5s);
        EXPECT_FALSE(story);
        EXPECT_EQ(TheSound().Music(), "music/map");
    }
}

TEST(StoryPages, GreetThePlayerByNameHoweverEarlyTheTap) {
    Playthrough play{{}};
    Storage().SetString("NamePlayer", "Mia");
    OpenPopup("story-resort");
    play.Advance(1s);
    for (int tap = 0; tap < 3; ++tap) play.Tap("taps");
    const auto* words = play.Find<Text>("story-text");
    EXPECT_EQ(words->visible, -1);
    EXPECT_NE(words->Words().find(", Mia!"), std::string::npos) << words->Words();
}
}  // namespace
