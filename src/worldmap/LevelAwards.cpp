#include "worldmap/LevelAwards.h"

#include <string>
#include <vector>

#include "platform/storage/KeyValueStore.h"
#include "state/ConnectDB.h"
#include "state/LevelProgress.h"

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

void AwardMissingKeysAndCards(int world) {
    Storage().Batch([&] {  // AwardKey and AwardCard do nothing if the player already has them
        for (const ConfigRow& row : AwardRows(world)) {
            int level = row.Int(LevelColumn), stars = LevelProgress::StarsWon(world, level);
            auto [keyStar, cardStar] = ReadAwards(row);
            if (keyStar > 0 && stars >= keyStar) LevelProgress::AwardKey(world, level);
            if (cardStar > 0 && stars >= cardStar) LevelProgress::AwardCard(world, level);
        }
    });
}
