#include "platform/skeleton/Skeleton.h"

#include <numbers>

#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/draw/Painter.h"
#include "platform/draw/Particles.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/skeleton/SkeletonBook.h"

REGISTER_COMPONENT(Skeleton);

namespace {
constexpr float ChangeTakes = 0.12f;  // seconds from one clip to the next
}

Skeleton::Skeleton() = default;
Skeleton::~Skeleton() = default;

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
    f("outfit", outfit);
}

void Skeleton::OnCreate() {
    if (!outfit.empty()) figure += "-" + outfit;
    if (!data && !figure.empty()) Become(figure);
    if (held.near) Swap("held-near", held.near);
    if (held.far) Swap("held-far", held.far);
}

void Skeleton::OnEnable() {
    // Else all guests of a room breathe together.
    if (main.clip && main.loop && playing.find("idle") != std::string::npos)
        main.time = Chance().Part() * main.length;
}

void Skeleton::Become(std::string_view newFigure) {
    const skeleton::Figure* found = skeleton::FindFigure(newFigure);
    if (!found) return;
    figure = newFigure;
    data = found;
    before.reset();
    now = std::make_unique<skeleton::Pose>(data->rest);
    actions.clear();
    main = {};
    stale = true;
    if (std::string clip = std::exchange(playing, ""); !clip.empty()) Play(clip);
}

const skeleton::Clip* Skeleton::Find(std::string_view name) const {
    if (!data) return nullptr;
    auto& instead = skeleton::MannerOf(*data).instead;
    if (auto other = instead.find(name); other != instead.end()) name = other->second;
    if (auto* clip = data->FindClip(name)) return clip;
    std::string spelled(name);  // some call ordering "oder"
    if (auto oder = spelled.find("oder"); oder != std::string::npos)
        return data->FindClip(spelled.replace(oder, 4, "order"));
    return nullptr;
}

bool Skeleton::Has(std::string_view clip) const { return Find(clip) != nullptr; }
bool Skeleton::LoopsByItself(std::string_view name) const {
    auto* clip = Find(name);
    return clip && clip->loop;
}
float Skeleton::Duration(std::string_view name) const {
    auto* clip = Find(name);
    return clip ? clip->time / skeleton::MannerOf(*data).speed : 0;
}
float Skeleton::Pace(std::string_view name) const {
    auto* clip = Find(name);
    auto& manner = data ? skeleton::MannerOf(*data) : skeleton::Manner{};
    return clip ? clip->Pace() * manner.speed * manner.size : 0;
}

void Skeleton::Play(std::string_view name, bool loop, std::function<void()> atEnd) {
    if (!data) return void(playing = name);
    auto* clip = Find(name);
    if (!clip) return LogError(figure + " has no clip " + std::string(name));
    if (clip == main.clip && loop && main.loop) return void(main.atEnd = std::move(atEnd));
    if (main.clip) {
        before = std::make_unique<skeleton::Pose>(Now());
        sinceChange = 0;
    }
    playing = name;
    main = {clip, 0, clip->time, loop, std::move(atEnd)};
    stale = true;
}

void Skeleton::Restart() {
    main.time = 0;
    stale = true;
}

void Skeleton::Act(std::string_view name, std::function<void()> atEnd) {
    auto* clip = Find(name);
    if (!clip) return LogError(figure + " has no action " + std::string(name));
    actions.push_back({clip, 0, clip->time, false, std::move(atEnd)});
}
void Skeleton::StopActing() {
    actions.clear();
    stale = true;
}

void Skeleton::Swap(std::string_view bone, Picture picture) {
    swapped.insert_or_assign(std::string(bone), picture);
}
void Skeleton::SwapBack(std::string_view bone) {
    if (auto found = swapped.find(bone); found != swapped.end()) swapped.erase(found);
}
void Skeleton::Face(std::string_view newMood) {
    mood = newMood;
    stale = true;
}

void Skeleton::OnUpdate() {
    if (!data || frozen || !main.clip) return;
    float by = TheStage().GameStep() * skeleton::MannerOf(*data).speed;
    stale = true;
    sinceChange += TheStage().GameStep();
    Advance(main, by * speed);
    for (size_t i = 0; i < actions.size(); ++i) Advance(actions[i], by);
    std::erase_if(actions, [](const Running& one) { return one.time >= one.length; });
}

void Skeleton::Advance(Running& one, float by) {
    float from = one.time;
    bool atEnd = from >= one.length;
    one.time += by;
    if (one.clip->loop || one.loop || !atEnd) Tell(*one.clip, from, one.time);
    if (one.time < one.length) return;
    if (one.loop) {
        if (!one.clip->loop) one.time = one.length > 0 ? std::fmod(one.time, one.length) : 0;
        if (one.atEnd) Stage::Guard(this, std::function(one.atEnd));
    } else if (!atEnd && one.atEnd) {
        auto call = std::exchange(one.atEnd, nullptr);
        Stage::Guard(this, call);
    }
}

// Events that are named like an effect start it; the others are moments the game waits for.
void Skeleton::Tell(const skeleton::Clip& clip, float from, float to) {
    for (auto& event : clip.events) {
        float time = event.time;
        if (clip.loop && clip.time > 0) time += std::floor((to - event.time) / clip.time) * clip.time;
        if (time < from || time >= to) continue;
        if (Particles::Knows(event.name))
            Burst(event.name, node(), node().ToCanvas() * BonePlace(event.from));
        else if (onMoment) Stage::Guard(this, [&] { onMoment(event.name); });
    }
    for (const skeleton::Clip* below : clip.on) Tell(*below, from * clip.speed, to * clip.speed);
}

const skeleton::Pose& Skeleton::Now() const {
    if (!std::exchange(stale, false)) return *now;
    *now = data->rest;
    if (int face = data->Find("face"); face >= 0 && !mood.empty())
        now->pictures[static_cast<size_t>(face)] = &mood;
    float size = skeleton::MannerOf(*data).size;
    if (main.clip) main.clip->Apply(main.time, *now, size);
    for (auto& action : actions) action.clip->Apply(action.time, *now, size);
    if (before && sinceChange < ChangeTakes)
        for (size_t i = 0; i < now->values.size(); ++i)
            now->values[i] = Mix(before->values[i], now->values[i], sinceChange / ChangeTakes);
    return *now;
}

std::vector<Matrix> Skeleton::Places(const skeleton::Pose& pose) const {
    std::vector<Matrix> places(data->bones.size());
    for (size_t i = 0; i < places.size(); ++i) {
        auto& bone = data->bones[i];
        const float* value = &pose.values[i * skeleton::Count];
        float turn = value[skeleton::Turn] * std::numbers::pi_v<float> / 180, c = std::cos(turn),
              s = std::sin(turn);
        float sx = bone.size * value[skeleton::Scale] * value[skeleton::Sx];
        float sy = bone.size * value[skeleton::Scale] * value[skeleton::Sy];
        Matrix own{
            c * sx, s * sx, -s * sy, c * sy, bone.at.x + value[skeleton::X], bone.at.y + value[skeleton::Y]};
        places[i] = bone.parent < 0 ? (mirrored ? Matrix{-1, 0, 0, 1, 0, 0} : Matrix{}) * own
                                    : places[static_cast<size_t>(bone.parent)] * own;
    }
    return places;
}

Vec2 Skeleton::BonePlace(std::string_view name) const {
    int bone = data ? data->Find(name) : -1;
    return bone < 0 ? Vec2{} : Places(Now())[static_cast<size_t>(bone)] * Vec2{};
}

void Skeleton::Draw(Painter& painter) {
    if (!data) return;
    const skeleton::Pose& pose = Now();
    std::vector<Matrix> places = Places(pose);
    struct Piece {
        float z, alpha;
        size_t bone;
    };
    std::vector<Piece> pieces(places.size());
    for (size_t i = 0; i < pieces.size(); ++i) {
        auto& bone = data->bones[i];
        const float* value = &pose.values[i * skeleton::Count];
        const Piece* parent = bone.parent < 0 ? nullptr : &pieces[static_cast<size_t>(bone.parent)];
        // What brings a bone forward brings along all that hangs on it, but its own order counts only for itself.
        float forward = value[skeleton::Z] + (parent ? parent->z - data->bones[parent->bone].z : 0);
        pieces[i] = {bone.z + forward, value[skeleton::Alpha] * (parent ? parent->alpha : 1), i};
    }
    std::ranges::stable_sort(pieces, {}, &Piece::z);
    for (const Piece& piece : pieces) {
        auto& bone = data->bones[piece.bone];
        auto other = swapped.find(bone.name);
        Picture picture =
            other != swapped.end() ? other->second : data->PictureOf(piece.bone, pose.pictures[piece.bone]);
        if (!picture || piece.alpha <= 0) continue;
        Painter::Look look;
        look.colour.a = piece.alpha;
        painter.Draw(picture, look, places[piece.bone] * Matrix{1, 0, 0, 1, -bone.pivot.x, -bone.pivot.y});
    }
}

bool Skeleton::Bounds(Rect& bounds) const {
    if (!data) return false;
    if (data->clips == "chef" || data->clips == "customer") return bounds = {{-55, 0}, {110, 262}}, true;
    int body = data->Find("body");
    if (body < 0) return false;
    auto other = swapped.find("body");
    Picture picture =
        other != swapped.end() ? other->second : data->PictureOf(static_cast<size_t>(body), nullptr);
    return picture ? (bounds = picture.Bounds(), true) : false;
}
