// Measures the longest frame while the saved game of a player who has finished everything is synced with a local
// game server. A long frame would make the game stutter. Counts only the CPU time of this thread; the server has
// its own.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <string>

#include "platform/storage/KeyValueStore.h"
#include "social/UserDataSyncBehavior.h"
#include "state/UserDataUtils.h"
#include "support/Playthrough.h"

namespace {
constexpr int KeyCount = 1350;  // stored values of a finished game

double CpuSeconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

// Gives `count` stored values new contents, so that the next sync has to send them.
void ChangeKeys(int count) {
    static int version = 0;
    ++version;
    Storage().Batch([&] {
        for (int i = 0; i < count; ++i)
            UserDataUtils::SetString("A stored key " + std::to_string(i), "its value " + std::to_string(version));
    });
}

// The benchmark's argument is the number of keys changed since the last sync. Each sync sends all keys
// nevertheless, because it is the first of a new session.
void LongestSyncStep(benchmark::State& state) {
    Playthrough play{{}};
    Storage().SetInt("FirstInteraction", 1);  // has accepted the privacy policy
    ChangeKeys(KeyCount);
    auto sync = UserDataSyncBehavior::Instance();
    sync->Begin();
    if (!play.AwaitWeb([&] { return UserDataSyncBehavior::CheckIsLogined() && !sync->IsRequestPending(); }))
        return state.SkipWithError("the login at the game server failed");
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
BENCHMARK(LongestSyncStep)->ArgName("changed")->Arg(1)->Arg(KeyCount)->UseManualTime()->Iterations(40)->Unit(benchmark::kMillisecond);
}  // namespace
