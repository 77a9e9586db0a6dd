/*
 * Builds achievements from two sources: goals and gems come from the config table, the score and
 * the collected tiers from storage. ReadRow joins them for All and Of. Nothing is cached, so an
 * Achievement is a snapshot that must be read again after a change. NextUnannounced relies on the
 * keys that MarkAllAnnounced writes, so it has to be asked first.
 */
#include "meta/Achievement.h"

#include <algorithm>
#include <string>

#include "platform/storage/KeyValueStore.h"
#include "state/ConnectDB.h"
#include "state/UserDataUtils.h"

namespace {
// Three columns each, one per tier: goals in 3 to 5, gems in 6 to 8.
constexpr int FirstGoalColumn = 3, FirstGemsColumn = 6;

// The stored key for an announced tier. It numbers achievements from 0, but tiers from 1.
std::string AnnouncedKey(int number, int tier) {
    // Tier 2 of achievement 5 becomes OpenAchie_4level2.
    return "OpenAchie_" + std::to_string(number - 1) + "level" + std::to_string(tier);
}

Achievement ReadRow(const ConfigRow& row, int number) {
    std::string keySuffix = "Type" + std::to_string(number);
    Achievement achievement{
        .number = number,
        .score = Storage().GetInt("Score" + keySuffix),
        .claimedTiers = std::clamp(Storage().GetInt("LevelDone" + keySuffix), 0, Achievement::TierCount)};
    for (int tier = 0; tier < Achievement::TierCount; ++tier) {
        auto index = static_cast<size_t>(tier);
        achievement.goals[index] = row.Int(FirstGoalColumn + tier);
        achievement.gems[index] = std::max(0, row.Int(FirstGemsColumn + tier));
    }
    return achievement;
}
}  // namespace

std::vector<Achievement> Achievement::All() {
    std::vector<Achievement> achievements;
    for (const ConfigRow& row : ConnectDB.Table("Achivement").rows)
        achievements.push_back(ReadRow(row, static_cast<int>(achievements.size()) + 1));
    return achievements;
}

Achievement Achievement::Of(int number) {
    return ReadRow(ConnectDB.Table("Achivement").rows.at(static_cast<size_t>(number) - 1), number);
}

int Achievement::ClaimableCount() {
    return static_cast<int>(std::ranges::count_if(All(), &Achievement::CanClaim));
}

// Stops at the first goal not reached, so goals must rise from tier to tier. With goals 10, 50 and
// 100, a score of 60 gives 2.
int Achievement::TiersReached() const {
    int tiers = 0;
    while (tiers < TierCount && score >= goals[static_cast<size_t>(tiers)]) ++tiers;
    return tiers;
}

int Achievement::NextUnannounced() {
    int next = 0;
    for (const Achievement& achievement : All()) {
        int reached = achievement.TiersReached();
        // Checking the highest tier reached is enough, because MarkAllAnnounced marks the lower
        // ones with it.
        if (reached == 0 || Storage().HasKey(AnnouncedKey(achievement.number, reached))) continue;
        next = achievement.number;           // if more follow, the last one wins
        if (achievement.number == 1) break;  // days played: comes before all others
    }
    return next;
}

// Raises scores to the last goal but never lowers them. The claimed tiers stay unchanged, so the
// player still collects the gems tier by tier.
void Achievement::CompleteAfterLastLevel() {
    constexpr int DaysPlayed = 1;  // needs no levels
    Storage().Batch([] {
        for (const Achievement& achievement : All())
            if (achievement.number != DaysPlayed && achievement.score < achievement.goals.back())
                UserDataUtils::SetInt("ScoreType" + std::to_string(achievement.number), achievement.goals.back());
    });
}

void Achievement::MarkAllAnnounced() {
    Storage().Batch([] {
        for (const Achievement& achievement : All())
            for (int tier = achievement.TiersReached(); tier > 0; --tier)
                if (std::string key = AnnouncedKey(achievement.number, tier); !Storage().HasKey(key))
                    UserDataUtils::SetString(key, "Ok");  // also queues it for the cloud save
    });
}
