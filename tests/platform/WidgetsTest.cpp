#include <gtest/gtest.h>

#include "platform/device/Window.h"
#include "platform/widgets/ScrollView.h"
#include "platform/widgets/Text.h"
#include "platform/widgets/TextInput.h"
#include "platform/widgets/Toggle.h"
#include "support/Playthrough.h"

TEST(WidgetsTest, TheSampleSceneRespondsToTapsAndTyping) {
    // Scene names are paths relative to the game's own scenes.
    Playthrough play({.scene = "../../../tests/scenes/widgets"});
    play.Advance(1s);
    auto* sound = play.Find<Toggle>("sound");
    bool wasOn = sound->IsOn();
    play.Tap("sound");
    EXPECT_NE(sound->IsOn(), wasOn);
    EXPECT_EQ(play.IsShown("sound/on"), !wasOn);

    play.Tap("input");
    play.Type("Wanda");
    play.Tap("play");  // a tap elsewhere ends the typing
    EXPECT_FALSE(play.Find<TextInput>("input")->HasFocus());
    EXPECT_EQ(play.Find<Text>("typed")->PlainText(), "Wanda");

    play.Drag({400, 0}, {400, 80});  // scrolls the list "window"
    EXPECT_GT(play.Find<ScrollView>("window")->ScrollFraction().y, 0.2f);

    EXPECT_TRUE(TakeScreenshot("build/widgets.png"));
}
