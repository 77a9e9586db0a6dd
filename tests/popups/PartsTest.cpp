/*
 * Has a button shrink itself away from within its own click, checks that a second tap during the
 * shrinking no longer counts, then shows the part again and expects its own scale of 1.5, not 1.
 */
#include <gtest/gtest.h>

#include "platform/widgets/Button.h"
#include "platform/widgets/Input.h"
#include "popups/Parts.h"
#include "support/EmptyStage.h"

struct PartsTest : EmptyStage {};

TEST_F(PartsTest, AButtonThatShrinksAwayTakesNoMoreTapsAndReturnsAtFullSize) {
    Node& node = root.AddChild("claim");
    node.size = {100, 100};
    node.scale = {1.5f, 1.5f};
    auto& button = node.Add<Button>();
    int taps = 0;
    button.OnClick.Set([&] {
        ++taps;
        ShrinkAway(node);
    });
    const auto tap = [] {
        TheInput().Down({});
        TheInput().Up({});
        Advance(0.1);
    };
    const auto& screen = root.Add<Blocker>();
    for (double seconds : {0.0, 1.0}) {  // returns while it is still shrinking, and after it has gone
        taps = 0;
        tap();
        EXPECT_LT(node.scale.x, 1);
        tap();
        EXPECT_EQ(taps, 1);
        // The two taps have already taken 0.2 s, so the part returns 0.2 s or 1.2 s after the
        // shrinking began.
        Advance(seconds);
        ShowPart(screen, "claim", true);
        Advance(0.5);
        EXPECT_TRUE(node.IsActive());
        EXPECT_FLOAT_EQ(node.scale.x, 1.5f);
    }
}
