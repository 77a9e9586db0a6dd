/*
 * Loads the particle effects from a JSON file and plays them without a step-by-step simulation.
 * The constructor fixes each particle's start time, lifetime and motion at random, and `Draw` then
 * computes where and how it looks from `age` alone. Drawing changes no state, so a skipped or long
 * frame can't alter a particle's path. An emitter keeps only a pointer to its effect, which must
 * outlive it; those returned by `FindEffect` do, as their map stays unchanged until the program
 * ends.
 */
#include "platform/draw/ParticleEmitter.h"

#include <algorithm>
#include <cmath>
#include <exception>
#include <fstream>
#include <functional>
#include <map>
#include <nlohmann/json.hpp>
#include <numbers>
#include <string>
#include <type_traits>

#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/device/Device.h"
#include "platform/draw/Effect.h"
#include "platform/draw/Painter.h"

using nlohmann::json;
using std::numbers::pi_v;

namespace {
constexpr float Degree = pi_v<float> / 180;
constexpr float GoldenRatioFraction = 0.618f;  // the golden ratio is 1.618
// One swing to both sides takes 2π / 5, about 1.26 seconds.
constexpr float SwaySpeed = 5;                 // radians per second
using Effects = std::map<std::string, Effect, std::less<>>;

// A missing list gives no keyframes. Colours are hex strings in the file, other values plain
// numbers.
template <class T>
std::vector<Keyframe<T>> ReadKeyframes(const json& effect, const char* name) {
    std::vector<Keyframe<T>> keyframes;
    if (!effect.contains(name)) return keyframes;
    for (const json& keyframe : effect[name]) {  // [time, value, ease]
        T value;
        if constexpr (std::is_same_v<T, Color>) value = Color::FromHex(keyframe[1].get<std::string>());
        else value = keyframe[1];
        keyframes.push_back({keyframe[0], value, EaseNamed(keyframe[2].get<std::string>())});
    }
    return keyframes;
}

// content/art/motion/notes.md explains the names in the file, which differ from those in Effect.
Effect ReadEffect(const json& data) {
    Effect effect;
    for (const json& picture : data.at("pictures"))
        effect.pictures.push_back(Picture::TryFind(picture.get<std::string>()));
    // Otherwise, particles whose turn falls on an unknown picture would be invisible.
    std::erase(effect.pictures, Picture{});  // unknown pictures
    effect.count = data.at("number");
    // Optional entries keep the defaults of `Effect`, whereas `at` throws if the pictures or the
    // number are missing.
    auto read = [&](const char* name, auto& field) {
        if (data.contains(name)) data[name].get_to(field);
    };
    read("over", effect.emissionSeconds);
    read("life", effect.lifetime);
    read("at", effect.position);
    read("from", effect.spread);
    read("edge", effect.onRim);
    read("angle", effect.direction);
    read("speed", effect.speed);
    read("drag", effect.drag);
    read("gravity", effect.gravity);
    read("sway", effect.sway);
    read("turn", effect.rotation);
    read("spin", effect.spin);
    read("flip", effect.flipsPerSecond);
    read("behind", effect.isBehindFigure);
    read("stays", effect.inWorldSpace);
    read("clears", effect.endsWithClip);
    effect.size = ReadKeyframes<float>(data, "size");
    effect.alpha = ReadKeyframes<float>(data, "alpha");
    effect.colour = ReadKeyframes<Color>(data, "colour");
    return effect;
}

Effects ReadEffects() {
    Effects effects;
    auto path = TheDevice().AssetFolder() / "effects.json";
    try {
        std::ifstream file(path);
        json content = json::parse(file);
        // An effect that throws ends the loop: those read before it stay usable, it and the rest
        // are absent.
        for (auto& [name, data] : content.items()) effects[name] = ReadEffect(data);
    } catch (const std::exception& error) {
        LogError(path.string() + ": " + error.what());
    }
    return effects;
}

float ValueIn(Effect::Range range, float fraction) { return Lerp(range[0], range[1], fraction); }
}

const Effect* ParticleEmitter::FindEffect(std::string_view name) {
    // Read on the first call only; later changes to the file have no effect.
    static const Effects effects = ReadEffects();
    auto found = effects.find(name);
    return found == effects.end() ? nullptr : &found->second;
}

ParticleEmitter::ParticleEmitter(const Effect& effect) : definition(&effect) {
    Random& random = TheRandom();
    for (int i = 0; i < effect.count; ++i) {
        auto index = static_cast<float>(i);
        // Multiples of the golden ratio spread the directions evenly and keep those of successive particles far
        // apart. A little randomness hides the pattern; dividing by 1.2 keeps the sum between 0 and 1.
        float fraction = (std::fmod(index * GoldenRatioFraction, 1.0f) + random.Fraction() * 0.2f) / 1.2f;
        // Both angles use the same fraction. With directions from 0 to 360 and an equal spread on
        // both axes, particles on the rim therefore fly straight outwards.
        float direction = ValueIn(effect.direction, fraction) * Degree, rimAngle = fraction * 2 * pi_v<float>;
        Vec2 offset = effect.onRim ? Vec2{std::cos(rimAngle), std::sin(rimAngle)}
                                   : Vec2{random.Range(-1.0f, 1.0f), random.Range(-1.0f, 1.0f)};
        Particle& particle = particles.emplace_back();
        // Ten particles over 2 seconds start at 0, 0.2 ... 1.8.
        particle.startTime = effect.emissionSeconds * index / static_cast<float>(effect.count);
        particle.lifetime = ValueIn(effect.lifetime, random.Fraction());
        particle.position =
            Vec2{effect.position[0], effect.position[1]} + Vec2{effect.spread[0], effect.spread[1]} * offset;
        particle.velocity =
            Vec2{std::cos(direction), std::sin(direction)} * ValueIn(effect.speed, random.Fraction());
        particle.rotation = ValueIn(effect.rotation, random.Fraction()) * Degree;
        particle.spin = ValueIn(effect.spin, random.Fraction()) * Degree;
        particle.index = index;
        // The last particle to start needn't be the last to vanish, so all are compared.
        duration = std::max(duration, particle.startTime + particle.lifetime);
    }
}

void ParticleEmitter::StopEmitting() {
    // Particles already in flight live out their lives. If none has started, the duration becomes
    // 0.
    std::erase_if(particles, [&](const Particle& particle) { return particle.startTime > age; });
    duration = 0;
    for (const Particle& particle : particles)
        duration = std::max(duration, particle.startTime + particle.lifetime);
}

void ParticleEmitter::Draw(Painter& painter, const Matrix& transform) const {
    if (definition->pictures.empty()) return;
    for (const Particle& particle : particles) {
        float elapsed = age - particle.startTime, lifeFraction = elapsed / particle.lifetime;
        if (elapsed < 0 || lifeFraction >= 1) continue;
        const float drag = definition->drag;
        // The time in which a particle without drag would get as far as this one.
        float slowedTime = drag > 0 ? (1 - std::exp(-drag * elapsed)) / drag : elapsed;
        Vec2 position = particle.position + particle.velocity * slowedTime;
        // Sway and gravity are added after drag and aren't slowed by it. The index shifts the
        // phase, so that neighbours don't swing in step.
        position.x += definition->sway * std::sin(elapsed * SwaySpeed + particle.index * 2);
        position.y += definition->gravity * elapsed * elapsed / 2;
        // Keyframe times are fractions of the lifetime, so short-lived particles run through the
        // same curve faster.
        float size = ValueAt(definition->size, lifeFraction);
        float rotation = particle.rotation + particle.spin * elapsed;
        float flipAngle = elapsed * definition->flipsPerSecond * 2 * pi_v<float> + particle.index;
        float width = definition->flipsPerSecond > 0 ? std::cos(flipAngle) : 1;  // relative; negative is mirrored
        float c = std::cos(rotation) * size, s = std::sin(rotation) * size;
        Painter::Look look;
        if (!definition->colour.empty()) look.colour = ValueAt(definition->colour, lifeFraction);
        // Must follow the tint, which would overwrite the alpha.
        look.colour.a = ValueAt(definition->alpha, lifeFraction);
        // The stored index, unlike the place in `particles`, survives `StopEmitting`, so no
        // particle changes its picture then.
        Picture picture =
            definition->pictures[static_cast<size_t>(particle.index) % definition->pictures.size()];
        // `width` scales only the picture's own x axis, so a flipping particle turns about its
        // upright axis even when rotated.
        painter.Draw(picture, look, transform * Matrix{c * width, s * width, -s, c, position.x, position.y});
    }
}
