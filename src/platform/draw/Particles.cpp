#include "platform/draw/Particles.h"

#include "platform/base/Log.h"
#include "platform/draw/Effect.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"

REGISTER_COMPONENT(Particles);

void Particles::Fields(FieldList& f) {
    f("effect", effect);
    f("playing", playing);
    f("repeating", repeating);
    f("realTime", realTime);
    f("staysBehind", staysBehind);
}

void Particles::OnEnable() {
    if (playing && !effect.empty()) Play();
}

void Particles::Play(std::string_view newEffect) {
    effect = newEffect;
    Play();
}

void Particles::Play() {
    const Effect* found = Spray::Find(effect);
    if (!found) return LogError(node().Path() + ": there is no effect " + effect);
    playing = true;
    untilNext = found->over > 0 ? found->over : found->life[1];
    sprays.push_back({Spray(*found), node().ToCanvas()});
}

void Particles::Stop() {
    sprays.clear();
    playing = false;
}

void Particles::StopEmission() {
    for (Born& one : sprays) one.spray.EmitNoMore();
    playing = false;
}

void Particles::OnUpdate() {
    float by = realTime ? StepSeconds : TheStage().GameStep();
    for (Born& one : sprays) one.spray.Step(by);
    const bool goesOn = repeating && playing && !effect.empty();
    if (goesOn) {
        untilNext -= by;
        if (float late = -untilNext; late >= 0) {
            Play();
            untilNext -= late;
            sprays.back().spray.Step(late);
        }
    }
    std::erase_if(sprays, [](const Born& one) { return one.spray.IsOver(); });
    if (goesWhenOver && sprays.empty() && !goesOn) node().Remove();
}

void Particles::Draw(Painter& painter) {
    Matrix back = staysBehind ? node().ToCanvas().Inverse() : Matrix{};
    for (const Born& one : sprays) one.spray.Draw(painter, staysBehind ? back * one.place : Matrix{});
}

Particles& Burst(std::string_view effect, Node& parent, Vec2 placeOnCanvas) {
    Node& node = parent.AddChild(std::string(effect));
    node.SetPlaceOnCanvas(placeOnCanvas);
    auto& particles = node.Add<Particles>();
    particles.goesWhenOver = true;
    particles.Play(effect);
    return particles;
}
