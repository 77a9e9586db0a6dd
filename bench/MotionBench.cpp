// What everything that moves costs in one step of the game.
#include <benchmark/benchmark.h>

#include "platform/motion/Tween.h"
#include "platform/scene/Stage.h"

static void Tweens(benchmark::State& state) {
    Node& root = TheStage().Root();
    for (int64_t i = 0; i < state.range(0); ++i)
        Animate(root.AddChild("star")).MoveTo({100, 50}).Over(1e6f).Loop(Forever, LoopKind::BackAndForth);
    for (auto _ : state) TheStage().Step();
    TheStage().Close();
    TheStage().Step();
}
BENCHMARK(Tweens)->Arg(5000)->Unit(benchmark::kMicrosecond);
