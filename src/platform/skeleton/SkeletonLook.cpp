// How a figure looks at the moment: blends its clips into one pose and draws the pictures of its bones.
#include <numbers>
#include <numeric>

#include "platform/base/Box.h"
#include "platform/draw/Effect.h"
#include "platform/draw/Painter.h"
#include "platform/skeleton/Skeleton.h"

void Skeleton::UpdatePose() const {
    if (!std::exchange(stale, false)) return;
    pose = data->rest;
    auto face = static_cast<size_t>(data->face);
    if (data->face >= 0) pose.words[face] = moodWord;
    if (main.clip) main.clip->Apply(main.time, data->size, pose);
    for (const Running& action : actions) action.clip->Apply(action.time, data->size, pose);
    if (data->face >= 0 && untilBlink < 0 && pose.words[face] == moodWord &&
        !(main.clip && main.clip->animatesFace)) {
        static const int blink = Figures::WordId("blink"), happy = Figures::WordId("happy"),
                         calm = Figures::WordId("calm");
        // The face with closed eyes smiles, so figures in other moods don't blink.
        if (!moodWord || moodWord == happy || moodWord == calm) pose.words[face] = blink;
    }
    if (sinceChange < ChangeTakes) pose.MixFrom(before, sinceChange / ChangeTakes);
    pieces = PoseBones(pose);
}

std::vector<Skeleton::Piece> Skeleton::PoseBones(const FigurePose& stance) const {
    std::vector<Piece> all(data->bones.size());
    for (size_t i = 0; i < all.size(); ++i) {
        const FigureBone& bone = data->bones[i];
        const float* value = &stance.values[i * FigurePose::Count];
        const Piece parent = bone.parent < 0 ? Piece{} : all[static_cast<size_t>(bone.parent)];
        float turn = value[FigurePose::Turn] * std::numbers::pi_v<float> / 180, c = std::cos(turn),
              s = std::sin(turn);
        float size = bone.size * value[FigurePose::Scale];
        float sx = size * value[FigurePose::Sx], sy = size * value[FigurePose::Sy];
        Matrix local{c * sx,
                     s * sx,
                     -s * sy,
                     c * sy,
                     bone.position.x + value[FigurePose::X],
                     bone.position.y + value[FigurePose::Y]};
        all[i] = {parent.transform * local, parent.forward + value[FigurePose::Z],
                  parent.alpha * value[FigurePose::Alpha]};
    }
    return all;
}

Vec2 Skeleton::BonePosition(std::string_view name) const {
    int bone = data ? data->FindBone(name) : -1;
    if (bone < 0) return {};
    UpdatePose();
    return MirrorMatrix() * (pieces[static_cast<size_t>(bone)].transform * Vec2{});
}

void Skeleton::ShowFlying(Painter& painter, bool behind) const {
    for (const Flying& flyingEffect : flying) {
        const Effect& effect = flyingEffect.emitter.effect();
        if (effect.behind != behind) continue;
        flyingEffect.emitter.Draw(
            painter, (effect.stays ? node().ToCanvas().Inverse() : MirrorMatrix()) * flyingEffect.transform);
    }
}

void Skeleton::Draw(Painter& painter) {
    if (!data) return;
    UpdatePose();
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
        painter.Draw(picture, look,
                     MirrorMatrix() * pieces[i].transform * Matrix{1, 0, 0, 1, -pivot.x, -pivot.y});
    }
    ShowFlying(painter, false);
}

std::vector<Picture> Skeleton::Pictures() const {
    std::vector<Picture> all(data ? data->bones.size() : 0);
    for (size_t i = 0; i < all.size(); ++i) all[i] = PictureOf(i, 0);
    std::erase_if(all, [](const Picture& picture) { return !picture; });
    return all;
}

// Uses the rest pose, so that the area for taps doesn't move with the animation.
bool Skeleton::Bounds(Rect& bounds) const {
    if (!data) return false;
    Box box;
    std::vector<Piece> rest = PoseBones(data->rest);
    for (size_t i = 0; i < rest.size(); ++i) {
        Picture picture = PictureOf(i, 0);
        if (!picture) continue;
        Vec2 pivot = data->bones[i].pivot;
        box.Add(MirrorMatrix() * rest[i].transform * Matrix{1, 0, 0, 1, -pivot.x, -pivot.y}, picture.Bounds());
    }
    bounds = box.Area();
    return bounds.size.x > 0;
}

Picture Skeleton::PictureOf(size_t bone, int word) const {
    int key = word ? word : data->bones[bone].word;
    auto replacement = std::ranges::find(swapped, key, &std::pair<int, Picture>::first);
    return replacement != swapped.end() ? replacement->second : data->PictureOf(bone, word, level);
}
