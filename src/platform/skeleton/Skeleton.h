// A figure or station that moves: the chef, a guest, a fryer. Plays the clips of content/art/motion; changes between
// them softly. An unknown clip is logged and the running one goes on.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "platform/draw/Picture.h"
#include "platform/scene/Component.h"

class Skeleton : public Component {
  public:
    std::string figure;  // "chef", a guest ("student" ...), or a station's rig ("pan", "box", "bin" ...)
    std::string clip;    // running from the start
    float speed = 1;
    bool frozen = false;

    void Become(std::string_view newFigure);  // other data; bones keep their swapped pictures
    void Play(std::string_view newClip, bool loop, std::function<void()> atEnd = {});
    void Play(std::string_view newClip) { Play(newClip, LoopsByItself(newClip)); }  // as its description says
    void Restart();  // the running clip from its first pose
    void Act(std::string_view action, std::function<void()> atEnd = {});  // once over the running clip: "serve", "throw"
    void StopActing();

    bool Has(std::string_view clipName) const;
    bool LoopsByItself(std::string_view clipName) const;
    float Duration(std::string_view clipName) const;  // seconds at speed 1; 0 if unknown
    const std::string& Playing() const { return clip; }

    void Swap(std::string_view bone, Picture picture);  // shows this one there, whatever clips say
    void SwapBack(std::string_view bone);
    // "happy", "calm", "bored", "angry" ... while no clip tells another.
    void Face(std::string_view face) { mood = face; }
    Vec2 BonePlace(std::string_view bone) const;  // inside the node
    bool mirrored = false;

    // Moments of clips and actions the game waits for: "serve", "throw" ...
    std::function<void(const std::string& moment)> onMoment;

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDestroy() override;
    void Draw(Painter& painter) override;
    bool Bounds(Rect& bounds) const override;

  private:
    struct State;
    friend struct SkeletonPlayer;
    std::string mood = "happy";
    std::unique_ptr<State> state;
};
