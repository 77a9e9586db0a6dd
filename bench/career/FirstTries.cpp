/*
 * Plays every level of a restaurant with each star and seed, and prints how often the player wins
 * and how much of the time nobody waits. Figures of a level are averages over its seeds, and those
 * of a star are averages over its levels. The dice are shared by all tries, so changing the order
 * of the loops would change the pauses.
 */
#include "FirstTries.h"

#include "state/LevelRules.h"
#include "state/Restaurants.h"
#include "support/Cook.h"
#include "support/KitchenShift.h"

void PlayFirstTries(const Player& player, unsigned seeds, const Restaurant& kitchen) {
    std::mt19937 dice(seeds);  // another number gives other players: tune with one, judge with another
    for (int star : {1, 2, 3}) {
        unsigned wonOfStar = 0;
        double idleOfStar = 0;
        for (int level = kitchen.firstLevel; level <= kitchen.lastLevel; ++level) {
            unsigned won = 0;
            double reached = 0, idle = 0;
            std::string conditions;
            // The seeds run from 1 to the given number, so every level and star meets the same
            // seeds.
            for (unsigned seed = 1; seed <= seeds; ++seed) {
                KitchenShift play(kitchen.id, level, star, seed);
                int moments = 0, empty = 0;
                // Called during play both to count the moments and to end the try once the level
                // is over.
                auto watch = [&] {
                    const bool somebodyWaits = KitchenShift::SomebodyWaits();
                    if (somebodyWaits || moments)
                        ++moments, empty += !somebodyWaits;  // from the first order on
                    return KitchenShift::IsOver();
                };
                // The temporary Cook exists until the end of this statement, which covers the
                // whole try.
                Cook(play, [&] { return player.NextPause(dice); }).PlayUntil(watch, 400s);
                // If nobody waits in 30 of 120 moments, the try has 25 %, and with 5 seeds it adds
                // 5 to the average.
                idle += 100.0 * empty / std::max(1, moments) / seeds;
                // Read while this try's state is still in place; the next seed starts another
                // level.
                won += GameSetting.isGamewin;
                reached += 100.0 * GoalCount() / GameSetting.GOAL / seeds;
                conditions = "goal " + std::to_string(GameSetting.Type_Level) +
                             (IsTimed() ? " against the clock" : "") + ", rule " +
                             std::to_string(GameSetting.Condition_Level);
            }
            wonOfStar += won;
            idleOfStar += idle;
            std::printf("%d-%d won %u of %u, reached %.0f %%, nobody waits %.0f %%, %s\n", level, star, won,
                        seeds, reached, idle, conditions.c_str());
        }
        // Includes the first and the last level, so a restaurant with a single level gives 1 and
        // not 0.
        const int levels = kitchen.lastLevel - kitchen.firstLevel + 1;
        std::printf(
            "restaurant %d, star %d: %s wins %.0f %% of first tries, nobody waits %.0f %% of the time\n",
            kitchen.id, star, player.name.data(), 100.0 * wonOfStar / seeds / levels, idleOfStar / levels);
    }
}
