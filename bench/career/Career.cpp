#include "Career.h"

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
constexpr int WinsPerEvening = 10, LossesBeforeGoingBack = 4, TriesBeforeGivingUp = 25,
              TriesBeforeLeavingStar = 8;
const DateTime FirstEvening = DateTime::Of(2026, 6, 1, 18);
constexpr int64_t SecondsPerDay = 24 * 60 * 60;
}

Career::Career(const Player& player, unsigned seed)
    : play({.seed = seed, .now = FirstEvening}), dice(seed), attempt{play, player, dice, diary} {
    GameSetting.IDWorldMap = 1;
    ConnectDB.LoadDataGame();
    errands.TakeDailyGifts();
}

void Career::Play(bool allStars) {
    for (const World& world : Worlds) PlayWorld(world.id);
    for (const World& world : Worlds)
        if (allStars) WinAllStars(world.id);
    diary.SumUp();
}

void Career::PlayWorld(int world) {
    GameSetting.IDWorldMap = world;
    KeyGates::Load(world);
    LevelProgress::UnlockLevelsUpTo(world, 1);
    for (int lost = 0;;) {
        OpenLocks(world);
        const auto now = WorldProgress::Of(world);
        if (now.HasAllKeys() && now.Stars(now.levels) > 0) break;
        const int level = now.LevelOfQuickPlay();
        if (Try(world, level)) {
            lost = 0;
        } else if (TriesOf(world, level, now.Stars(level) + 1) >= TriesBeforeGivingUp) {
            PassOver(world, level);
        } else if (++lost >= LossesBeforeGoingBack) {
            if (!Earn(world, level) || !Earn(world, level))
                diary.News("nothing left to earn before " + std::to_string(level));
            lost = LossesBeforeGoingBack / 2;
        }
    }
    Errands::Take(UnlockNewWorld::RewardOf(world));
    diary.News("world " + std::to_string(world) + " is done");
}

void Career::WinAllStars(int world) {
    for (int star : {2, 3})
        for (int level = 1; level <= FindWorld(world)->levels; ++level)
            while (LevelProgress::Rank(world, level) == star - 1 &&
                   TriesOf(world, level, star) < TriesBeforeLeavingStar)
                Try(world, level);
}

bool Career::Try(int world, int level) {
    if (wonToday >= WinsPerEvening) EndEvening();
    if (!MayPlay()) WaitForHeart();
    const Restaurant& kitchen = *RestaurantOfLevel(world, level);
    Tried tried{.world = world, .level = level, .star = LevelProgress::Rank(world, level) + 1};
    tried.times = diary.TriesOf(tried) + 1;
    attempt.At(kitchen, tried);
    wonToday += tried.won;
    diary.Note(tried);
    errands.Do(kitchen.id);
    return tried.won;
}

int Career::TriesOf(int world, int level, int star) const {
    return diary.TriesOf({.world = world, .level = level, .star = star});
}

void Career::OpenLocks(int world) {
    for (;;) {
        const auto now = WorldProgress::Of(world);
        if (int restaurant = now.RestaurantToOpen()) {
            if (!KeyGates::OpenRestaurant(restaurant)) return;
            Errands::Take(RestaurantReward::Of(restaurant));
            diary.News("restaurant " + std::to_string(restaurant) + " opens");
            errands.Shop(restaurant);
        } else if (now.currentLevel != now.nextGate || !now.HasKeysForGate() || !KeyGates::UnlockLevels(world)) {
            return;
        }
    }
}

// Plays the next star of the restaurant's easiest level before this one.
bool Career::Earn(int world, int level) {
    const auto now = WorldProgress::Of(world);
    int best = 0;
    for (int candidate = RestaurantOfLevel(world, level)->firstLevel; candidate < level; ++candidate)
        if (now.Stars(candidate) < 3 &&
            TriesOf(world, candidate, now.Stars(candidate) + 1) < LossesBeforeGoingBack &&
            (!best || now.Stars(candidate) < now.Stars(best)))
            best = candidate;
    if (best) Try(world, best);
    return best > 0;
}

// A real player would stop here. The level counts as won so that the career can go on.
void Career::PassOver(int world, int level) {
    diary.News("gives up " + diary.Last());
    GameSetting.IDWorldMap = world;
    GameSetting.Num_Levels = level;
    GameSetting.RankLevel = LevelProgress::Rank(world, level) + 1;
    ConnectDB.LoadIndexRankKey(level);
    LevelProgress::RecordWin();
}

void Career::WaitForHeart() {
    diary.WaitedForHeart();
    play.now = play.now + RefillHeart().SecondsToNext(play.now) + 1;
}

void Career::EndEvening() {
    wonToday = 0;
    play.now = FirstEvening + SecondsPerDay * diary.day++;
    errands.TakeDailyGifts();
}
