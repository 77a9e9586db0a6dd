#include "state/Missions.h"

#include "platform/store/KeyValueStore.h"
#include "state/ConnectDB.h"
#include "state/LevelProgress.h"
#include "state/UserDataUtils.h"

namespace {
std::string PieceKey(int piece) { return "UnlockResortItem" + std::to_string(piece); }
std::string TakenKey(int rung) { return "BigMission" + std::to_string(rung) + "strClaim"; }

Job ToJob(const ConfigRow& row) { return {row.Int(0), row.Int(1), row.Int(3), row.Int(4), row.Int(5)}; }
}  // namespace

Job Missions::Find(int job) {
    auto rows = ConnectDB.Table("Mission").Where("ID", int64_t{job});
    return rows.empty() ? Job() : ToJob(*rows.back());
}

std::vector<Job> Missions::OpenJobs() {
    std::vector<Job> open;
    for (const ConfigRow& row : ConnectDB.Table("Mission").rows) {
        Job job = ToJob(row);
        if (job.id < 1 || job.id > Jobs || Style(job.id) > 0) continue;
        if (!open.empty() && job.phase > open.front().phase) continue;
        if (!open.empty() && job.phase < open.front().phase) open.clear();
        open.push_back(job);
    }
    return open;
}

int Missions::DoneJobs() {
    int done = 0;
    for (int job = 1; job <= Jobs; ++job) done += Style(job) > 0;
    return done;
}

bool Missions::IsFinished() { return DoneJobs() == Jobs; }

int Missions::Style(int piece) {
    return Store().HasKey(PieceKey(piece)) ? std::clamp(Store().GetInt(PieceKey(piece)), 1, 3) : 0;
}

void Missions::SetStyle(int piece, int style) { UserDataUtils::SetInt(PieceKey(piece), style); }

bool Missions::Do(int id) {
    auto open = OpenJobs();
    auto job = std::ranges::find(open, id, &Job::id);
    int cards = std::max(0, LevelProgress::Cards());
    if (job == open.end() || cards < job->cards) return false;
    Store().Batch([&] {
        SetStyle(id, 1);
        LevelProgress::SetCards(cards - job->cards);
        if (!Store().HasKey("TusD")) UserDataUtils::SetString("TusD", "Ok");
    });
    return true;
}

Rung Missions::CurrentRung() {
    Rung rung;
    int left = DoneJobs();
    for (const ConfigRow& row : ConnectDB.Table("MissionBig").rows) {
        left -= rung.needed;
        rung = {.number = row.Int(0), .needed = std::max(0, row.Int(1)), .gifts = {}};
        for (int gift = 0; gift < 3; ++gift)
            rung.gifts[static_cast<size_t>(gift)] = {row.Int(3 + 2 * gift), row.Int(4 + 2 * gift)};
        rung.done = std::clamp(left, 0, rung.needed);
        rung.isTaken = Store().GetInt(TakenKey(rung.number)) == 1;
        if (!rung.isTaken) break;
    }
    return rung;
}

bool Missions::Take(int number) {
    Rung rung = CurrentRung();
    if (rung.number != number || !rung.IsReady()) return false;
    UserDataUtils::SetInt(TakenKey(number), 1);
    return true;
}
