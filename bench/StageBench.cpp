// Measures the engine's own work in one frame, without drawing: updating components and tweens.
#include <benchmark/benchmark.h>

#include "platform/motion/Tween.h"
#include "platform/scene/Stage.h"

namespace {
struct Rotation : Component {
    void OnUpdate() override { node().rotation += TheStage().GameStep() * 90; }
};

void ComponentUpdates(benchmark::State& state) {
    // The nodes are added before the timed loop, so only the steps are measured.
    for (int i = 0; i < state.range(0); ++i) TheStage().Root().AddChild("turning").Add<Rotation>();
    for (auto _ : state) TheStage().Step();
    // The next benchmark uses the same stage and must not update these nodes too.
    TheStage().Close();
}
BENCHMARK(ComponentUpdates)->Arg(5000)->Unit(benchmark::kMicrosecond);

void Tweens(benchmark::State& state) {
    // The tweens loop forever, because tweens that ended after their duration of 1 would leave
    // later iterations less to measure.
    for (int i = 0; i < state.range(0); ++i)
        Animate(TheStage().Root().AddChild("moving")).MoveTo({100, 100}).Over(1).Loop(Forever, LoopKind::BackAndForth);
    for (auto _ : state) TheStage().Step();
    TheStage().Close();
}
BENCHMARK(Tweens)->Arg(5000)->Unit(benchmark::kMicrosecond);
}
