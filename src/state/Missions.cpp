#include "state/Missions.h"

#include "platform/storage/KeyValueStore.h"
#include "state/ConnectDB.h"
#include "state/LevelProgress.h"
#include "state/UserDataUtils.h"

namespace {
std::string PieceKey(int piece) { return "UnlockResortItem" + std::to_string(piece); }
std::string ClaimedKey(int milestone) { return "BigMission" + std::to_string(milestone) + "strClaim"; }

Job ToJob(const ConfigRow& row) { return {row.Int(0), row.Int(1), row.Int(3), row.Int(4), row.Int(5)}; }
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
        if (job.id < 1 || job.id > JobCount || Style(job.id) > 0) continue;
        if (!open.empty() && job.phase > open.front().phase) continue;
        if (!open.empty() && job.phase < open.front().phase) open.clear();
        open.push_back(job);
    }
    return open;
}

int Missions::DoneJobCount() {
    int done = 0;
    for (int job = 1; job <= JobCount; ++job) done += Style(job) > 0;
    return done;
}

bool Missions::IsFinished() { return DoneJobCount() == JobCount; }

int Missions::Style(int piece) {
    return Storage().HasKey(PieceKey(piece)) ? std::clamp(Storage().GetInt(PieceKey(piece)), 1, 3) : 0;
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
        if (!Storage().HasKey("TusD"))
            UserDataUtils::SetString("TusD", "Ok");  // first job done: the tutorial goes on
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
            milestone.gifts[static_cast<size_t>(gift)] = {row.Int(3 + 2 * gift), row.Int(4 + 2 * gift)};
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
