/*
 * Measures how a simulated player does by letting a bot play each level of a restaurant under
 * several seeds. Results of single shifts are averaged into a line for each level, and these into
 * a line for each star. One random generator supplies the pauses of all shifts, so the pauses of a
 * shift also depend on the shifts played before it.
 */
#include "FirstAttempts.h"

#include <algorithm>
#include <cstdio>
#include <random>
#include <string>

#include "state/LevelRules.h"
#include "state/Restaurants.h"
#include "support/KitchenBot.h"
#include "support/KitchenShift.h"

// The attempt count must be at least 1, because the averages divide by it; main ensures this.
void PlayFirstAttempts(const Player& player, unsigned attemptCount, const Restaurant& restaurant) {
    // The number of attempts is also the seed of the pauses between taps. Tune levels with one number, then
    // verify them with another, so that they don't only suit these pauses.
    std::mt19937 random(attemptCount);
    for (int star : {1, 2, 3}) {
        unsigned totalWon = 0;
        double totalIdlePercent = 0;
        for (int level = restaurant.firstLevel; level <= restaurant.lastLevel; ++level) {
            unsigned won = 0;
            double reachedPercent = 0, idlePercent = 0;
            std::string goalAndRule;
            for (unsigned seed = 1; seed <= attemptCount; ++seed) {
                KitchenShift shift(restaurant.id, level, star, seed);
                int steps = 0, idleSteps = 0;  // since the first order; idle: no guest is waiting for food
                // Does two jobs for the bot: it counts the step and tells whether to stop.
                auto countStepAndCheckOver = [&] {
                    const bool isGuestWaiting = KitchenShift::IsGuestWaiting();
                    // Counting starts with the first waiting guest and then goes on even when
                    // nobody waits. If 50 empty steps come first and 60 of the next 300 are idle,
                    // the idle share is 60 / 300 = 20 %.
                    if (isGuestWaiting || steps) {
                        ++steps;
                        idleSteps += !isGuestWaiting;
                    }
                    return KitchenShift::IsOver();
                };
                constexpr auto Timeout = 400s;
                KitchenBot bot(shift, [&] { return player.NextPause(random); });
                bot.cooksAhead = player.cooksAhead;
                bot.PlayUntil(countStepAndCheckOver, Timeout);
                // Each attempt adds its part of the average: 20 % in one of 4 attempts adds 5. The
                // minimum of 1 avoids dividing by zero if no guest ever waited.
                idlePercent += 100.0 * idleSteps / std::max(1, steps) / attemptCount;
                // The result is in the game's shared state, so it must be read before the next
                // shift begins.
                won += GameSetting.isGamewin;
                reachedPercent += 100.0 * GoalProgress() / GameSetting.GOAL / attemptCount;
                goalAndRule = "goal " + std::to_string(GameSetting.Type_Level) +
                              (IsTimed() ? " against the clock" : "") + ", rule " +
                              std::to_string(GameSetting.Condition_Level);
            }
            totalWon += won;
            totalIdlePercent += idlePercent;
            std::printf("%d-%d won %u of %u, reached %.0f %% of the goal, idle %.0f %% of the time, %s\n",
                        level, star, won, attemptCount, reachedPercent, idlePercent, goalAndRule.c_str());
        }
        // Both ends count: levels 11 to 20 are 10 levels. With 5 attempts each, 45 wins then give
        // 45 / 5 / 10 = 90 %.
        const int levelCount = restaurant.lastLevel - restaurant.firstLevel + 1;
        std::printf(
            "restaurant %d, star %d: %s player wins %.0f %% of first attempts, idle %.0f %% of the time\n",
            restaurant.id, star, player.name.data(), 100.0 * totalWon / attemptCount / levelCount,
            totalIdlePercent / levelCount);
    }
}
