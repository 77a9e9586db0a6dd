// Whole shifts in the donut shop, played by taps without drawing.
#include <benchmark/benchmark.h>

#include "platform/storage/KeyValueStore.h"
#include "support/Cook.h"
#include "support/Shift.h"

namespace {
void WholeShift(benchmark::State& state) {
    double played = 0;
    for (auto _ : state) {
        Shift shift(10, 1, [] { Storage().SetString("TutorialItemBurn", "Ok"); });
        double start = TheStage().realTime;
        Cook cook(shift);
        cook.PlayUntil(
            [] { return GameSetting.isGamewin || GameSetting.isGameLose || GameSetting.isOnPause; }, 600s);
        played += TheStage().realTime - start;
        state.counters["dishes"] = GameSetting.Current_Dishes;
    }
    state.counters["times real time"] = benchmark::Counter(played, benchmark::Counter::kIsRate);
}
BENCHMARK(WholeShift)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);
}
