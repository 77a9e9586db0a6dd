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
    const Effect* found = ParticleEmitter::Find(effect);
    if (!found) return LogError(node().Path() + ": there is no effect " + effect);
    playing = true;
    untilNext = found->over > 0 ? found->over : found->life[1];
    emitters.push_back({ParticleEmitter(*found), node().ToCanvas()});
}

void Particles::Stop() {
    emitters.clear();
    playing = false;
}

void Particles::StopEmission() {
    for (Born& born : emitters) born.emitter.StopEmitting();
    playing = false;
}

void Particles::OnUpdate() {
    float seconds = realTime ? StepSeconds : TheStage().GameStep();
    for (Born& born : emitters) born.emitter.Step(seconds);
    const bool willRepeat = repeating && playing && !effect.empty();
    if (willRepeat) {
        untilNext -= seconds;
        if (float overshoot = -untilNext; overshoot >= 0) {
            Play();
            untilNext -= overshoot;
            emitters.back().emitter.Step(overshoot);
        }
    }
    std::erase_if(emitters, [](const Born& born) { return born.emitter.IsOver(); });
    if (goesWhenOver && emitters.empty() && !willRepeat) node().Remove();
}

void Particles::Draw(Painter& painter) {
    Matrix fromCanvas = staysBehind ? node().ToCanvas().Inverse() : Matrix{};
    for (const Born& born : emitters)
        born.emitter.Draw(painter, staysBehind ? fromCanvas * born.transform : Matrix{});
}

Particles& Burst(std::string_view effect, Node& parent, Vec2 canvasPosition) {
    Node& node = parent.AddChild(std::string(effect));
    node.SetCanvasPosition(canvasPosition);
    auto& particles = node.Add<Particles>();
    particles.goesWhenOver = true;
    particles.Play(effect);
    return particles;
}
