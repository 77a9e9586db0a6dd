#include "state/Missions.h"

#include "platform/storage/KeyValueStore.h"
#include "state/ConnectDB.h"
#include "state/LevelProgress.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char* FirstJobKey = "TusD";  // stored when the first job is done, for TutorialDecorate
constexpr int StyleCount = 3;                // of each piece

// A piece of the resort has the number of the job that builds it.
std::string PieceKey(int piece) { return "UnlockResortItem" + std::to_string(piece); }
std::string ClaimedKey(int milestone) { return "BigMission" + std::to_string(milestone) + "strClaim"; }

Job ToJob(const ConfigRow& row) {
    return {.id = row.Int(0), .phase = row.Int(1), .cards = row.Int(3), .gems = row.Int(4), .pack = row.Int(5)};
}

bool IsDone(int job) { return Missions::Style(job) > 0; }
}  // namespace

Job Missions::FindJob(int job) {
    auto rows = ConnectDB.Table("Mission").Where("ID", int64_t{job});
    return rows.empty() ? Job() : ToJob(*rows.back());
}

// The open jobs are the unfinished ones of the lowest phase that has any.
std::vector<Job> Missions::OpenJobs() {
    std::vector<Job> open;
    for (const ConfigRow& row : ConnectDB.Table("Mission").rows) {
        Job job = ToJob(row);
        if (job.id < 1 || job.id > JobCount || IsDone(job.id)) continue;
        if (!open.empty() && job.phase > open.front().phase) continue;
        if (!open.empty() && job.phase < open.front().phase) open.clear();
        open.push_back(job);
    }
    return open;
}

int Missions::DoneJobCount() {
    int done = 0;
    for (int job = 1; job <= JobCount; ++job) done += IsDone(job);
    return done;
}

bool Missions::IsFinished() { return DoneJobCount() == JobCount; }

int Missions::Style(int piece) {
    return Storage().HasKey(PieceKey(piece)) ? std::clamp(Storage().GetInt(PieceKey(piece)), 1, StyleCount) : 0;
}

void Missions::SetStyle(int piece, int style) { UserDataUtils::SetInt(PieceKey(piece), style); }

bool Missions::CompleteJob(int id) {
    auto open = OpenJobs();
    auto job = std::ranges::find(open, id, &Job::id);
    int cards = std::max(0, LevelProgress::CardCount());
    if (job == open.end() || cards < job->cards) return false;
    Storage().Batch([&] {
        SetStyle(id, 1);
        LevelProgress::SetCardCount(cards - job->cards);
        if (!Storage().HasKey(FirstJobKey)) UserDataUtils::SetString(FirstJobKey, "Ok");
    });
    return true;
}

Milestone Missions::CurrentMilestone() {
    Milestone milestone;
    int doneJobs = DoneJobCount();
    for (const ConfigRow& row : ConnectDB.Table("MissionBig").rows) {
        doneJobs -= milestone.neededJobs;  // those of the previous milestone
        milestone = {.number = row.Int(0), .neededJobs = std::max(0, row.Int(1)), .gifts = {}};
        for (int gift = 0; gift < 3; ++gift)
            milestone.gifts[static_cast<size_t>(gift)] = {.kind = row.Int(3 + 2 * gift),
                                                          .amount = row.Int(4 + 2 * gift)};
        milestone.doneJobs = std::clamp(doneJobs, 0, milestone.neededJobs);
        milestone.isClaimed = Storage().GetInt(ClaimedKey(milestone.number)) == 1;
        if (!milestone.isClaimed) break;
    }
    return milestone;
}

bool Missions::ClaimMilestone(int number) {
    Milestone milestone = CurrentMilestone();
    if (milestone.number != number || !milestone.IsReady()) return false;
    UserDataUtils::SetInt(ClaimedKey(number), 1);
    return true;
}
