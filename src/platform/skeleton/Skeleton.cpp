#include "platform/skeleton/Skeleton.h"

#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/draw/Effect.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"

REGISTER_COMPONENT(Skeleton);

static constexpr float BlinkSeconds = 0.11f;

struct Skeleton::StepEvents {
    std::vector<const FigureClip::Event*> events;
    std::vector<std::function<void()>> endCallbacks;
};

void Skeleton::HeldPictures::Fields(FieldList& f) {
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
    if (!figureData && !figure.empty()) Skin(std::string(skin));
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
    SetFigureData(*found);
}

void Skeleton::SetFigureData(const Figure& newData) {
    if (std::exchange(figureData, &newData) == &newData) return;
    secondsSinceChange = BlendSeconds;
    isPoseStale = true;
    actions.clear();
    activeEffects.clear();
    secondsUntilBlink = TheRandom().Range(0.0f, 5.0f);
    if (mainClip.clip) {
        if ((mainClip.clip = Find(playing))) return;
        mainClip = {};
        playing.clear();
    }
    if (!playing.empty()) Play(std::string(playing));
    else if (Has("idle")) Play("idle");
}

void Skeleton::Swap(std::string_view boneOrWord, Picture picture) {
    RestorePicture(boneOrWord);
    pictureOverrides.emplace_back(Figures::WordId(boneOrWord), picture);
}
void Skeleton::RestorePicture(std::string_view boneOrWord) {
    std::erase_if(pictureOverrides,
                  [word = Figures::WordId(boneOrWord)](auto& one) { return one.first == word; });
}
void Skeleton::SetExpression(std::string_view newMood) {
    mood = newMood;
    moodAlias = mood.empty() ? 0 : Figures::WordId(mood);
    isPoseStale = true;
}

// ---- Clips and actions ----

const FigureClip* Skeleton::Find(std::string_view clip) const {
    if (!figureData) return nullptr;
    auto replacement = figureData->clipOverrides.find(clip);
    return figureData->FindClip(replacement == figureData->clipOverrides.end() ? clip : replacement->second);
}
bool Skeleton::LoopsByDefault(std::string_view name) const {
    auto* clip = Find(name);
    return clip && clip->loop;
}
float Skeleton::Duration(std::string_view name) const {
    auto* clip = Find(name);
    return clip ? clip->duration / figureData->clipSpeed : 0;
}
float Skeleton::WalkSpeed(std::string_view name) const {
    auto* clip = Find(name);
    return clip ? clip->groundSpeed * figureData->clipSpeed * figureData->amplitude : 0;
}

void Skeleton::KeepPace(float ground) {
    Matrix transform = node().ToCanvas();
    float pace = WalkSpeed(playing) * std::hypot(transform.a, transform.b);
    if (pace > 0 && ground > 0) speed = std::min(ground / pace, 4.0f);  // faster legs would be a blur
}

void Skeleton::Play(std::string_view name, bool loop, std::function<void()> atEnd) {
    if (!figureData) return void(playing = name);
    auto* clip = Find(name);
    if (!clip) return LogError(figure + " has no clip " + std::string(name));
    if (clip == mainClip.clip && loop && mainClip.loop) return void(mainClip.onEnd = std::move(atEnd));
    if (mainClip.clip) {
        UpdatePose();
        previousPose = pose;
        secondsSinceChange = 0;
    }
    // Idle clips start at a random time, or all figures would breathe in unison.
    bool isIdle = loop && name.find("idle") != std::string_view::npos;
    mainClip = {clip, loop, std::move(atEnd), isIdle ? TheRandom().Fraction() * clip->duration : 0};
    playing = name;
    if (clip->level) level = clip->level;
    isPoseStale = true;
}

void Skeleton::Restart() {
    mainClip.elapsed = 0;
    secondsSinceChange = BlendSeconds;
    isPoseStale = true;
}

void Skeleton::PlayAction(std::string_view name, std::function<void()> atEnd) {
    auto* clip = Find(name);
    if (!clip) return LogError(figure + " has no action " + std::string(name));
    actions.push_back({clip, false, std::move(atEnd)});
    if (clip->level) level = clip->level;
    isPoseStale = true;
}

void Skeleton::OnUpdate() {
    if (!figureData) return;
    float step = TheStage().GameStep();
    for (ActiveEffect& one : activeEffects)
        one.emitter.Step(step);  // even if frozen, or steam would hang in the air
    std::erase_if(activeEffects, [](const ActiveEffect& one) { return one.emitter.IsOver(); });
    if (frozen) return;
    secondsSinceChange += step;
    isPoseStale = true;
    if (figureData->faceBone >= 0 && (secondsUntilBlink -= step) < -BlinkSeconds)
        secondsUntilBlink = TheRandom().Range(3.0f, 5.0f);

    StepEvents happened;
    if (mainClip.clip) Advance(mainClip, step * figureData->clipSpeed * speed, happened);
    for (ClipPlayback& action : actions) Advance(action, step * figureData->clipSpeed, happened);
    std::erase_if(actions, [](const ClipPlayback& one) { return one.IsOver(); });
    for (auto* event : happened.events) HandleEvent(*event);
    for (auto& end : happened.endCallbacks)
        if (!IsRemoved()) Stage::Guard(this, end);
}

void Skeleton::Advance(ClipPlayback& running, double seconds, StepEvents& happened) {
    if (running.IsOver()) return;
    const FigureClip& clip = *running.clip;
    double from = running.elapsed, length = clip.duration, to = from + seconds;
    bool ends = std::floor(to / length) > std::floor(from / length);
    running.elapsed = to;
    if (!ends || (running.loop && clip.loop)) {
        clip.CollectEvents(from, to, happened.events);
    } else {
        clip.CollectEvents(from, clip.loop ? length : HUGE_VAL, happened.events);  // including the very end
        running.elapsed = running.loop ? std::fmod(to, length) : length;
        if (running.loop) clip.CollectEvents(0, running.elapsed, happened.events);
    }
    if (ends && running.onEnd) happened.endCallbacks.push_back(running.onEnd);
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
        return bone < 0 ? Vec2{} : posedBones[static_cast<size_t>(bone)].transform * Vec2{};
    };
    Vec2 from = positionOf(event.from);
    std::optional<Vec2> target;
    if (event.to >= 0) target = positionOf(event.to) - from;
    Matrix start{1, 0, 0, 1, from.x, from.y};
    activeEffects.push_back({ParticleEmitter(*effect, target),
                             effect->stays ? node().ToCanvas() * MirrorMatrix() * start : start});
}
