/*
 * Runs a count effect on a label, moves the time forward by hand, and checks the label's text and
 * the number of callback calls. The label must pass through a number in between, end on the exact
 * target and call back once, and an effect whose label is gone must stop.
 */
#include <gtest/gtest.h>

#include <string>

#include "platform/widgets/Text.h"
#include "state/GameSupportUI.h"
#include "support/EmptyStage.h"

namespace {
// Tests labels that count up or down to a new number.
class CountUp : public EmptyStage {};

TEST_F(CountUp, EndsAtTheExactValueEvenIfGameTimeStops) {
    struct Case {
        int from, to;
        const char* finalText;
    };
    // From here on, only unscaled time can move the label.
    TheStage().timeScale = 0;
    for (auto [from, to, finalText] : {Case{90, 100, "x100"}, Case{5, -20, "x-20"}, Case{10, 10, "x10"},
                                       Case{0, 1999999999, "x1999999999"}}) {
        Text& label = root.AddChild("coins").Add<Text>();
        int callbackCount = 0;
        GameSupportUI::OnPlayCountEffect(from, to, 0.5f, label, "x", [&] { ++callbackCount; });
        Advance(0.25);
        // Drops the prefix "x"; stoi also reads a minus sign, as in "x-20".
        const int shown = std::stoi(label.text.substr(1));
        const bool differsFromBoth = shown != from && shown != to;
        EXPECT_EQ(differsFromBoth, from != to) << "halfway, the label shows " << label.text;
        EXPECT_EQ(callbackCount, 0);
        Advance(0.3);
        EXPECT_EQ(label.text, finalText);
        EXPECT_EQ(callbackCount, 1);
    }
}

TEST_F(CountUp, StopsWhenItsLabelIsRemoved) {
    Text& label = root.AddChild("coins").Add<Text>();
    GameSupportUI::OnPlayCountEffect(0, 9, 0.5f, label);
    label.node().Remove();
    Advance(1);  // AddressSanitizer reports any use of the removed label
}
}  // namespace
