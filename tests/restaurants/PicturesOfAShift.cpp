// LOOK=FOLDER RESTAURANT=7 LEVEL=12 STAR=2 saves a picture every two seconds of a shift and of what follows it. For a film
// strip of one moment, add FROM=21 EVERY=1 SHOTS=40: it starts at the 21st second, with a tenth of a second between pictures.
#include "state/LevelRules.h"
#include "state/Restaurants.h"
#include "support/Cook.h"
#include "support/KitchenShift.h"
#include "support/SaveScreenshot.h"

TEST(Kitchens, PicturesOfAShift) {
    if (!std::getenv("SCREENSHOT_DIR")) GTEST_SKIP();
    auto number = [](const char* name, int defaultValue) {
        const char* value = std::getenv(name);
        return value ? std::atoi(value) : defaultValue;
    };
    const Restaurant& kitchen = *FindRestaurant(number("RESTAURANT", 1));
    KitchenShift shift(kitchen.id, number("LEVEL", kitchen.firstLevel + 4), number("STAR", 1));
    double next = TheStage().realTime + number("FROM", 0);
    int left = number("SHOTS", 100);
    auto savePictures = [&] {
        if (left > 0 && TheStage().realTime >= next) {
            next += number("EVERY", 20) * 0.1;
            SaveScreenshot("shift");
            --left;
        }
        return left == 0;
    };
    Cook(shift, 0.7s).PlayUntil(savePictures, 600s);
    std::printf("level %s: %d of %d%s\n", LevelName().c_str(), GoalCount(), GameSetting.GOAL,
                RuleBroken() ? ", rule broken" : "");
}
