/*
 * Plays the resort story in a running game and follows both ways to its end, tapping through the
 * pages or skipping. A tap on a page that is still being typed only completes it, and the next tap
 * turns it. Either way, the popup must close and the music of the map return. The player's name is
 * stored before the story opens, because its text greets the player.
 */
#include <gtest/gtest.h>

#include <string>

#include "platform/sound/Sound.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Text.h"
#include "popups/StoryPages.h"
#include "support/Playthrough.h"

namespace {
constexpr int All = -1;  // for Text::visibleCharacters

TEST(StoryPages, OneTapCompletesAPageAndTheNextTurnsIt) {
    Playthrough play{{}};
    Storage().SetString("NamePlayer", "<b>Mia");  // markup in a name should be removed
    for (bool skips : {false, true}) {
        // Turns false once the popup is gone, which is checked at the end of each round.
        Ref<UIPopup> story = OpenPopup("story-resort");
        ASSERT_TRUE(story);
        play.Advance(1s);
        EXPECT_EQ(TheSound().MusicClip(), "music/terrace");
        auto* storyText = play.Find<Text>("story-text");
        EXPECT_GE(storyText->visibleCharacters, 0) << "the text should still be typing";
        EXPECT_FALSE(play.IsShown("speaker-right")) << "the second speaker should wait for the next page";
        if (skips) {
            play.Tap("button-skip");
        } else {
            play.Tap("taps");  // this node receives taps on the page
            EXPECT_EQ(storyText->visibleCharacters, All);
            play.Tap("taps");
            play.Advance(0.5s);
            EXPECT_TRUE(play.IsShown("speaker-right"));
            EXPECT_EQ(storyText->CurrentText().find("{0}"), std::string::npos)
                << "the player's name should replace the placeholder";
            // If the name kept its markup, the tag would stand between the comma and the name, and
            // this search would fail.
            EXPECT_NE(storyText->CurrentText().find(", Mia!"), std::string::npos) << storyText->CurrentText();
            for (int tap = 0; tap < 4; ++tap) play.Tap(Vec2{0, 0});  // to the end of the story
        }
        play.Advance(0.5s);
        EXPECT_FALSE(story);
        EXPECT_EQ(TheSound().MusicClip(), "music/map");
    }
}

TEST(StoryPages, AGreetingCompletedByATapContainsTheName) {
    Playthrough play{{}};
    Storage().SetString("NamePlayer", "Mia");
    OpenPopup("story-resort");
    play.Advance(1s);
    for (int tap = 0; tap < 3; ++tap) play.Tap("taps");  // completes a page, turns it and completes the next
    const auto* storyText = play.Find<Text>("story-text");
    EXPECT_EQ(storyText->visibleCharacters, All);
    // Here the page is completed before its typing ends, so the name must be filled in on this
    // path, too.
    EXPECT_NE(storyText->CurrentText().find(", Mia!"), std::string::npos) << storyText->CurrentText();
}
}  // namespace
