// The jobs that rebuild the resort: job 7 brings piece 7. Stored is only which piece stands in which style and which
// presents were taken; phase and progress follow from that, so a restored game can never be stuck between them.
#pragma once
#include <array>
#include <vector>

struct Job {
    int id = 0;
    int phase = 0;  // jobs of a phase can be done in any order, then the next one opens
    int cards = 0;  // what it costs
    int gems = 0;   // for another style of its piece
    int pack = 0;   // of pictures, see resort.json
};

// Every few jobs there is a present.
struct Rung {
    struct Gift {
        int kind = 0, amount = 0;  // kinds as in the table, see resort/Presents.h
    };
    int number = 0;  // 0: the table has none
    int needed = 0, done = 0;
    std::array<Gift, 3> gifts;
    bool isTaken = false;

    bool IsReady() const { return number > 0 && !isTaken && done >= needed; }
};

namespace Missions {
inline constexpr int Jobs = 95;

Job Find(int job);  // one without a row in the table has the id 0 and can neither be done nor bought for
std::vector<Job> OpenJobs();  // none when the resort is finished
int DoneJobs();
bool IsFinished();

int Style(int piece);  // 1 to 3, 0 while its job is not done
void SetStyle(int piece, int style);

// Takes the cards and gives the piece, in one write. False, and nothing changes, if it is not open or costs too much.
bool Do(int job);

Rung CurrentRung();   // the first whose present was not taken; at the end the last one
bool Take(int rung);  // notes that it was; together with whatever pays it, in one batch
}  // namespace Missions
