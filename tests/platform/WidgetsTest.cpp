#include <gtest/gtest.h>

#include "platform/device/Window.h"
#include "platform/widgets/Input.h"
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

    // An input method replaces the text that it is composing. The player may tap elsewhere before it has finished.
    auto* input = play.Find<TextInput>("input");
    play.Tap("input");
    for (const char* text : {"ㅁ", "미", "민"}) TheInput().Type(text, /*isFinished=*/false);
    play.Tap("play");
    EXPECT_EQ(input->Value(), "Wanda민");
    input->OnEnter.Add([&] { input->SetFocus(true); });  // like a popup that refuses the text
    play.Tap("input");
    TheInput().Type("수", /*isFinished=*/false);
    TheInput().Press(Input::Key::Enter);
    TheInput().Type("수");  // the finished text arrives after the key
    play.Advance(0.1s);
    EXPECT_EQ(input->Value(), "Wanda민수");
    TheInput().Type("ㅎ", /*isFinished=*/false);
    TheInput().Press(Input::Key::Backspace);
    play.Type("호");
    EXPECT_EQ(input->Value(), "Wanda민수호") << "Backspace should delete only what was being composed";

    play.Drag({400, 0}, {400, 80});  // scrolls the list "window"
    EXPECT_GT(play.Find<ScrollView>("window")->ScrollFraction().y, 0.2f);

    EXPECT_TRUE(TakeScreenshot("build/widgets.png"));
}
