/*
 * Works out which jobs and presents are open by combining the config tables with a few stored
 * keys. A job counts as done once its piece has a stored style, so CompleteJob moves the phase and
 * the progress towards the next present just by writing one. Claiming a present stores its own
 * key, which makes NextPresent go on to the following row.
 */
#include "state/Missions.h"

#include <algorithm>
#include <cstdint>
#include <string>

#include "platform/storage/KeyValueStore.h"
#include "state/ConnectDB.h"
#include "state/LevelProgress.h"
#include "state/UserDataUtils.h"

namespace {
constexpr int StyleCount = 3;  // of each piece

// A piece of the resort has the number of the job that builds it.
std::string PieceKey(int piece) { return "UnlockResortItem" + std::to_string(piece); }
std::string ClaimedKey(int present) { return "BigMission" + std::to_string(present) + "strClaim"; }

Job ToJob(const ConfigRow& row) {
    return {.id = row.Int(0), .phase = row.Int(1), .cards = row.Int(3), .gems = row.Int(4), .pack = row.Int(5)};
}

bool IsDone(int job) { return Missions::Style(job) > 0; }
}  // namespace

Job Missions::FindJob(int job) {
    auto rows = ConnectDB.Table("Mission").Where("ID", int64_t{job});
    // If several rows have this ID, the last one wins.
    return rows.empty() ? Job() : ToJob(*rows.back());
}

// The available jobs are the unfinished ones of the lowest phase that has any.
std::vector<Job> Missions::AvailableJobs() {
    std::vector<Job> available;
    for (const ConfigRow& row : ConnectDB.Table("Mission").rows) {
        Job job = ToJob(row);
        if (job.id < 1 || job.id > JobCount || IsDone(job.id)) continue;
        if (!available.empty() && job.phase > available.front().phase) continue;
        // A lower phase discards what was collected so far, so the table needs no sorting: phases
        // 3, 2, 2, 3 leave the two jobs of phase 2.
        if (!available.empty() && job.phase < available.front().phase) available.clear();
        available.push_back(job);
    }
    return available;
}

int Missions::DoneJobCount() {
    int done = 0;
    for (int job = 1; job <= JobCount; ++job) done += IsDone(job);
    return done;
}

bool Missions::IsFinished() { return DoneJobCount() == JobCount; }

int Missions::Style(int piece) {
    // The key's presence alone decides whether the piece is built; a stored 0 reads as style 1 and
    // a stored 7 as style 3.
    return Storage().HasKey(PieceKey(piece)) ? std::clamp(Storage().GetInt(PieceKey(piece)), 1, StyleCount) : 0;
}

void Missions::SetStyle(int piece, int style) { UserDataUtils::SetInt(PieceKey(piece), style); }

bool Missions::CompleteJob(int id) {
    auto available = AvailableJobs();
    auto job = std::ranges::find(available, id, &Job::id);
    int cards = std::max(0, LevelProgress::CardCount());
    // Searching only the available jobs also refuses finished jobs and those of later phases, so
    // no job is paid for twice.
    if (job == available.end() || cards < job->cards) return false;
    Storage().Batch([&] {
        SetStyle(id, 1);  // also marks the job as done
        LevelProgress::SetCardCount(cards - job->cards);
        if (!Storage().HasKey(FirstJobKey)) UserDataUtils::SetString(FirstJobKey, "Ok");
    });
    return true;
}

Present Missions::NextPresent() {
    Present present;
    int doneJobs = DoneJobCount();
    for (const ConfigRow& row : ConnectDB.Table("MissionBig").rows) {
        // With 6 jobs done and presents that need 3 and 5, the first shows 3 of 3. Once it is
        // claimed, the second shows 6 - 3 = 3 of 5. In the first round nothing is subtracted, as
        // the empty present needs 0.
        doneJobs -= present.neededJobs;  // those of the previous present
        present = {.number = row.Int(0), .neededJobs = std::max(0, row.Int(1)), .gifts = {}};
        // The gifts are pairs of kind and amount in columns 3 and 4, 5 and 6, 7 and 8.
        for (int gift = 0; gift < 3; ++gift)
            present.gifts[static_cast<size_t>(gift)] = {.kind = row.Int(3 + 2 * gift),
                                                        .amount = row.Int(4 + 2 * gift)};
        present.doneJobs = std::clamp(doneJobs, 0, present.neededJobs);
        present.isClaimed = Storage().GetInt(ClaimedKey(present.number)) == 1;
        if (!present.isClaimed) break;
    }
    return present;
}

bool Missions::ClaimPresent(int number) {
    Present present = NextPresent();
    // After a claim NextPresent returns another number or a claimed present, so a second claim of
    // the same one fails.
    if (present.number != number || !present.IsReady()) return false;
    UserDataUtils::SetInt(ClaimedKey(number), 1);
    return true;
}
