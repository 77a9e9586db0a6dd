// Syncs a finished game with the game server of this machine. Measures the longest step in CPU time of this thread, because
// the player must not notice it.
#include <benchmark/benchmark.h>

#include <ctime>

#include "platform/storage/KeyValueStore.h"
#include "social/UserDataSyncBehavior.h"
#include "state/UserDataUtils.h"
#include "support/Playthrough.h"

namespace {
constexpr int Keys = 1350;

double CpuSeconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

void ChangeKeys(int keys) {
    static int turn = 0;
    ++turn;
    Storage().Batch([&] {
        for (int i = 0; i < keys; ++i)
            UserDataUtils::SetString("A stored key " + std::to_string(i), "its value " + std::to_string(turn));
    });
}

// Sends everything, like the first sync of each run. The argument is the number of keys changed since the previous sync.
void LongestStepOfASync(benchmark::State& state) {
    Playthrough play{{}};
    ChangeKeys(Keys);
    auto sync = UserDataSyncBehavior::Instance();
    sync->Begin();
    if (!play.AwaitWeb([&] { return UserDataSyncBehavior::CheckIsLogined() && !sync->IsRequestPending(); }))
        return state.SkipWithError("the game server lets nobody in");
    for (auto _ : state) {
        ChangeKeys(static_cast<int>(state.range(0)));
        sync->StartNewSession();
        double longest = 0;
        for (bool hasStarted = false; !hasStarted || sync->IsRequestPending();
             hasStarted |= sync->IsRequestPending()) {
            double start = CpuSeconds();
            TheStage().Step();
            longest = std::max(longest, CpuSeconds() - start);
        }
        state.SetIterationTime(longest);
    }
}
BENCHMARK(LongestStepOfASync)->ArgName("changed")->Arg(1)->Arg(Keys)->UseManualTime()->Iterations(40)->Unit(benchmark::kMillisecond);
}  // namespace
