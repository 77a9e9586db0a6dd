/*
 * Turns worlds, restaurants and levels into storage keys, and reads and writes the player's
 * progress under them. Reads go straight to Storage(), while writes go through UserDataUtils,
 * which also queues them for the game server. RecordWin ties the parts together after a win: it
 * takes the level and star from GameSetting, awards a key or card, counts the star, unlocks the
 * next level and stores the star, all in one batch. Some setters also refresh a copy in
 * GameSetting, which must stay equal to the stored value.
 */
#include "state/LevelProgress.h"

#include <algorithm>
#include <string>

#include "platform/base/Json.h"
#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"

namespace {
// Returns the storage key of a value for one world, restaurant or level. (KeyCount() and HasLevelKey() are about
// the keys that open gates on the map.)
std::string KeyFor(const char* prefix, int worldOrRestaurant) {
    // KeyFor("Levels", 2) gives "Levels2". The prefixes are part of existing saves, so their odd
    // spellings must stay.
    return prefix + std::to_string(worldOrRestaurant);
}
// The underscore keeps level 12 of world 1 ("1_12") apart from level 2 of world 11 ("11_2").
std::string KeyFor(const char* prefix, int world, int level) {
    return prefix + std::to_string(world) + "_" + std::to_string(level);
}

// Called after a win. GameSetting.Num_Levels is the number of the level just won. "MAX_LEVEL" stores the newly
// unlocked level, counted through all worlds, and the star just won: "82-2".
void UnlockNextLevel(const World& world) {
    // After the world's last level there is nothing to unlock, so the number stays at levelCount.
    int next = std::min(GameSetting.Num_Levels + 1, world.levelCount);
    // Winning an old level again mustn't move the player back: with level 12 stored, a win of
    // level 5 gives 6 and ends here.
    if (next <= LevelProgress::CurrentLevel(world.id, 0)) return;
    LevelProgress::SetCurrentLevel(world.id, next);
    UserDataUtils::SetString(BestLevelKey, std::to_string(LevelsBefore(world.id) + next) + "-" +
                                               std::to_string(GameSetting.RankLevel));
}
}

int LevelProgress::CurrentLevel(int world, int defaultLevel) {
    return Storage().GetInt(KeyFor("Levels", world), defaultLevel);
}
void LevelProgress::SetCurrentLevel(int world, int level) {
    UserDataUtils::SetInt(KeyFor("Levels", world), level);
}
void LevelProgress::UnlockLevelsUpTo(int world, int level) {
    // The default 0 makes a world that was never entered count as behind level 1.
    // UnlockLevelsUpTo(2, 1) therefore stores a level, and HasEnteredWorld(2) becomes true.
    if (CurrentLevel(world, 0) < level) SetCurrentLevel(world, level);
}
bool LevelProgress::HasEnteredWorld(int world) { return Storage().HasKey(KeyFor("Levels", world)); }
// Only the first edition stored the player's level under these keys.
bool LevelProgress::IsFromFirstEdition() {
    return Storage().HasKey("Levels") || Storage().HasKey("keyLevelOpend");
}

int LevelProgress::StarsWon(int world, int level) {
    // The clamp keeps callers within 0 to 3 stars even if the stored number is out of range.
    return std::clamp(Storage().GetInt(KeyFor("RankLevel_", world, level)), 0, 3);
}
bool LevelProgress::HasLevelKey(int world, int level) {
    // Only the presence of the key counts, not its text "ok". Taking the award back thus means
    // deleting the key, as UndoWin does.
    return Storage().HasKey(KeyFor("GetKeyDone_", world, level));
}
bool LevelProgress::HasLevelCard(int world, int level) {
    return Storage().HasKey(KeyFor("GetCardDone_", world, level));
}
int LevelProgress::KeyCount(int world) { return Storage().GetInt(KeyFor("CurentKey", world)); }
void LevelProgress::SetKeyCount(int world, int keys) {
    UserDataUtils::SetInt(KeyFor("CurentKey", world), keys);
    // GameSetting holds the count of the current world only, so a change in another world must not
    // overwrite it.
    if (world == GameSetting.IDWorldMap) GameSetting.CurentKey = keys;
}
int LevelProgress::CardCount() { return Storage().GetInt("CurentCard"); }
void LevelProgress::SetCardCount(int cards) {
    UserDataUtils::SetInt("CurentCard", cards);
    // Needs no check of the world, unlike SetKeyCount, because cards are counted for all worlds
    // together.
    GameSetting.CurentCard = cards;
}

// In every world, the first gate is in front of level 11.
int LevelProgress::NextGate(int world) { return Storage().GetInt(KeyFor("LevelKeyLock", world), 11); }
void LevelProgress::SetNextGate(int world, int level) {
    UserDataUtils::SetInt(KeyFor("LevelKeyLock", world), level);
    if (world == GameSetting.IDWorldMap) GameSetting._indexLevelKey = level;
}
bool LevelProgress::IsRestaurantOpen(int restaurant) {
    return restaurant == 1 || Storage().HasKey(KeyFor("UnlockRes", restaurant));
}
void LevelProgress::OpenRestaurant(int restaurant) {
    UserDataUtils::SetInt(KeyFor("UnlockRes", restaurant), 1);
}

bool LevelProgress::IsWorldUnlocked(int world) {
    return world == 1 || Storage().HasKey(KeyFor("UnlockWorld", world));
}
bool LevelProgress::IsWorldUnlockedIn(const Json& save, int world) {
    return world == 1 || !save[KeyFor("UnlockWorld", world)].IsNull();
}
void LevelProgress::UnlockWorld(int world) { UserDataUtils::SetString(KeyFor("UnlockWorld", world), "ok"); }
bool LevelProgress::IsWorldRewarded(int world) { return Storage().HasKey(KeyFor("RewardWorld", world)); }
void LevelProgress::MarkWorldRewarded(int world) {
    UserDataUtils::SetString(KeyFor("RewardWorld", world), "done");
}

bool LevelProgress::AwardKey(int world, int level) {
    if (HasLevelKey(world, level)) return false;
    // The count and the marker belong together: with only the count stored, the same key could be
    // won twice; with only the marker, it would be lost.
    Storage().Batch([&] {
        SetKeyCount(world, KeyCount(world) + 1);
        UserDataUtils::SetString(KeyFor("GetKeyDone_", world, level), "ok");
    });
    return true;
}

bool LevelProgress::AwardCard(int world, int level) {
    if (HasLevelCard(world, level)) return false;
    Storage().Batch([&] {
        SetCardCount(CardCount() + 1);
        UserDataUtils::SetString(KeyFor("GetCardDone_", world, level), "ok");
    });
    return true;
}

// Doesn't reduce the player's total number of stars.
void LevelProgress::UndoWin(int world, int level, int star) {
    Storage().Batch([&] {
        // Must come before DeleteKey, which removes the marker that HasLevelKey looks for. Without
        // that marker the count stays as it is.
        if (HasLevelKey(world, level)) SetKeyCount(world, KeyCount(world) - 1);
        UserDataUtils::DeleteKey(KeyFor("GetKeyDone_", world, level));
        // To win star 3 again, the level goes back to 2 stars. A `star` of 0 leaves the stars
        // alone.
        if (star > 0) UserDataUtils::SetInt(KeyFor("RankLevel_", world, level), star - 1);
    });
}

void LevelProgress::RecordWin() {
    const World* world = FindWorld(GameSetting.IDWorldMap);
    // A level below 1 would also give an invalid index into LstStar at the end.
    if (!world || GameSetting.Num_Levels < 1) return;
    const int level = GameSetting.Num_Levels, star = GameSetting.RankLevel;  // the star just won, 1 to 3
    Storage().Batch([&] {
        // IndexRankKey and IndexRankCard say which stars also bring the level's key and card.
        if (GameSetting.IndexRankKey == star && AwardKey(world->id, level)) GameSetting.isShowKey = true;
        // The star is compared first, so AwardCard runs only for the right star. isShowCard is set
        // only if the card is new, not if the player had it already.
        if (GameSetting.IndexRankCard == star && AwardCard(world->id, level)) GameSetting.isShowCard = true;
        const std::string starsKey = KeyFor("CurrentStarWorld", world->id);
        // A win brings one star, so the world's total grows by one, not by `star`.
        const int stars = Storage().GetInt(starsKey) + 1;
        UserDataUtils::SetInt(starsKey, stars);
        (world->id == 1   ? GameSetting.CurrentStarWorld1
         : world->id == 2 ? GameSetting.CurrentStarWorld2
                          : GameSetting.CurrentStarWorld3) = stars;
        UnlockNextLevel(*world);
        UserDataUtils::SetInt(KeyFor("RankLevel_", world->id, level), star);
    });
    auto& levelStars = GameSetting.LstStar;
    // Level 7 is at index 6. A list that is too short is lengthened first, and a longer one keeps
    // its size.
    if (levelStars.size() < static_cast<size_t>(level)) levelStars.resize(static_cast<size_t>(level));
    levelStars[static_cast<size_t>(level) - 1] = star;
}
