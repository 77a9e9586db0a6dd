/*
 * Runs bursts side by side: Play appends an emitter, OnUpdate ages the emitters, starts the next
 * burst when it is due and erases those that are over, and Draw paints the rest. `playsWhenActive`
 * also gates repetition, and an unknown effect ends it by clearing the name.
 */
#include "platform/draw/Particles.h"

#include "platform/base/Log.h"
#include "platform/draw/Effect.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"

REGISTER_COMPONENT(Particles);

void Particles::Fields(FieldList& f) {
    f("effect", effect);
    f("playing", playsWhenActive);
    f("repeating", repeating);
    f("realTime", realTime);
    f("inWorldSpace", inWorldSpace);
}

void Particles::OnEnable() {
    if (playsWhenActive && !effect.empty()) Play();
}

void Particles::Play(std::string_view newEffect) {
    effect = newEffect;
    Play();
}

void Particles::Play() {
    const Effect* found = ParticleEmitter::FindEffect(effect);
    if (!found) {
        LogError(node().Path() + ": there is no effect " + effect);
        return effect.clear();  // otherwise, OnUpdate would try again in every step
    }
    playsWhenActive = true;
    // The next burst starts after the emission time or, if all particles appear at once, after the longest lifetime.
    secondsUntilRepeat = found->emissionSeconds > 0 ? found->emissionSeconds : found->lifetime[1];
    emitters.push_back({ParticleEmitter(*found), node().ToCanvas()});
}

void Particles::StopEmitting() {
    for (ActiveEmitter& active : emitters) active.emitter.StopEmitting();
    playsWhenActive = false;
}

void Particles::OnUpdate() {
    float seconds = realTime ? StepSeconds : TheStage().GameStep();
    for (ActiveEmitter& active : emitters) active.emitter.Step(seconds);
    const bool willRepeat = repeating && playsWhenActive && !effect.empty();
    if (willRepeat) {
        secondsUntilRepeat -= seconds;
        // With 0.01 s left and a step of 0.03 s, `overshoot` is 0.02: a 1 s interval becomes 0.98
        // s and the new emitter starts 0.02 s old, so the rhythm doesn't drift.
        if (float overshoot = -secondsUntilRepeat; overshoot >= 0) {  // the next burst was due `overshoot` ago
            Play();
            if (effect.empty()) return;       // there was no such effect
            secondsUntilRepeat -= overshoot;  // Play() has set it to the whole interval
            emitters.back().emitter.Step(overshoot);
        }
    }
    std::erase_if(emitters, [](const ActiveEmitter& active) { return active.emitter.IsOver(); });
    // `willRepeat` keeps the node alive when no emitter is left but another burst is due.
    if (removesNodeAtEnd && emitters.empty() && !willRepeat) node().Remove();
}

void Particles::Draw(Painter& painter) {
    // If the node has moved from x = 100 to 130 unrotated and unscaled, the old burst is drawn at
    // -30, so it stays put on the canvas.
    Matrix fromCanvas = inWorldSpace ? node().ToCanvas().Inverse() : Matrix{};
    for (const ActiveEmitter& active : emitters)
        active.emitter.Draw(painter, inWorldSpace ? fromCanvas * active.startTransform : Matrix{});
}

Particles& Burst(std::string_view effect, Node& parent, Vec2 canvasPosition) {
    Node& node = parent.AddChild(std::string(effect));
    // Must precede Play, which records the node's transform.
    node.SetCanvasPosition(canvasPosition);
    auto& particles = node.Add<Particles>();
    particles.removesNodeAtEnd = true;
    particles.Play(effect);
    return particles;
}
