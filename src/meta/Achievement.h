// The 33 awards. Each counts something, and three marks on the way bring gems. All of them are fed by state/Achievements.h.
#pragma once
#include <array>
#include <vector>

struct Achievement {
    static constexpr int Tiers = 3;

    int number = 0;  // 1 to 33
    int score = 0;
    int taken = 0;  // tiers whose gems the player has
    std::array<int, Tiers> goals{}, gems{};

    static std::vector<Achievement> All();
    static Achievement Of(int number);
    static int ToCollect();  // how many awards have gems waiting

    int Reached() const;  // tiers
    bool IsComplete() const { return taken >= Tiers; }
    bool CanClaim() const { return taken < Reached(); }

    // What the map has not told the player yet: the first award if it is among them, else the last; 0 for none.
    static int News();
    static void NoteNews();  // he knows
};
