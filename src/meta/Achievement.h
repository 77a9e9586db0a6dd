// The 33 achievements. The score of an achievement counts something that the player does, such as serving guests.
// Each achievement has three tiers, and the player earns gems when the score reaches the goal of a tier.
// AddScoreAchiment (state/Achievements.h) raises the scores.
#pragma once
#include <array>
#include <vector>

struct Achievement {
    static constexpr int TierCount = 3;

    int number = 0;  // 1 to 33
    int score = 0;
    int claimedTiers = 0;                        // the number of tiers whose gems the player has collected
    std::array<int, TierCount> goals{}, gems{};  // by tier: the score to reach, and the gems for it

    static std::vector<Achievement> All();
    static Achievement Of(int number);
    static int ClaimableCount();  // the number of achievements with gems to collect

    int TiersReached() const;
    bool IsComplete() const { return claimedTiers >= TierCount; }
    bool CanClaim() const { return claimedTiers < TiersReached(); }

    // The number of the achievement whose new tier the map should announce; 0 if there is none. If there are
    // several, number 1 comes first, then the one with the highest number.
    static int NextUnannounced();
    // Completes the achievements that the player can't reach any more because no level is left to play. Late Guests and
    // Extra Time, for example, are only offered in levels that are about to be lost.
    static void CompleteAfterLastLevel();
    static void MarkAllAnnounced();  // marks all tiers reached so far: the map announces one and skips the others
};
