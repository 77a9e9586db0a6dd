#include "Career.h"

#include <string>

#include "state/ConnectDB.h"
#include "state/GameSetting.h"
#include "state/Hearts.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "worldmap/KeyGates.h"
#include "worldmap/RestaurantReward.h"
#include "worldmap/WorldProgress.h"
#include "worldmap/screens/UnlockNewWorld.h"

namespace {
constexpr int WinsPerEvening = 10, LossesBeforeGoingBack = 4;
constexpr int MaxAttempts = 25;             // at one star of a level, before the career goes on without it
constexpr int MaxAttemptsForMoreStars = 8;  // the same once all worlds are finished
const DateTime FirstEvening = DateTime::Of(2026, 6, 1, 18);
}

Career::Career(const Player& player, unsigned seed)
    : play({.seed = seed, .now = FirstEvening}), random(seed), runner{play, player, random, log} {
    GameSetting.IDWorldMap = 1;
    ConnectDB.LoadDataGame();
    errands.ClaimDailyGifts();
}

void Career::Play(bool allStars) {
    for (const World& world : Worlds) PlayWorld(world.id);
    for (const World& world : Worlds)
        if (allStars) WinAllStars(world.id);
    log.PrintSummary();
}

void Career::PlayWorld(int world) {
    GameSetting.IDWorldMap = world;
    KeyGates::EnterWorld(world);
    LevelProgress::UnlockLevelsUpTo(world, 1);
    for (int losses = 0;;) {
        OpenGates(world);
        const auto progress = WorldProgress::Of(world);
        if (progress.HasAllKeys() && progress.Stars(progress.levelCount) > 0) break;
        const int level = progress.QuickPlayLevel();
        if (TryLevel(world, level)) {
            losses = 0;
        } else if (AttemptsAt(world, level, progress.Stars(level) + 1) >= MaxAttempts) {
            SkipAsWon(world, level);
        } else if (++losses >= LossesBeforeGoingBack) {
            // Replays two easier levels, one by each call.
            if (!ReplayForCoins(world, level) || !ReplayForCoins(world, level))
                log.LogNews("no easier level is left to replay before level " + std::to_string(level));
            losses = LossesBeforeGoingBack / 2;  // goes back sooner if the level is still too hard
        }
    }
    Errands::Grant(UnlockNewWorld::RewardForAllKeys(world));
    log.LogNews("finishes world " + std::to_string(world));
}

void Career::WinAllStars(int world) {
    for (int star : {2, 3})
        for (int level = 1; level <= FindWorld(world)->levelCount; ++level)
            while (LevelProgress::StarsWon(world, level) == star - 1 &&
                   AttemptsAt(world, level, star) < MaxAttemptsForMoreStars)
                TryLevel(world, level);
}

bool Career::TryLevel(int world, int level) {
    if (wonToday >= WinsPerEvening) EndEvening();
    if (!CanPlay()) WaitForHeart();
    const Restaurant& restaurant = *RestaurantOfLevel(world, level);
    AttemptResult result{.world = world, .level = level, .star = LevelProgress::StarsWon(world, level) + 1};
    result.number = log.AttemptsAt(result) + 1;
    runner.Play(restaurant, result);
    wonToday += result.won;
    log.LogAttempt(result);
    errands.RunAll(restaurant.id);
    return result.won;
}

int Career::AttemptsAt(int world, int level, int star) const {
    return log.AttemptsAt({.world = world, .level = level, .star = star});
}

void Career::OpenGates(int world) {
    for (;;) {
        const auto progress = WorldProgress::Of(world);
        if (int restaurant = progress.RestaurantToOpen()) {
            if (!KeyGates::OpenRestaurant(restaurant)) return;
            Errands::Grant(RestaurantReward::Of(restaurant));
            log.LogNews("opens restaurant " + std::to_string(restaurant));
            errands.BuyUpgrades(restaurant);
        } else if (progress.currentLevel != progress.nextGate || !progress.HasKeysForGate() ||
                   !KeyGates::UnlockLevels(world)) {
            return;
        }
    }
}

// Plays for the next star of an earlier level of the same restaurant: the first of the levels with the fewest
// stars that the player hasn't lost too often. Returns false if there is none.
bool Career::ReplayForCoins(int world, int level) {
    const auto progress = WorldProgress::Of(world);
    int best = 0;
    for (int candidate = RestaurantOfLevel(world, level)->firstLevel; candidate < level; ++candidate)
        if (progress.Stars(candidate) < 3 &&
            AttemptsAt(world, candidate, progress.Stars(candidate) + 1) < LossesBeforeGoingBack &&
            (!best || progress.Stars(candidate) < progress.Stars(best)))
            best = candidate;
    if (best) TryLevel(world, best);
    return best > 0;
}

// A real player would give up here. The level counts as won so that the career can go on.
void Career::SkipAsWon(int world, int level) {
    log.LogNews("gives up " + log.LastLevel());
    // RecordWin() below stores a win of the level and star that these settings name.
    GameSetting.IDWorldMap = world;
    GameSetting.Num_Levels = level;
    GameSetting.RankLevel = LevelProgress::StarsWon(world, level) + 1;
    ConnectDB.LoadIndexRankKey(level);
    LevelProgress::RecordWin();
}

void Career::WaitForHeart() {
    log.LogWaitForHeart();
    // AddRegeneratedHearts() adds the hearts that have come back by now, and says when the next one will.
    play.now = play.now + AddRegeneratedHearts().SecondsToNext(play.now) + 1;
}

void Career::EndEvening() {
    wonToday = 0;
    play.now = FirstEvening + SecondsPerDay * log.day++;
    errands.ClaimDailyGifts();
}
