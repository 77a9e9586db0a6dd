// The missions of the resort, with the shipped tables: the player pays for jobs with cards, and every few jobs
// reaches a milestone and claims its present.
#include "state/Missions.h"

#include <set>

#include "platform/base/Random.h"
#include "platform/storage/KeyValueStore.h"
#include "state/ConnectDB.h"

namespace {
class MissionsTest : public testing::Test {
  protected:
    MissionsTest() {
        Storage().DeleteAll();
        if (ConnectDB.tables.Empty()) ConnectDB.Connect();
    }
    ~MissionsTest() override { Storage().DeleteAll(); }
};

TEST_F(MissionsTest, AllJobsCanBeDoneInAnyOrder) {
    for (unsigned seed = 1; seed <= 20; ++seed) {
        Storage().DeleteAll();
        Storage().SetInt("CurentCard", 217);  // the number of cards: exactly enough for all jobs
        TheRandom().Seed(seed);
        std::set<int> phases, claimedMilestones;
        for (int job = 1; job <= Missions::JobCount; ++job) {
            auto open = Missions::OpenJobs();
            ASSERT_FALSE(open.empty()) << "a job should be open after " << job - 1 << " jobs";
            phases.insert(open.front().phase);
            ASSERT_TRUE(Missions::CompleteJob(TheRandom().Pick(open).id));
            // The player claims some milestones late, and all that are left after the last job.
            auto wantsToClaim = [&] { return job == Missions::JobCount || TheRandom().Range(0, 3) == 0; };
            while (wantsToClaim() && Missions::CurrentMilestone().IsReady()) {
                const int milestone = Missions::CurrentMilestone().number;
                ASSERT_TRUE(Missions::ClaimMilestone(milestone)) << milestone;
                EXPECT_TRUE(claimedMilestones.insert(milestone).second) << milestone << " was claimed twice";
            }
        }
        EXPECT_TRUE(Missions::IsFinished());
        EXPECT_EQ(phases.size(), 28);
        EXPECT_EQ(claimedMilestones.size(), 12);
        EXPECT_EQ(Storage().GetInt("CurentCard"), 0);
    }
}

TEST_F(MissionsTest, OnlyOpenAndAffordableJobsCanBeDone) {
    Storage().SetInt("CurentCard", 2);
    ASSERT_TRUE(Missions::CompleteJob(1));
    ASSERT_TRUE(Missions::CompleteJob(3));
    auto before = Storage().Keys();
    // Jobs 1 and 3 are done, job 5 opens only after jobs 2 to 4, and the others don't exist.
    for (int job : {1, 3, 5, 0, -1, Missions::JobCount + 1}) EXPECT_FALSE(Missions::CompleteJob(job)) << job;
    Storage().SetInt("CurentCard", 0);
    EXPECT_FALSE(Missions::CompleteJob(2)) << "the job should cost a card";
    EXPECT_EQ(Storage().Keys(), before);
    EXPECT_EQ(Storage().GetInt("CurentCard"), 0);
}

TEST_F(MissionsTest, ToleratesInvalidStoredValues) {
    Storage().SetInt("CurentCard", -3);
    Storage().SetInt("MissionPhase", 17);       // ignored: the phase is calculated from the finished jobs
    Storage().SetInt("UnlockResortItem96", 1);  // there are 95 jobs
    EXPECT_EQ(Missions::DoneJobCount(), 0);
    EXPECT_TRUE(Missions::CompleteJob(1)) << "the first job should be free";
    // The stored value of a finished job is the style of its piece, 1 to 3. Others count as the nearest style.
    for (auto [stored, style] : {std::pair{7, 3}, {0, 1}, {-1, 1}, {2, 2}}) {
        Storage().SetInt("UnlockResortItem1", stored);
        EXPECT_EQ(Missions::Style(1), style) << stored;
    }
}

TEST_F(MissionsTest, CompletedMilestonesCanBeClaimedOnce) {
    // The first milestone needs three jobs. Four are done here: the fourth counts towards the second milestone.
    for (int job : {1, 2}) Storage().SetInt("UnlockResortItem" + std::to_string(job), 1);
    EXPECT_EQ(Missions::CurrentMilestone().doneJobs, 2);
    EXPECT_FALSE(Missions::ClaimMilestone(1));
    for (int job : {3, 4}) Storage().SetInt("UnlockResortItem" + std::to_string(job), 1);
    EXPECT_EQ(Missions::CurrentMilestone().doneJobs, 3);
    EXPECT_FALSE(Missions::ClaimMilestone(2));
    EXPECT_TRUE(Missions::ClaimMilestone(1));
    EXPECT_FALSE(Missions::ClaimMilestone(1));
    Milestone next = Missions::CurrentMilestone();
    EXPECT_EQ(next.number, 2);
    EXPECT_EQ(next.doneJobs, 1) << "the fourth job should count towards the next milestone";
}
}  // namespace
