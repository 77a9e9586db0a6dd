#include "platform/draw/Particles.h"

#include <fstream>
#include <nlohmann/json.hpp>
#include <numbers>

#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/device/Device.h"
#include "platform/draw/Painter.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"

REGISTER_COMPONENT(Particles);

namespace {
using Pair = std::array<float, 2>;

struct Key {
    float time;
    Color value;  // numbers stand in r
    int ease;     // 0 linear, 1 soft, 2 in, 3 out, 4 out-back
};

struct Recipe {
    std::vector<Picture> pictures;
    int number = 1;
    float over = 0, drag = 0, gravity = 0, sway = 0, flip = 0;
    Pair life{1, 1}, at{}, from{}, angle{}, speed{}, turn{}, spin{};
    bool edge = false;
    std::vector<Key> size, alpha, colour;
};

float EaseOf(int ease, float f) {
    auto inBack = [](float t) { return t * t * (2.7f * t - 1.7f); };
    switch (ease) {
        case 0: return f;
        case 2: return f * f;
        case 3: return f * (2 - f);
        case 4: return 1 - inBack(1 - f);
        default: return (1 - std::cos(std::numbers::pi_v<float> * f)) / 2;
    }
}

Color At(const std::vector<Key>& keys, float time, Color otherwise) {
    if (keys.empty()) return otherwise;
    for (size_t i = 0; i < keys.size(); ++i) {
        if (keys[i].time <= time) continue;
        if (i == 0) return keys[0].value;
        float span = keys[i].time - keys[i - 1].time;
        return Mix(keys[i - 1].value, keys[i].value,
                   EaseOf(keys[i].ease, span > 0 ? (time - keys[i - 1].time) / span : 1));
    }
    return keys.back().value;
}

std::vector<Key> Keys(const nlohmann::json& recipe, const char* name) {
    std::vector<Key> keys;
    if (!recipe.contains(name)) return keys;
    for (auto& key : recipe[name]) {
        std::string ease = key.size() > 2 ? key[2].get<std::string>() : "soft";
        int number = ease == "linear" ? 0 : ease == "in" ? 2 : ease == "out" ? 3 : ease == "out-back" ? 4 : 1;
        Color value =
            key[1].is_string() ? Color::Hex(key[1].get<std::string>()) : Color{key[1].get<float>(), 0, 0, 1};
        keys.push_back({key[0], value, number});
    }
    return keys;
}

const std::map<std::string, Recipe, std::less<>>& Recipes() {
    static const auto all = [] {
        std::map<std::string, Recipe, std::less<>> recipes;
        std::ifstream file(TheDevice().AssetFolder() / "effects.json");
        if (!file) return recipes;
        auto book = nlohmann::json::parse(file);
        for (auto& [name, data] : book.items()) {
            Recipe& recipe = recipes[name];
            for (auto& picture : data["pictures"])
                recipe.pictures.push_back(Picture::TryFind(picture.get<std::string>()));
            recipe.number = data.value("number", 1);
            recipe.edge = data.value("edge", false);
            for (auto [key, field] : {std::pair{"over", &Recipe::over},
                                      {"drag", &Recipe::drag},
                                      {"gravity", &Recipe::gravity},
                                      {"sway", &Recipe::sway},
                                      {"flip", &Recipe::flip}})
                recipe.*field = data.value(key, 0.0f);
            for (auto [key, field] : {std::pair{"life", &Recipe::life},
                                      {"at", &Recipe::at},
                                      {"from", &Recipe::from},
                                      {"angle", &Recipe::angle},
                                      {"speed", &Recipe::speed},
                                      {"turn", &Recipe::turn},
                                      {"spin", &Recipe::spin}})
                if (data.contains(key)) recipe.*field = data[key].get<Pair>();
            recipe.size = Keys(data, "size");
            recipe.alpha = Keys(data, "alpha");
            recipe.colour = Keys(data, "colour");
        }
        return recipes;
    }();
    return all;
}

float Scatter(float seed) {
    float x = std::sin(seed * 127.1f + 11.7f) * 43758.5453f;
    return x - std::floor(x);
}
}

bool Particles::Knows(std::string_view name) { return Recipes().contains(name); }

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
    auto recipe = Recipes().find(effect);
    if (recipe == Recipes().end()) return LogError("there is no effect " + effect);
    playing = true;
    float longest = std::max(recipe->second.life[0], recipe->second.life[1]) + recipe->second.over;
    bursts.push_back({0, longest, Chance().Range(0.0f, 100.0f), staysBehind ? node().ToCanvas() : Matrix{}, true});
}

void Particles::Stop() {
    bursts.clear();
    playing = false;
}
void Particles::StopEmission() { playing = false; }

void Particles::OnUpdate() {
    float by = realTime ? StepSeconds : TheStage().GameStep();
    for (Burst& burst : bursts) burst.age += by;
    auto recipe = Recipes().find(effect);
    if (recipe != Recipes().end() && repeating && playing && !bursts.empty()) {
        float lasts = std::max(0.1f, recipe->second.over);
        if (bursts.back().age >= lasts && bursts.back().age - by < lasts) Play();
    }
    std::erase_if(bursts, [](const Burst& burst) { return burst.age >= burst.ends; });
}

void Particles::Draw(Painter& painter) {
    auto found = Recipes().find(effect);
    if (found == Recipes().end()) return;
    const Recipe& recipe = found->second;
    constexpr float Degree = std::numbers::pi_v<float> / 180;
    for (const Burst& burst : bursts) {
        Matrix back = staysBehind ? node().ToCanvas().Inverse() * burst.born : Matrix{};
        for (int i = 0; i < recipe.number; ++i) {
            auto number = static_cast<float>(i);
            auto chance = [&](float n) { return Scatter(burst.seed + number * 9.1f + n); };
            auto pick = [](Pair range, float part) { return Mix(range[0], range[1], part); };
            float even =
                (std::fmod(number * 0.618f, 1.0f) + chance(1) * 0.2f) / 1.2f;  // spread out, yet not in a row
            float life = pick(recipe.life, chance(2)),
                  age = burst.age - recipe.over * number / static_cast<float>(recipe.number);
            if (age < 0 || age >= life) continue;
            float part = age / life, round = even * 2 * std::numbers::pi_v<float>,
                  angle = pick(recipe.angle, even) * Degree;
            float way = pick(recipe.speed, chance(3)) *
                        (recipe.drag > 0 ? (1 - std::exp(-recipe.drag * age)) / recipe.drag : age);
            Vec2 place{recipe.at[0] + recipe.from[0] * (recipe.edge ? std::cos(round) : chance(4) * 2 - 1) +
                           std::cos(angle) * way + recipe.sway * std::sin(age * 5 + number * 2),
                       recipe.at[1] + recipe.from[1] * (recipe.edge ? std::sin(round) : chance(5) * 2 - 1) +
                           std::sin(angle) * way + recipe.gravity * age * age / 2};
            float size = At(recipe.size, part, {1, 0, 0, 1}).r;
            float flip =
                recipe.flip > 0 ? std::cos(age * recipe.flip * 2 * std::numbers::pi_v<float> + number) : 1;
            float turn = (pick(recipe.turn, chance(6)) + pick(recipe.spin, chance(7)) * age) * Degree;
            float c = std::cos(turn), s = std::sin(turn);
            Painter::Look look;
            look.colour = At(recipe.colour, part, {});
            look.colour.a = At(recipe.alpha, part, {1, 0, 0, 1}).r;
            if (recipe.pictures.empty()) continue;
            Picture picture = recipe.pictures[static_cast<size_t>(i) % recipe.pictures.size()];
            if (picture)
                painter.Draw(
                    picture, look,
                    back * Matrix{c * size * flip, s * size * flip, -s * size, c * size, place.x, place.y});
        }
    }
}

namespace {
struct GoesWhenOver : Component {
    void OnUpdate() override {
        if (auto* particles = Get<Particles>(); !particles || !particles->IsPlaying()) node().Remove();
    }
};
}

void Burst(std::string_view effect, Node& parent, Vec2 placeOnCanvas) {
    Node& node = parent.AddChild(std::string(effect));
    node.SetPlaceOnCanvas(placeOnCanvas);
    auto& particles = node.Add<Particles>();  // on a running node it would begin at once, and without a name
    particles.Play(effect);
    node.Add<GoesWhenOver>();
}
