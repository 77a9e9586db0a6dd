#include "platform/draw/ParticleEmitter.h"

#include <fstream>
#include <nlohmann/json.hpp>
#include <numbers>

#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/device/Device.h"
#include "platform/draw/Effect.h"
#include "platform/draw/Painter.h"

using nlohmann::json;
using std::numbers::pi_v;

namespace {
constexpr float Degree = pi_v<float> / 180;
using Effects = std::map<std::string, Effect, std::less<>>;

template <class T>
std::vector<Keyframe<T>> Keys(const json& effect, const char* name) {
    std::vector<Keyframe<T>> keys;
    if (!effect.contains(name)) return keys;
    for (const json& key : effect[name]) {
        T value;
        if constexpr (std::is_same_v<T, Color>) value = Color::Hex(key[1].get<std::string>());
        else value = key[1];
        keys.push_back({key[0], value, EaseNamed(key[2].get<std::string>())});
    }
    return keys;
}

Effect ReadEffect(const json& data) {
    Effect effect;
    for (const json& picture : data.at("pictures"))
        effect.pictures.push_back(Picture::TryFind(picture.get<std::string>()));
    std::erase(effect.pictures, Picture{});
    effect.number = data.at("number");
    auto read = [&](const char* name, auto& field) {
        if (data.contains(name)) data[name].get_to(field);
    };
    read("over", effect.over), read("life", effect.life), read("at", effect.position), read("from", effect.from);
    read("angle", effect.angle), read("speed", effect.speed), read("drag", effect.drag);
    read("gravity", effect.gravity), read("sway", effect.sway);
    read("turn", effect.turn), read("spin", effect.spin), read("flip", effect.flip);
    read("edge", effect.edge), read("behind", effect.behind), read("stays", effect.stays);
    effect.size = Keys<float>(data, "size");
    effect.alpha = Keys<float>(data, "alpha");
    effect.colour = Keys<Color>(data, "colour");
    return effect;
}

Effects ReadAll() {
    Effects effects;
    auto path = TheDevice().AssetFolder() / "effects.json";
    try {
        std::ifstream file(path);
        json all = json::parse(file);
        for (auto& [name, data] : all.items()) effects[name] = ReadEffect(data);
    } catch (const std::exception& error) {
        LogError(path.string() + ": " + error.what());
    }
    return effects;
}

float Pick(Effect::Range range, float fraction) { return Mix(range[0], range[1], fraction); }
}

const Effect* ParticleEmitter::Find(std::string_view effect) {
    static const Effects all = ReadAll();
    auto found = all.find(effect);
    return found == all.end() ? nullptr : &found->second;
}

ParticleEmitter::ParticleEmitter(const Effect& effect, std::optional<Vec2> to)
    : definition(&effect), target(to) {
    Random& random = TheRandom();
    for (int i = 0; i < effect.number; ++i) {
        auto number = static_cast<float>(i);
        // Evenly spread, but not in sequence.
        float spread = (std::fmod(number * 0.618f, 1.0f) + random.Fraction() * 0.2f) / 1.2f;
        float angle = Pick(effect.angle, spread) * Degree, direction = spread * 2 * pi_v<float>;
        Vec2 offset = effect.edge ? Vec2{std::cos(direction), std::sin(direction)}
                                  : Vec2{random.Range(-1.0f, 1.0f), random.Range(-1.0f, 1.0f)};
        Particle& particle = particles.emplace_back();
        particle.born = effect.over * number / static_cast<float>(effect.number);
        particle.life = Pick(effect.life, random.Fraction());
        particle.position =
            Vec2{effect.position[0], effect.position[1]} + Vec2{effect.from[0], effect.from[1]} * offset;
        particle.velocity = Vec2{std::cos(angle), std::sin(angle)} * Pick(effect.speed, random.Fraction());
        particle.turn = Pick(effect.turn, random.Fraction()) * Degree;
        particle.spin = Pick(effect.spin, random.Fraction()) * Degree;
        particle.phase = number;
        ends = std::max(ends, particle.born + particle.life);
    }
}

void ParticleEmitter::StopEmitting() {
    std::erase_if(particles, [&](const Particle& particle) { return particle.born > age; });
    ends = 0;
    for (const Particle& particle : particles) ends = std::max(ends, particle.born + particle.life);
}

void ParticleEmitter::Draw(Painter& painter, const Matrix& transform) const {
    if (definition->pictures.empty()) return;
    for (const Particle& particle : particles) {
        float elapsed = age - particle.born, fraction = elapsed / particle.life;
        if (elapsed < 0 || fraction >= 1) continue;
        Vec2 position = particle.position +
                        particle.velocity * (definition->drag > 0
                                                 ? (1 - std::exp(-definition->drag * elapsed)) / definition->drag
                                                 : elapsed);
        position.x += definition->sway * std::sin(elapsed * 5 + particle.phase * 2);
        position.y += definition->gravity * elapsed * elapsed / 2;
        if (target) position = Mix(position, *target, fraction * fraction);
        float size = ValueAt(definition->size, fraction), turn = particle.turn + particle.spin * elapsed;
        float flip =
            definition->flip > 0 ? std::cos(elapsed * definition->flip * 2 * pi_v<float> + particle.phase) : 1;
        float c = std::cos(turn) * size, s = std::sin(turn) * size;
        Painter::Look look;
        if (!definition->colour.empty()) look.colour = ValueAt(definition->colour, fraction);
        look.colour.a = ValueAt(definition->alpha, fraction);
        Picture picture =
            definition->pictures[static_cast<size_t>(particle.phase) % definition->pictures.size()];
        painter.Draw(picture, look, transform * Matrix{c * flip, s * flip, -s, c, position.x, position.y});
    }
}
