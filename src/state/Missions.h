// The jobs that rebuild the resort; players read "mission" for a job. Each job builds one piece of the resort, which
// has the same number as the job. Pieces come in three styles, and a piece with a stored style is built. Phase and
// progress are calculated from that.
#pragma once
#include <array>
#include <vector>

struct Job {
    int id = 0;
    int phase = 0;  // the jobs of a phase can be done in any order; when all are done, the next phase begins
    int cards = 0;  // price of the job in cards, which the player wins in levels
    int gems = 0;   // price of another style for the piece
    int pack = 0;   // the pack with the piece's pictures: 4 is "resort4"; 0: they come with the game
};

// After every few jobs, the player can claim a present: a box with up to three gifts.
struct Present {
    struct Gift {
        int kind = 0;  // 0: coins, 1: gems, 5: minutes of unlimited hearts; others: see resort/Presents.cpp
        int amount = 0;
    };
    int number = 0;                    // 0: the table has no presents
    int neededJobs = 0, doneJobs = 0;  // both counted from the previous present
    std::array<Gift, 3> gifts;
    bool isClaimed = false;

    bool IsReady() const { return number > 0 && !isClaimed && doneJobs >= neededJobs; }
};

namespace Missions {
inline constexpr int JobCount = 95;
inline constexpr const char* FirstJobKey = "TusD";  // stored when the first job is done, for TutorialDecorate

Job FindJob(int job);              // returns a job with id 0 if the table has no such row
std::vector<Job> AvailableJobs();  // empty when the resort is finished
int DoneJobCount();
bool IsFinished();

int Style(int piece);                 // 1 to 3; 0 if its job isn't done yet
void SetStyle(int piece, int style);  // charges nothing

// Takes the cards and adds the piece, in one write. If the job isn't available or the player has too few cards,
// returns false and changes nothing.
bool CompleteJob(int job);

Present NextPresent();  // the first one that isn't claimed yet; if there is none, the last one
// Stores that the present was claimed. Call this in the same Storage().Batch() that adds its gifts to
// PendingRewards. Returns false if it isn't the next present or isn't ready.
bool ClaimPresent(int number);
}  // namespace Missions
