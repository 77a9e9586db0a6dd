// The 33 achievements. Each counts something and has three tiers that earn gems. state/Achievements.h raises their scores.
#pragma once
#include <array>
#include <vector>

struct Achievement {
    static constexpr int Tiers = 3;

    int number = 0;  // 1 to 33
    int score = 0;
    int taken = 0;  // tiers whose gems the player has collected
    std::array<int, Tiers> goals{}, gems{};

    static std::vector<Achievement> All();
    static Achievement Of(int number);
    static int ToCollect();  // how many achievements have gems to collect

    int TiersReached() const;
    bool IsComplete() const { return taken >= Tiers; }
    bool CanClaim() const { return taken < TiersReached(); }

    // The achievement to announce next on the map: number 1 if it is unannounced, else the last unannounced one, else 0.
    static int NextUnannounced();
    static void MarkAnnounced();  // marks all reached tiers as announced
};
