// The jobs that rebuild the resort: job 7 brings piece 7. Only the style of each piece and the presents taken are
// stored; phase and progress follow from these, so a restored game can never get stuck.
#pragma once
#include <array>
#include <vector>

struct Job {
    int id = 0;
    int phase = 0;  // the jobs of a phase can be done in any order, then the next phase opens
    int cards = 0;  // its price
    int gems = 0;   // price of another style of its piece
    int pack = 0;   // the pack with its pictures, see resort.json
};

// A milestone: every few jobs the player gets a present.
struct Milestone {
    struct Gift {
        int kind = 0, amount = 0;  // kinds as in the table, see resort/Presents.h
    };
    int number = 0;  // 0: there are none in the table
    int needed = 0, done = 0;
    std::array<Gift, 3> gifts;
    bool isTaken = false;

    bool IsReady() const { return number > 0 && !isTaken && done >= needed; }
};

namespace Missions {
inline constexpr int JobCount = 95;

Job Find(int job);  // without a row in the table its id is 0, and neither the job nor a style can be bought
std::vector<Job> OpenJobs();  // empty when the resort is finished
int DoneJobs();
bool IsFinished();

int Style(int piece);  // 1 to 3, 0 while its job is not done
void SetStyle(int piece, int style);

// Takes the cards and gives the piece, in one write. False if the job isn't open or costs too much: nothing changes.
bool CompleteJob(int job);

Milestone CurrentMilestone();   // the first one whose present wasn't taken; at the end the last one
bool ClaimMilestone(int rung);  // stores that its present was taken; belongs in one batch with the payment
}  // namespace Missions
