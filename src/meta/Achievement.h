// The 33 achievements. Each of them counts something and has three tiers, which earn gems. state/Achievements.h
// raises the scores.
#pragma once
#include <array>
#include <vector>

struct Achievement {
    static constexpr int Tiers = 3;

    int number = 0;  // 1 to 33
    int score = 0;
    int claimedTiers = 0;  // the number of tiers whose gems the player has collected
    std::array<int, Tiers> goals{}, gems{};

    static std::vector<Achievement> All();
    static Achievement Of(int number);
    static int ClaimableCount();  // the number of achievements with gems to collect

    int TiersReached() const;
    bool IsComplete() const { return claimedTiers >= Tiers; }
    bool CanClaim() const { return claimedTiers < TiersReached(); }

    // The achievement to announce next on the map: number 1 if it is unannounced, otherwise the last unannounced
    // one; 0 if all are announced.
    static int NextUnannounced();
    static void MarkAnnounced();  // marks all reached tiers as announced
};
