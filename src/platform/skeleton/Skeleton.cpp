#include "platform/skeleton/Skeleton.h"

#include <numbers>
#include <numeric>

#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/draw/Effect.h"
#include "platform/draw/Painter.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"

REGISTER_COMPONENT(Skeleton);

namespace {
constexpr float ChangeTakes = 0.12f;  // seconds from one clip to the next
constexpr float BlinkTakes = 0.11f;
}

struct Skeleton::Happened {
    std::vector<const FigureClip::Event*> events;
    std::vector<std::function<void()>> ends;
};

void Skeleton::Held::Fields(FieldList& f) {
    f("near", near);
    f("far", far);
}

void Skeleton::Fields(FieldList& f) {
    f("figure", figure);
    f("clip", playing);
    f("speed", speed);
    f("frozen", frozen);
    f("mirrored", mirrored);
    f("mood", mood);
    f("held", held);
    f("skin", skin);
}

void Skeleton::OnCreate() {
    Face(std::string(mood));
    if (held.near) Swap("held-near", held.near);
    if (held.far) Swap("held-far", held.far);
    if (!data && !figure.empty()) Skin(std::string(skin));
}

// ---- Who it is ----

void Skeleton::Become(std::string_view newFigure) {
    if (!Figures::Find(newFigure)) return;
    figure = newFigure;
    Skin("");
}

void Skeleton::Skin(std::string_view name) {  // "fashion-1" of "chef" is the figure "chef-1"
    const Figure* found = Figures::Find(name.empty()       ? Figures::Dressed(figure)
                                        : name == "normal" ? figure
                                                           : figure + std::string(name.substr(name.find('-'))));
    if (!found) return;
    skin = name;
    Take(*found);
}

void Skeleton::Take(const Figure& newData) {
    if (std::exchange(data, &newData) == &newData) return;
    sinceChange = ChangeTakes;
    stale = true;
    actions.clear();
    flying.clear();
    untilBlink = Chance().Range(0.0f, 5.0f);
    if (main.clip) {
        if ((main.clip = Find(playing))) return;
        main = {};
        playing.clear();
    }
    if (!playing.empty()) Play(std::string(playing));
    else if (Has("idle")) Play("idle");
}

void Skeleton::Swap(std::string_view boneOrWord, Picture picture) {
    SwapBack(boneOrWord);
    swapped.emplace_back(Figures::Word(boneOrWord), picture);
}
void Skeleton::SwapBack(std::string_view boneOrWord) {
    std::erase_if(swapped, [word = Figures::Word(boneOrWord)](auto& one) { return one.first == word; });
}
void Skeleton::Face(std::string_view newMood) {
    mood = newMood;
    moodWord = mood.empty() ? 0 : Figures::Word(mood);
    stale = true;
}

Picture Skeleton::PictureOf(size_t bone, int word) const {
    int wanted = word ? word : data->bones[bone].word;
    auto other = std::ranges::find(swapped, wanted, &std::pair<int, Picture>::first);
    return other != swapped.end() ? other->second : data->PictureOf(bone, word, level);
}

// ---- What it does ----

const FigureClip* Skeleton::Find(std::string_view clip) const {
    if (!data) return nullptr;
    auto other = data->instead.find(clip);
    return data->FindClip(other == data->instead.end() ? clip : other->second);
}
bool Skeleton::LoopsByItself(std::string_view name) const {
    auto* clip = Find(name);
    return clip && clip->loop;
}
float Skeleton::Duration(std::string_view name) const {
    auto* clip = Find(name);
    return clip ? clip->time / data->speed : 0;
}
float Skeleton::Pace(std::string_view name) const {
    auto* clip = Find(name);
    return clip ? clip->pace * data->speed * data->size : 0;
}

void Skeleton::KeepPace(float ground) {
    Matrix place = node().ToCanvas();
    float pace = Pace(playing) * std::hypot(place.a, place.b);
    if (pace > 0 && ground > 0) speed = std::min(ground / pace, 4.0f);  // beyond, legs are a blur
}

void Skeleton::Play(std::string_view name, bool loop, std::function<void()> atEnd) {
    if (!data) return void(playing = name);
    auto* clip = Find(name);
    if (!clip) return LogError(figure + " has no clip " + std::string(name));
    if (clip == main.clip && loop && main.loop) return void(main.atEnd = std::move(atEnd));
    if (main.clip) {
        Look();
        before = pose;
        sinceChange = 0;
    }
    bool isIdle = loop && name.find("idle") != std::string_view::npos;  // begins anywhere: else all breathe together
    main = {clip, loop, std::move(atEnd), isIdle ? Chance().Part() * clip->time : 0};
    playing = name;
    if (clip->level) level = clip->level;
    stale = true;
}

void Skeleton::Restart() {
    main.time = 0;
    sinceChange = ChangeTakes;
    stale = true;
}

void Skeleton::Act(std::string_view name, std::function<void()> atEnd) {
    auto* clip = Find(name);
    if (!clip) return LogError(figure + " has no action " + std::string(name));
    actions.push_back({clip, false, std::move(atEnd)});
    if (clip->level) level = clip->level;
    stale = true;
}

void Skeleton::OnUpdate() {
    if (!data) return;
    float step = TheStage().GameStep();
    for (Flying& one : flying) one.spray.Step(step);  // no steam stands in the air
    std::erase_if(flying, [](const Flying& one) { return one.spray.IsOver(); });
    if (frozen) return;
    sinceChange += step;
    stale = true;
    if (data->face >= 0 && (untilBlink -= step) < -BlinkTakes) untilBlink = Chance().Range(3.0f, 5.0f);

    Happened happened;
    if (main.clip) Advance(main, step * data->speed * speed, happened);
    for (Running& action : actions) Advance(action, step * data->speed, happened);
    std::erase_if(actions, [](const Running& one) { return one.IsOver(); });
    for (auto* event : happened.events) Tell(*event);
    for (auto& end : happened.ends)
        if (!IsRemoved()) Stage::Guard(this, end);
}

void Skeleton::Advance(Running& one, double by, Happened& happened) {
    if (one.IsOver()) return;
    const FigureClip& clip = *one.clip;
    double from = one.time, length = clip.time, to = from + by;
    bool ends = std::floor(to / length) > std::floor(from / length);
    one.time = to;
    if (!ends || (one.loop && clip.loop)) {
        clip.AddEvents(from, to, happened.events);
    } else {
        clip.AddEvents(from, clip.loop ? length : HUGE_VAL, happened.events);  // those of the very end, too
        one.time = one.loop ? std::fmod(to, length) : length;
        if (one.loop) clip.AddEvents(0, one.time, happened.events);
    }
    if (ends && one.atEnd) happened.ends.push_back(one.atEnd);
}

// One that is named like an effect starts it; the others are moments the game waits for.
void Skeleton::Tell(const FigureClip::Event& event) {
    if (IsRemoved()) return;
    const Effect* effect = Spray::Find(event.name);
    if (!effect) {
        if (auto call = onMoment) Stage::Guard(this, [&] { call(event.name); });
        return;
    }
    Look();
    auto place = [&](int bone) { return bone < 0 ? Vec2{} : pieces[static_cast<size_t>(bone)].place * Vec2{}; };
    Vec2 from = place(event.from);
    std::optional<Vec2> target;
    if (event.to >= 0) target = place(event.to) - from;
    Matrix there{1, 0, 0, 1, from.x, from.y};
    flying.push_back({Spray(*effect, target), effect->stays ? node().ToCanvas() * Side() * there : there});
}

// ---- How it looks ----

void Skeleton::Look() const {
    if (!std::exchange(stale, false)) return;
    pose = data->rest;
    auto face = static_cast<size_t>(data->face);
    if (data->face >= 0) pose.words[face] = moodWord;
    if (main.clip) main.clip->Apply(main.time, data->size, pose);
    for (const Running& action : actions) action.clip->Apply(action.time, data->size, pose);
    if (data->face >= 0 && untilBlink < 0 && pose.words[face] == moodWord &&
        !(main.clip && main.clip->tellsFace)) {
        static const int blink = Figures::Word("blink");
        pose.words[face] = blink;
    }
    if (sinceChange < ChangeTakes) pose.MixFrom(before, sinceChange / ChangeTakes);
    pieces = Stand(pose);
}

std::vector<Skeleton::Piece> Skeleton::Stand(const FigurePose& stance) const {
    std::vector<Piece> all(data->bones.size());
    for (size_t i = 0; i < all.size(); ++i) {
        const FigureBone& bone = data->bones[i];
        const float* value = &stance.values[i * FigurePose::Count];
        const Piece under = bone.parent < 0 ? Piece{} : all[static_cast<size_t>(bone.parent)];
        float turn = value[FigurePose::Turn] * std::numbers::pi_v<float> / 180, c = std::cos(turn),
              s = std::sin(turn);
        float size = bone.size * value[FigurePose::Scale];
        float sx = size * value[FigurePose::Sx], sy = size * value[FigurePose::Sy];
        Matrix own{c * sx,
                   s * sx,
                   -s * sy,
                   c * sy,
                   bone.at.x + value[FigurePose::X],
                   bone.at.y + value[FigurePose::Y]};
        all[i] = {under.place * own, under.forward + value[FigurePose::Z],
                  under.alpha * value[FigurePose::Alpha]};
    }
    return all;
}

Vec2 Skeleton::BonePlace(std::string_view name) const {
    int bone = data ? data->FindBone(name) : -1;
    if (bone < 0) return {};
    Look();
    return Side() * (pieces[static_cast<size_t>(bone)].place * Vec2{});
}

void Skeleton::ShowFlying(Painter& painter, bool behind) const {
    for (const Flying& one : flying) {
        const Effect& effect = one.spray.effect();
        if (effect.behind != behind) continue;
        one.spray.Draw(painter, (effect.stays ? node().ToCanvas().Inverse() : Side()) * one.place);
    }
}

void Skeleton::Draw(Painter& painter) {
    if (!data) return;
    Look();
    order.resize(pieces.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::sort(order, {}, [&](size_t i) { return std::pair(data->bones[i].z + pieces[i].forward, i); });
    ShowFlying(painter, true);
    for (size_t i : order) {
        Picture picture = PictureOf(i, pose.words[i]);
        if (!picture || pieces[i].alpha <= 0) continue;
        Painter::Look look;
        look.colour.a = pieces[i].alpha;
        Vec2 pivot = data->bones[i].pivot;
        painter.Draw(picture, look, Side() * pieces[i].place * Matrix{1, 0, 0, 1, -pivot.x, -pivot.y});
    }
    ShowFlying(painter, false);
}

// Standing at rest: what can be tapped doesn't dance about.
bool Skeleton::Bounds(Rect& bounds) const {
    if (!data) return false;
    Vec2 low{HUGE_VALF, HUGE_VALF}, high = -low;
    std::vector<Piece> rest = Stand(data->rest);
    for (size_t i = 0; i < rest.size(); ++i) {
        Picture picture = PictureOf(i, 0);
        if (!picture) continue;
        Rect one = picture.Bounds();
        for (Vec2 corner : {Vec2{0, 0}, {1, 0}, {0, 1}, {1, 1}}) {
            Vec2 at = Side() * (rest[i].place * (one.at + one.size * corner - data->bones[i].pivot));
            low = {std::min(low.x, at.x), std::min(low.y, at.y)};
            high = {std::max(high.x, at.x), std::max(high.y, at.y)};
        }
    }
    bounds = {low, high - low};
    return high.x > low.x;
}
