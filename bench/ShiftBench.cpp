// Measures how fast the game can run without drawing: a simulated player plays whole levels of the donut shop by
// taps.
#include <benchmark/benchmark.h>

#include "platform/storage/KeyValueStore.h"
#include "support/DonutLevel.h"
#include "support/KitchenBot.h"

namespace {
void WholeShift(benchmark::State& state) {
    double playedSeconds = 0;
    for (auto _ : state) {
        constexpr int Level = 10, Star = 1;
        auto skipTutorial = [] { Storage().SetString("TutorialItemBurn", "Ok"); };  // about burnt food
        DonutLevel shift(Level, Star, skipTutorial);
        double start = TheStage().realTime;
        KitchenBot bot(shift);
        // A level that is lost pauses first, to offer the player a rescue.
        bot.PlayUntil([] { return GameSetting.isGamewin || GameSetting.isGameLose || GameSetting.isOnPause; },
                      600s);
        playedSeconds += TheStage().realTime - start;
        state.counters["dishes"] = GameSetting.Current_Dishes;
    }
    state.counters["times real time"] = benchmark::Counter(playedSeconds, benchmark::Counter::kIsRate);
}
BENCHMARK(WholeShift)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);
}
