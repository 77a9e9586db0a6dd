// Measures how long it takes to advance a room full of animated figures by one step and to hand them to the painter.
#include <benchmark/benchmark.h>

#include "platform/draw/Painter.h"
#include "platform/scene/Stage.h"
#include "platform/skeleton/Skeleton.h"

namespace {
void Figures(benchmark::State& state) {
    const char* names[]{"chef", "student", "granny", "skater", "fryer", "clerk"};
    for (int i = 0; i < state.range(0); ++i) {
        auto& figure = TheStage().Root().AddChild("figure").Add<Skeleton>();
        figure.SetFigure(names[i % 6]);
        figure.Play(i % 6 == 4 ? "lv2-working" : i % 2 ? "happy" : "walk");
    }
    Painter painter;
    for (auto _ : state) {
        TheStage().Step();
        painter.Begin({1280, 720}, 1);
        painter.DrawTree(TheStage().Root());
    }
    TheStage().Close();
}
BENCHMARK(Figures)->Arg(30)->Unit(benchmark::kMicrosecond);
}
