#include "worldmap/LevelAwards.h"

#include <string>
#include <vector>

#include "meta/Achievement.h"
#include "platform/storage/KeyValueStore.h"
#include "social/SharedProgress.h"
#include "state/ConnectDB.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "worldmap/screens/Farewell.h"

namespace {
// One row for each level: which star brings its key, and which its card.
const std::vector<ConfigRow>& AwardRows(int world) {
    static const std::vector<ConfigRow> empty;
    // Table() throws if there is no such table, for example when no tables are loaded.
    return ConnectDB.tables.Empty() ? empty : ConnectDB.Table("ControllKey_" + std::to_string(world)).rows;
}
constexpr int LevelColumn = 0, KeyStarColumn = 1, CardStarColumn = 2;

LevelAwards ReadAwards(const ConfigRow& row) {
    // Any number but 1 to 3 means that the level has no key or no card.
    auto star = [&](int column) { return row.Int(column) >= 1 && row.Int(column) <= 3 ? row.Int(column) : 0; };
    return {star(KeyStarColumn), star(CardStarColumn)};
}
}  // namespace

LevelAwards LevelAwards::Of(int world, int level) {
    for (const ConfigRow& row : AwardRows(world))
        if (row.Int(LevelColumn) == level) return ReadAwards(row);
    return {};
}

void GiveMissingAwards() {
    const std::string oldHash = SharedProgress::LocalHash();
    Storage().Batch([&] {  // AwardKey and AwardCard do nothing if the player already has them
        for (const World& world : Worlds)
            for (const ConfigRow& row : AwardRows(world.id)) {
                int level = row.Int(LevelColumn), stars = LevelProgress::StarsWon(world.id, level);
                auto [keyStar, cardStar] = ReadAwards(row);
                if (keyStar > 0 && stars >= keyStar) LevelProgress::AwardKey(world.id, level);
                if (cardStar > 0 && stars >= cardStar) LevelProgress::AwardCard(world.id, level);
            }
        if (Farewell::WasAllStarsPartyShown()) Achievement::CompleteAfterLastLevel();
        // Every device awards these, so the player can't lose them. If the game server knew the game before, it still
        // counts as known. Otherwise, the player might have to choose between two saved games.
        const std::string newHash = SharedProgress::LocalHash();
        if (newHash != oldHash && SharedProgress::HasHash(oldHash)) SharedProgress::AddHash(newHash);
    });
}
