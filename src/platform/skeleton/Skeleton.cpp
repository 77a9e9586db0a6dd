#include "platform/skeleton/Skeleton.h"

#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/draw/Effect.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"

REGISTER_COMPONENT(Skeleton);

static constexpr float BlinkSeconds = 0.11f;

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
    SetExpression(std::string(mood));
    if (held.near) Swap("held-near", held.near);
    if (held.far) Swap("held-far", held.far);
    if (!data && !figure.empty()) Skin(std::string(skin));
}

// ---- Figure and pictures ----

void Skeleton::SetFigure(std::string_view newFigure) {
    if (!Figures::Find(newFigure)) return;
    figure = newFigure;
    Skin("");
}

void Skeleton::Skin(std::string_view name) {  // "fashion-1" of "chef" is the figure "chef-1"
    const Figure* found = Figures::Find(name.empty()       ? Figures::WithOutfit(figure)
                                        : name == "normal" ? figure
                                                           : figure + std::string(name.substr(name.find('-'))));
    if (!found) return;
    skin = name;
    SetData(*found);
}

void Skeleton::SetData(const Figure& newData) {
    if (std::exchange(data, &newData) == &newData) return;
    sinceChange = ChangeTakes;
    stale = true;
    actions.clear();
    flying.clear();
    untilBlink = TheRandom().Range(0.0f, 5.0f);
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
    swapped.emplace_back(Figures::WordId(boneOrWord), picture);
}
void Skeleton::SwapBack(std::string_view boneOrWord) {
    std::erase_if(swapped, [word = Figures::WordId(boneOrWord)](auto& one) { return one.first == word; });
}
void Skeleton::SetExpression(std::string_view newMood) {
    mood = newMood;
    moodWord = mood.empty() ? 0 : Figures::WordId(mood);
    stale = true;
}

// ---- Clips and actions ----

const FigureClip* Skeleton::Find(std::string_view clip) const {
    if (!data) return nullptr;
    auto replacement = data->instead.find(clip);
    return data->FindClip(replacement == data->instead.end() ? clip : replacement->second);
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
    Matrix transform = node().ToCanvas();
    float pace = Pace(playing) * std::hypot(transform.a, transform.b);
    if (pace > 0 && ground > 0) speed = std::min(ground / pace, 4.0f);  // faster legs would be a blur
}

void Skeleton::Play(std::string_view name, bool loop, std::function<void()> atEnd) {
    if (!data) return void(playing = name);
    auto* clip = Find(name);
    if (!clip) return LogError(figure + " has no clip " + std::string(name));
    if (clip == main.clip && loop && main.loop) return void(main.atEnd = std::move(atEnd));
    if (main.clip) {
        UpdatePose();
        before = pose;
        sinceChange = 0;
    }
    // Idle clips start at a random time, or all figures would breathe in unison.
    bool isIdle = loop && name.find("idle") != std::string_view::npos;
    main = {clip, loop, std::move(atEnd), isIdle ? TheRandom().Fraction() * clip->time : 0};
    playing = name;
    if (clip->level) level = clip->level;
    stale = true;
}

void Skeleton::Restart() {
    main.time = 0;
    sinceChange = ChangeTakes;
    stale = true;
}

void Skeleton::PlayAction(std::string_view name, std::function<void()> atEnd) {
    auto* clip = Find(name);
    if (!clip) return LogError(figure + " has no action " + std::string(name));
    actions.push_back({clip, false, std::move(atEnd)});
    if (clip->level) level = clip->level;
    stale = true;
}

void Skeleton::OnUpdate() {
    if (!data) return;
    float step = TheStage().GameStep();
    for (Flying& one : flying) one.emitter.Step(step);  // even if frozen, or steam would hang in the air
    std::erase_if(flying, [](const Flying& one) { return one.emitter.IsOver(); });
    if (frozen) return;
    sinceChange += step;
    stale = true;
    if (data->face >= 0 && (untilBlink -= step) < -BlinkSeconds) untilBlink = TheRandom().Range(3.0f, 5.0f);

    Happened happened;
    if (main.clip) Advance(main, step * data->speed * speed, happened);
    for (Running& action : actions) Advance(action, step * data->speed, happened);
    std::erase_if(actions, [](const Running& one) { return one.IsOver(); });
    for (auto* event : happened.events) HandleEvent(*event);
    for (auto& end : happened.ends)
        if (!IsRemoved()) Stage::Guard(this, end);
}

void Skeleton::Advance(Running& running, double seconds, Happened& happened) {
    if (running.IsOver()) return;
    const FigureClip& clip = *running.clip;
    double from = running.time, length = clip.time, to = from + seconds;
    bool ends = std::floor(to / length) > std::floor(from / length);
    running.time = to;
    if (!ends || (running.loop && clip.loop)) {
        clip.AddEvents(from, to, happened.events);
    } else {
        clip.AddEvents(from, clip.loop ? length : HUGE_VAL, happened.events);  // including the very end
        running.time = running.loop ? std::fmod(to, length) : length;
        if (running.loop) clip.AddEvents(0, running.time, happened.events);
    }
    if (ends && running.atEnd) happened.ends.push_back(running.atEnd);
}

// An event with the name of an effect starts that effect. The game handles all others.
void Skeleton::HandleEvent(const FigureClip::Event& event) {
    if (IsRemoved()) return;
    auto replacement = std::ranges::find(otherEffects, event.name, &std::pair<std::string, std::string>::first);
    const Effect* effect =
        ParticleEmitter::Find(replacement == otherEffects.end() ? event.name : replacement->second);
    if (!effect) {
        if (auto call = onEvent) Stage::Guard(this, [&] { call(event.name); });
        return;
    }
    UpdatePose();
    auto positionOf = [&](int bone) {
        return bone < 0 ? Vec2{} : pieces[static_cast<size_t>(bone)].transform * Vec2{};
    };
    Vec2 from = positionOf(event.from);
    std::optional<Vec2> target;
    if (event.to >= 0) target = positionOf(event.to) - from;
    Matrix start{1, 0, 0, 1, from.x, from.y};
    flying.push_back({ParticleEmitter(*effect, target),
                      effect->stays ? node().ToCanvas() * MirrorMatrix() * start : start});
}
