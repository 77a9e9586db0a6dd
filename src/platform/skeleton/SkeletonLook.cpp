// The drawing part of Skeleton: blends the clips into one pose and draws the pictures of the bones. Clips choose a
// bone's picture by an alias such as "happy"; alias 0 is its usual picture.
#include <algorithm>
#include <cmath>
#include <numbers>
#include <numeric>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/base/BoundingBox.h"
#include "platform/draw/Effect.h"
#include "platform/draw/Painter.h"
#include "platform/skeleton/Skeleton.h"

// Rebuilds the pose only if it is stale, so whatever changes clips, mood or time must set
// `isPoseStale`. Callers check `figureData` first. Later layers win: rest pose, mood, main clip,
// then actions in their order.
void Skeleton::UpdatePose() const {
    if (!std::exchange(isPoseStale, false)) return;
    pose = figureData->restPose;
    auto face = static_cast<size_t>(figureData->faceBone);
    if (figureData->faceBone >= 0) pose.pictureAliases[face] = moodAlias;
    if (mainClip.clip) mainClip.clip->Apply(mainClip.elapsed, figureData->amplitude, pose);
    for (const ClipPlayback& action : actions)
        action.clip->Apply(action.elapsed, figureData->amplitude, pose);
    // While secondsUntilBlink is negative, the eyes are closed.
    if (figureData->faceBone >= 0 && secondsUntilBlink < 0 && pose.pictureAliases[face] == moodAlias &&
        !(mainClip.clip && mainClip.clip->animatesFace)) {
        static const int blink = Figures::AliasId("blink"), happy = Figures::AliasId("happy"),
                         calm = Figures::AliasId("calm");
        // The face with closed eyes smiles, so it suits only these moods.
        if (!moodAlias || moodAlias == happy || moodAlias == calm) pose.pictureAliases[face] = blink;
    }
    // Comes after all layers, so that actions and the blink are blended too. After 0.03 of 0.12
    // seconds, the share is 0.25.
    if (blendElapsed < BlendSeconds) pose.BlendFrom(previousPose, blendElapsed / BlendSeconds);
    posedBones = PoseBones(pose);
}

// Turns the values of each bone into a transform relative to the figure, not yet mirrored. Draw,
// BonePosition and Bounds apply MirrorMatrix themselves.
std::vector<Skeleton::PosedBone> Skeleton::PoseBones(const FigurePose& figurePose) const {
    std::vector<PosedBone> posed(figureData->bones.size());
    for (size_t i = 0; i < posed.size(); ++i) {
        const FigureBone& bone = figureData->bones[i];
        const float* values = &figurePose.values[i * FigurePose::ChannelCount];
        // Parents must come before their children in `bones`, or this would read an entry that
        // isn't filled yet.
        const PosedBone parent = bone.parent < 0 ? PosedBone{} : posed[static_cast<size_t>(bone.parent)];
        float radians = values[FigurePose::Turn] * std::numbers::pi_v<float> / 180;
        float c = std::cos(radians), s = std::sin(radians);
        float scale = bone.scale * values[FigurePose::Scale];
        float sx = scale * values[FigurePose::ScaleX], sy = scale * values[FigurePose::ScaleY];
        // Scales along the bone's own axes, then turns, then moves to its place in the parent.
        Matrix local{c * sx,
                     s * sx,
                     -s * sy,
                     c * sy,
                     bone.position.x + values[FigurePose::X],
                     bone.position.y + values[FigurePose::Y]};
        // Children inherit the parent's turn, scale and place through the matrix. Animated z adds
        // up and alpha multiplies: 0.5 under a parent with 0.5 gives 0.25.
        posed[i] = {parent.transform * local, parent.z + values[FigurePose::Z],
                    parent.alpha * values[FigurePose::Alpha]};
    }
    return posed;
}

// Gives the joint of the bone in its current, blended pose. An unknown bone or a missing figure
// gives a default Vec2, which callers can't tell from a real position.
Vec2 Skeleton::BonePosition(std::string_view name) const {
    int bone = figureData ? figureData->FindBone(name) : -1;
    if (bone < 0) return {};
    UpdatePose();
    return MirrorMatrix() * (posedBones[static_cast<size_t>(bone)].transform * Vec2{});
}

// Draw calls this twice, before and after the bones, so that each effect lands on one side of the
// figure.
void Skeleton::DrawEffects(Painter& painter, bool behind) const {
    for (const ActiveEffect& activeEffect : activeEffects) {
        const Effect& effect = activeEffect.emitter.effect();
        if (effect.isBehindFigure != behind) continue;
        // Effects in world space stay where they started when the figure walks on.
        activeEffect.emitter.Draw(painter, (effect.inWorldSpace ? node().ToCanvas().Inverse() : MirrorMatrix()) *
                                               activeEffect.transform);
    }
}

void Skeleton::Draw(Painter& painter) {
    if (!figureData) return;
    UpdatePose();
    drawOrder.resize(posedBones.size());
    std::iota(drawOrder.begin(), drawOrder.end(), 0);
    // The index breaks ties, since this sort isn't stable: bones with equal z would otherwise be
    // free to swap places. A bone's own z isn't inherited, only the animated part.
    std::ranges::sort(drawOrder, {},
                      [&](size_t i) { return std::pair(figureData->bones[i].z + posedBones[i].z, i); });
    DrawEffects(painter, /*behind=*/true);
    for (size_t i : drawOrder) {
        Picture picture = PictureOf(i, pose.pictureAliases[i]);
        // Skips only this bone's picture; its children have their own entries and may still be
        // drawn.
        if (!picture || posedBones[i].alpha <= 0) continue;
        Painter::Look look;
        look.colour.a = posedBones[i].alpha;
        Vec2 pivot = figureData->bones[i].pivot;
        // Puts the pivot on the joint, so the picture turns around it: a pivot of (20, 5) moves to
        // (0, 0) before the bone's transform applies.
        const Matrix pivotToJoint{1, 0, 0, 1, -pivot.x, -pivot.y};
        painter.Draw(picture, look, MirrorMatrix() * posedBones[i].transform * pivotToJoint);
    }
    DrawEffects(painter, /*behind=*/false);
}

// Includes swapped pictures. Empty ones are removed, so an index in the result isn't that of a
// bone.
std::vector<Picture> Skeleton::Pictures() const {
    std::vector<Picture> pictures(figureData ? figureData->bones.size() : 0);
    for (size_t i = 0; i < pictures.size(); ++i) pictures[i] = PictureOf(i, 0);
    std::erase_if(pictures, [](const Picture& picture) { return !picture; });
    return pictures;
}

// Uses the rest pose, so that the tappable area doesn't move with the animation.
bool Skeleton::Bounds(Rect& bounds) const {
    if (!figureData) return false;
    BoundingBox box;
    // A local result, which leaves `pose` and `posedBones` as they are for drawing.
    std::vector<PosedBone> rest = PoseBones(figureData->restPose);
    for (size_t i = 0; i < rest.size(); ++i) {
        Picture picture = PictureOf(i, 0);
        if (!picture) continue;
        Vec2 pivot = figureData->bones[i].pivot;
        const Matrix pivotToJoint{1, 0, 0, 1, -pivot.x, -pivot.y};
        box.Add(MirrorMatrix() * rest[i].transform * pivotToJoint, picture.Bounds());
    }
    bounds = box.ToRect();
    // Without any width there is nothing to report, though `bounds` has been written by then.
    return bounds.size.x > 0;
}

// A replacement wins over the figure's own picture, even if it is empty, which hides the bone.
// While a clip shows an alias, only a replacement for that alias counts, not one for the bone.
Picture Skeleton::PictureOf(size_t bone, int alias) const {
    int id = alias ? alias : figureData->bones[bone].nameId;
    auto replacement = std::ranges::find(pictureOverrides, id, &std::pair<int, Picture>::first);
    return replacement != pictureOverrides.end() ? replacement->second
                                                 : figureData->PictureOf(bone, alias, pictureLevel);
}
