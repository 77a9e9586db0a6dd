// Measures how long it takes to advance 30 animated figures by one frame and to record their draw commands.
// Nothing is drawn on the screen.
#include <benchmark/benchmark.h>

#include <string>

#include "platform/draw/Painter.h"
#include "platform/scene/Stage.h"
#include "platform/skeleton/Skeleton.h"

namespace {
void Figures(benchmark::State& state) {
    const char* names[]{"chef", "student", "granny", "skater", "fryer", "clerk"};
    for (int i = 0; i < state.range(0); ++i) {
        const std::string name = names[i % 6];
        auto& figure = TheStage().Root().AddChild("figure").Add<Skeleton>();
        figure.SetFigure(name);
        figure.Play(name == "fryer" ? "lv2-working" : i % 2 ? "happy" : "walk");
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
