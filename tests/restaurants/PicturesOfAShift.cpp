// Not a test: takes 100 screenshots of a level for developers, one every two seconds. The environment variables
// SCREENSHOT_DIR=FOLDER RESTAURANT=7 LEVEL=12 STAR=2 choose the folder and the level, which is played for its second
// star. The default is the restaurant's fifth level, played for its first star. To see a moment in detail, add
// FROM=21 EVERY=1 SHOTS=40: this takes 40 screenshots, a tenth of a second apart, after the first 21 seconds.
#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>

#include "state/LevelRules.h"
#include "state/Restaurants.h"
#include "support/KitchenBot.h"
#include "support/KitchenShift.h"
#include "support/SaveScreenshot.h"

TEST(Kitchens, PicturesOfAShift) {
    if (!std::getenv("SCREENSHOT_DIR")) GTEST_SKIP();
    auto number = [](const char* variable, int defaultValue) {
        const char* value = std::getenv(variable);
        return value ? std::atoi(value) : defaultValue;
    };
    const Restaurant& restaurant = *FindRestaurant(number("RESTAURANT", 1));
    KitchenShift shift(restaurant.id, number("LEVEL", restaurant.firstLevel + 4), number("STAR", 1));
    double nextTime = TheStage().realTime + number("FROM", 0);
    int remaining = number("SHOTS", 100);
    auto saveScreenshots = [&] {
        if (remaining > 0 && TheStage().realTime >= nextTime) {
            nextTime += number("EVERY", 20) * 0.1;  // EVERY is in tenths of a second
            SaveScreenshot("shift");
            --remaining;
        }
        return remaining == 0;
    };
    constexpr KitchenBot::Seconds TimeBetweenTaps = 0.7s, Timeout = 600s;
    KitchenBot(shift, TimeBetweenTaps).PlayUntil(saveScreenshots, Timeout);
    std::printf("level %s: %d of %d towards the goal%s\n", LevelName().c_str(), GoalProgress(),
                GameSetting.GOAL, IsRuleBroken() ? ", rule broken" : "");
}
