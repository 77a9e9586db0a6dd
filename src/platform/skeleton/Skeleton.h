// Shows an animated figure: a person (the chef, a guest) or a kitchen station (a fryer). Plays the clips of
// content/art/motion and blends from one to the next. Unknown clips are logged, and the current one continues.
// The animation pauses while the node is inactive.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/draw/ParticleEmitter.h"
#include "platform/draw/Picture.h"
#include "platform/scene/Component.h"
#include "platform/skeleton/Figures.h"

class Skeleton : public Component {
  public:
    std::string figure;   // "chef", a guest ("student" ...) or a station ("fryer" ...)
    float speed = 1;      // of the current clip, but not of actions
    bool frozen = false;  // stops the animation, but not effects that have started, such as steam

    void SetFigure(std::string_view newFigure);  // keeps swapped pictures, and the clip if the new figure has it
    // Changes the chef's outfit: "normal", "fashion-1" ..., or "" for the one that the player has chosen.
    void SetSkin(std::string_view outfit);
    // Turns the figure round. It blends from the pose that the player sees, unless it is frozen.
    void SetMirrored(bool newMirrored);
    bool IsMirrored() const { return mirrored; }

    // Replaces the current clip. With `loop`, the new clip is repeated, and `onEnd` is called after each round. A
    // loop that is already playing goes on without a restart. A clip that is replaced early doesn't call `onEnd`.
    void Play(std::string_view clip, bool loop, std::function<void()> onEnd = {});
    void Play(std::string_view clip) { Play(clip, LoopsByDefault(clip)); }
    void Restart();  // starts the current clip again, without blending
    // Plays an action, a short clip such as "serve", once and on top of the current clip.
    void PlayAction(std::string_view clip, std::function<void()> onEnd = {});

    bool HasClip(std::string_view clip) const { return FindClip(clip) != nullptr; }
    bool LoopsByDefault(std::string_view clip) const;
    float Duration(std::string_view clip) const;   // seconds at speed 1; 0 if unknown
    float WalkSpeed(std::string_view clip) const;  // distance covered per second, at speed and scale 1
    const std::string& CurrentClip() const { return currentClip; }
    // Sets the speed so that the feet don't slide while the figure covers this distance on the canvas per second.
    void MatchGroundSpeed(float groundSpeed);

    // Replaces the usual picture of a bone ("body", "food", "held-near"), or the one that clips show under an alias
    // ("cup-full", "locked"; see Figures.h). An empty picture shows nothing.
    void SwapPicture(std::string_view boneOrAlias, Picture picture);
    void RestorePicture(std::string_view boneOrAlias);
    void SetMood(std::string_view newMood);  // a face: "happy", "calm", "angry" ...; clips may show another
    Vec2 BonePosition(std::string_view bone) const;  // relative to the node
    std::vector<Picture> Pictures() const;  // of all bones, without those that clips or the mood choose

    // Replaces particle effects that clips start: {"hearts", "notes"} shows "notes" instead of "hearts".
    std::vector<std::pair<std::string, std::string>> effectOverrides;

    // Called for the events of clips and actions, such as "serve", except those that start effects.
    std::function<void(const std::string& event)> onEvent;

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnUpdate() override;
    void Draw(Painter& painter) override;
    bool Bounds(Rect& bounds) const override;

  private:
    struct ClipPlayback {
        const FigureClip* clip = nullptr;
        bool loop = false;
        std::function<void()> onEnd;
        double elapsed = 0;

        bool IsOver() const { return !loop && elapsed >= clip->duration; }
    };
    struct StepEvents;     // what the clips have triggered in one update
    struct ActiveEffect {  // an effect started by a clip
        ParticleEmitter emitter;
        Matrix transform;  // relative to the figure, or to the canvas if the effect doesn't follow the figure
        bool isEnding = false;
    };
    struct PosedBone {  // a bone in a pose; `z` (added to FigureBone::z) and `alpha` include those of its parents
        Matrix transform;
        float z = 0, alpha = 1;
    };

    void SetFigureData(const Figure& newData);
    const FigureClip* FindClip(std::string_view clip) const;
    static void Advance(ClipPlayback& playback, double seconds, StepEvents& triggered);
    void HandleEvent(const FigureClip::Event& event);
    void DrawEffects(Painter& painter, bool behind) const;

    void UpdatePose() const;  // updates `pose` and `posedBones`
    std::vector<PosedBone> PoseBones(const FigurePose& figurePose) const;
    Matrix MirrorMatrix() const { return mirrored ? Matrix{-1, 0, 0, 1, 0, 0} : Matrix{}; }
    Picture PictureOf(size_t bone, int alias) const;  // alias 0: its usual picture

    struct HeldPictures {  // what the scene file puts into the hand near the viewer and into the far one
        Picture near, far;
        void Fields(FieldList& f);
    } held;
    std::string currentClip, mood, outfit;
    bool mirrored = false;
    const Figure* figureData = nullptr;
    ClipPlayback mainClip;
    std::vector<ClipPlayback> actions;
    std::vector<ActiveEffect> activeEffects;
    std::vector<std::pair<int, Picture>> pictureOverrides;  // by Figures::AliasId
    int moodAlias = 0;                                      // Figures::AliasId of `mood`
    int pictureLevel = 0;         // upgrade level that the pictures show; set by clips such as "lv2-idle"
    float secondsUntilBlink = 0;  // negative while the eyes are closed

    static constexpr float BlendSeconds = 0.12f;  // from one clip to the next
    FigurePose previousPose;            // at the moment the clip changed, or the figure turned round
    float blendElapsed = BlendSeconds;  // seconds since then; from BlendSeconds on, the blend is over
    mutable bool isPoseStale = true;    // `pose` and `posedBones` are updated on demand
    mutable FigurePose pose;
    mutable std::vector<PosedBone> posedBones;
    mutable std::vector<size_t> drawOrder;  // indexes of bones, back to front
};
