// Everything in Skeleton except posing the bones and drawing them, which SkeletonLook.cpp does.
#include "platform/skeleton/Skeleton.h"

#include <algorithm>
#include <cmath>

#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/draw/Effect.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"

REGISTER_COMPONENT(Skeleton);

static constexpr float BlinkSeconds = 0.11f;
static constexpr float EndingSpeed = 8;  // of an effect whose clip has ended; 1 is normal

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
    f("clip", currentClip);
    f("speed", speed);
    f("frozen", frozen);
    f("mirrored", mirrored);
    f("mood", mood);
    f("held", held);
    f("skin", outfit);
}

void Skeleton::OnCreate() {
    SetMood(std::string(mood));  // a copy, because SetMood assigns to `mood`; likewise below
    if (held.near) SwapPicture("held-near", held.near);
    if (held.far) SwapPicture("held-far", held.far);
    if (!figureData && !figure.empty()) SetSkin(std::string(outfit));  // also loads the figure
}

// ---- Figure and pictures ----

void Skeleton::SetFigure(std::string_view newFigure) {
    if (!Figures::Find(newFigure)) return;
    figure = newFigure;
    SetSkin("");  // "": the outfit that the player has chosen
}

// Each outfit is a figure of its own: the chef wears "fashion-1" in the figure "chef-1".
void Skeleton::SetSkin(std::string_view newOutfit) {
    std::string figureName = figure;
    if (newOutfit.empty()) figureName = Figures::WithOutfit(figure);
    else if (newOutfit != "normal") figureName += newOutfit.substr(newOutfit.find('-'));
    const Figure* found = Figures::Find(figureName);
    if (!found) return;
    outfit = newOutfit;
    SetFigureData(*found);
}

void Skeleton::SetFigureData(const Figure& newData) {
    if (std::exchange(figureData, &newData) == &newData) return;
    blendElapsed = BlendSeconds;  // no blending between figures
    isPoseStale = true;
    actions.clear();  // without calling their `onEnd`
    activeEffects.clear();
    secondsUntilBlink = TheRandom().Range(0.0f, 5.0f);
    if (mainClip.clip) {
        if ((mainClip.clip = FindClip(currentClip))) return;  // the new figure continues the clip
        mainClip = {};
        currentClip.clear();
    }
    if (!currentClip.empty()) Play(std::string(currentClip));  // chosen before there was a figure
    else if (HasClip("idle")) Play("idle");
}

// The pose stays valid, because Draw looks up the pictures every time.
void Skeleton::SwapPicture(std::string_view boneOrAlias, Picture picture) {
    RestorePicture(boneOrAlias);
    pictureOverrides.emplace_back(Figures::AliasId(boneOrAlias), picture);
}
void Skeleton::RestorePicture(std::string_view boneOrAlias) {
    std::erase_if(pictureOverrides,
                  [id = Figures::AliasId(boneOrAlias)](auto& entry) { return entry.first == id; });
}
void Skeleton::SetMood(std::string_view newMood) {
    mood = newMood;
    moodAlias = mood.empty() ? 0 : Figures::AliasId(mood);
    isPoseStale = true;
}

// ---- Clips and actions ----

const FigureClip* Skeleton::FindClip(std::string_view clip) const {
    if (!figureData) return nullptr;
    auto replacement = figureData->clipOverrides.find(clip);
    return figureData->FindClip(replacement == figureData->clipOverrides.end() ? clip : replacement->second);
}
bool Skeleton::LoopsByDefault(std::string_view name) const {
    auto* clip = FindClip(name);
    return clip && clip->loop;
}
float Skeleton::Duration(std::string_view name) const {
    auto* clip = FindClip(name);
    return clip ? clip->duration / figureData->clipSpeed : 0;
}
float Skeleton::WalkSpeed(std::string_view name) const {
    auto* clip = FindClip(name);
    return clip ? clip->groundSpeed * figureData->clipSpeed * figureData->amplitude : 0;
}

void Skeleton::MatchGroundSpeed(float groundSpeed) {
    Matrix transform = node().ToCanvas();
    float normalSpeed = WalkSpeed(currentClip) * std::hypot(transform.a, transform.b);  // at `speed` 1
    constexpr float MaxSpeed = 4;  // faster legs would be a blur
    if (normalSpeed > 0 && groundSpeed > 0) speed = std::min(groundSpeed / normalSpeed, MaxSpeed);
}

void Skeleton::Play(std::string_view name, bool loop, std::function<void()> onEnd) {
    // If there is no figure yet, SetFigureData plays the clip later. It ignores `loop` and `onEnd`.
    if (!figureData) return void(currentClip = name);
    auto* clip = FindClip(name);
    if (!clip) return LogError(figure + " has no clip " + std::string(name));
    if (clip == mainClip.clip && loop && mainClip.loop)  // a loop that is already playing goes on
        return void(mainClip.onEnd = std::move(onEnd));
    if (mainClip.clip) {
        UpdatePose();
        previousPose = pose;
        blendElapsed = 0;
    }
    for (ActiveEffect& effect : activeEffects) effect.isEnding |= effect.emitter.effect().endsWithClip;
    // Idle clips start at a random time. Otherwise all figures would breathe in unison.
    bool isIdle = loop && name.find("idle") != std::string_view::npos;
    mainClip = {clip, loop, std::move(onEnd), isIdle ? TheRandom().Fraction() * clip->duration : 0};
    currentClip = name;
    if (clip->pictureLevel) pictureLevel = clip->pictureLevel;  // 2 for "lv2-idle", an upgraded station
    isPoseStale = true;
}

void Skeleton::Restart() {
    mainClip.elapsed = 0;
    blendElapsed = BlendSeconds;  // no blending
    isPoseStale = true;
}

void Skeleton::SetMirrored(bool newMirrored) {
    if (std::exchange(mirrored, newMirrored) == newMirrored || frozen || !figureData) return;
    UpdatePose();
    previousPose = figureData->Mirrored(pose);
    blendElapsed = 0;
    isPoseStale = true;
}

void Skeleton::PlayAction(std::string_view name, std::function<void()> onEnd) {
    auto* clip = FindClip(name);
    if (!clip) return LogError(figure + " has no clip " + std::string(name));
    actions.push_back({clip, false, std::move(onEnd)});
    if (clip->pictureLevel) pictureLevel = clip->pictureLevel;
    isPoseStale = true;
}

void Skeleton::OnUpdate() {
    if (!figureData) return;
    float step = TheStage().GameStep();
    for (ActiveEffect& effect : activeEffects)  // even while frozen; otherwise steam would hang in the air
        effect.emitter.Step(effect.isEnding ? step * EndingSpeed : step);
    std::erase_if(activeEffects, [](const ActiveEffect& effect) { return effect.emitter.IsOver(); });
    if (frozen) return;
    blendElapsed += step;
    isPoseStale = true;
    if (figureData->faceBone >= 0 && (secondsUntilBlink -= step) < -BlinkSeconds)
        secondsUntilBlink = TheRandom().Range(3.0f, 5.0f);

    StepEvents triggered;
    if (mainClip.clip) Advance(mainClip, step * figureData->clipSpeed * speed, triggered);
    for (ClipPlayback& action : actions) Advance(action, step * figureData->clipSpeed, triggered);
    std::erase_if(actions, [](const ClipPlayback& action) { return action.IsOver(); });
    for (auto* event : triggered.events) HandleEvent(*event);
    for (auto& callback : triggered.endCallbacks)
        if (!IsRemoved()) Stage::CallAndLogErrors(this, callback);
}

void Skeleton::Advance(ClipPlayback& playback, double seconds, StepEvents& triggered) {
    if (playback.IsOver()) return;
    const FigureClip& clip = *playback.clip;
    double from = playback.elapsed, length = clip.duration, to = from + seconds;
    bool endsRound = std::floor(to / length) > std::floor(from / length);  // without `loop`, there is one round
    playback.elapsed = to;
    if (!endsRound || (playback.loop && clip.loop)) {  // CollectEvents repeats the events of looping clips itself
        clip.CollectEvents(from, to, triggered.events);
    } else {
        // HUGE_VAL includes events at the very end of the clip. In a looping clip, they belong to the next round.
        clip.CollectEvents(from, clip.loop ? length : HUGE_VAL, triggered.events);
        playback.elapsed = playback.loop ? std::fmod(to, length) : length;
        if (playback.loop) clip.CollectEvents(0, playback.elapsed, triggered.events);
    }
    if (endsRound && playback.onEnd) triggered.endCallbacks.push_back(playback.onEnd);
}

// An event named after an effect starts that effect, at the event's bone or else in the middle of the figure. All others
// go to `onEvent`.
void Skeleton::HandleEvent(const FigureClip::Event& event) {
    if (IsRemoved()) return;
    auto replacement =
        std::ranges::find(effectOverrides, event.name, &std::pair<std::string, std::string>::first);
    const Effect* effect =
        ParticleEmitter::FindEffect(replacement == effectOverrides.end() ? event.name : replacement->second);
    if (!effect) {
        if (auto callback = onEvent) Stage::CallAndLogErrors(this, [&] { callback(event.name); });
        return;
    }
    UpdatePose();
    Vec2 from;
    if (event.bone >= 0) from = posedBones[static_cast<size_t>(event.bone)].transform * Vec2{};
    else if (Rect area; Bounds(area)) from = MirrorMatrix() * area.Centre();
    Matrix start{1, 0, 0, 1, from.x, from.y};
    activeEffects.push_back({ParticleEmitter(*effect),
                             effect->inWorldSpace ? node().ToCanvas() * MirrorMatrix() * start : start});
}
