#include "FirstTries.h"

#include "state/LevelRules.h"
#include "state/Restaurants.h"
#include "support/Cook.h"
#include "support/KitchenShift.h"

void PlayFirstTries(const Player& player, unsigned seeds, const Restaurant& kitchen) {
    std::mt19937 dice(seeds);  // another number, other players: tune with one, judge with the next
    for (int star : {1, 2, 3}) {
        unsigned wonOfStar = 0;
        for (int level = kitchen.firstLevel; level <= kitchen.lastLevel; ++level) {
            unsigned won = 0;
            double reached = 0;
            for (unsigned seed = 1; seed <= seeds; ++seed) {
                KitchenShift play(kitchen.id, level, star, seed);
                Cook(play, [&] { return player.NextPause(dice); }).PlayUntil(KitchenShift::IsOver, 400s);
                won += GameSetting.isGamewin;
                reached += 100.0 * GoalCount() / GameSetting.GOAL / seeds;
            }
            wonOfStar += won;
            std::printf("%d-%d won %u of %u, reached %.0f %%, goal %d%s, rule %d\n", level, star, won, seeds,
                        reached, GameSetting.Type_Level, IsTimed() ? " against the clock" : "",
                        GameSetting.Condition_Level);
        }
        std::printf("restaurant %d, star %d: %s wins %.0f %% of first tries\n", kitchen.id, star,
                    player.name.data(),
                    100.0 * wonOfStar / seeds / (kitchen.lastLevel - kitchen.firstLevel + 1));
    }
}
