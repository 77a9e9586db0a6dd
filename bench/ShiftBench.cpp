// Measures how fast whole shifts in the donut shop run without drawing. A simulated player plays them by taps.
#include <benchmark/benchmark.h>

#include "platform/storage/KeyValueStore.h"
#include "support/Cook.h"
#include "support/DonutLevel.h"

namespace {
void WholeShift(benchmark::State& state) {
    double playedSeconds = 0;
    for (auto _ : state) {
        DonutLevel shift(10, 1, [] { Storage().SetString("TutorialItemBurn", "Ok"); });
        double start = TheStage().realTime;
        Cook cook(shift);
        cook.PlayUntil(
            [] { return GameSetting.isGamewin || GameSetting.isGameLose || GameSetting.isOnPause; }, 600s);
        playedSeconds += TheStage().realTime - start;
        state.counters["dishes"] = GameSetting.Current_Dishes;
    }
    state.counters["times real time"] = benchmark::Counter(playedSeconds, benchmark::Counter::kIsRate);
}
BENCHMARK(WholeShift)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);
}
