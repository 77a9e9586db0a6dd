// The missions of the resort, with the shipped tables: the player pays for jobs with cards, and claims a present
// after every few jobs.
#include <gtest/gtest.h>

#include <set>
#include <string>
#include <utility>

#include "platform/base/Random.h"
#include "platform/storage/KeyValueStore.h"
#include "state/ConnectDB.h"
#include "state/Missions.h"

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
        std::set<int> phases, claimedPresents;
        for (int job = 1; job <= Missions::JobCount; ++job) {
            auto available = Missions::AvailableJobs();
            ASSERT_FALSE(available.empty()) << "a job should be available after " << job - 1 << " jobs";
            phases.insert(available.front().phase);
            ASSERT_TRUE(Missions::CompleteJob(TheRandom().Pick(available).id));
            // The player claims some presents late, and all that are left after the last job.
            auto wantsToClaim = [&] { return job == Missions::JobCount || TheRandom().Range(0, 3) == 0; };
            while (wantsToClaim() && Missions::NextPresent().IsReady()) {
                const int present = Missions::NextPresent().number;
                ASSERT_TRUE(Missions::ClaimPresent(present)) << present;
                EXPECT_TRUE(claimedPresents.insert(present).second) << present << " was claimed twice";
            }
        }
        EXPECT_TRUE(Missions::IsFinished());
        EXPECT_EQ(phases.size(), 28);
        EXPECT_EQ(claimedPresents.size(), 12);
        EXPECT_EQ(Storage().GetInt("CurentCard"), 0);
    }
}

TEST_F(MissionsTest, OnlyAvailableAndAffordableJobsCanBeDone) {
    Storage().SetInt("CurentCard", 2);
    ASSERT_TRUE(Missions::CompleteJob(1));
    ASSERT_TRUE(Missions::CompleteJob(3));
    auto before = Storage().Keys();
    // Jobs 1 and 3 are done, job 5 is available only after jobs 2 to 4, and the others don't exist.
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

TEST_F(MissionsTest, EarnedPresentsCanBeClaimedOnlyOnce) {
    // The first present needs three jobs. Four are done here: the fourth counts towards the second present.
    for (int job : {1, 2}) Storage().SetInt("UnlockResortItem" + std::to_string(job), 1);
    EXPECT_EQ(Missions::NextPresent().doneJobs, 2);
    EXPECT_FALSE(Missions::ClaimPresent(1));
    for (int job : {3, 4}) Storage().SetInt("UnlockResortItem" + std::to_string(job), 1);
    EXPECT_EQ(Missions::NextPresent().doneJobs, 3);
    EXPECT_FALSE(Missions::ClaimPresent(2));
    EXPECT_TRUE(Missions::ClaimPresent(1));
    EXPECT_FALSE(Missions::ClaimPresent(1));
    Present next = Missions::NextPresent();
    EXPECT_EQ(next.number, 2);
    EXPECT_EQ(next.doneJobs, 1) << "the fourth job should count towards the next present";
}
}  // namespace
