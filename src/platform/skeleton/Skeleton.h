// A figure or station that moves: the chef, a guest, a fryer. Plays the clips of content/art/motion; changes between
// them softly. An unknown clip is logged and the running one goes on.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/draw/Picture.h"
#include "platform/scene/Component.h"

namespace skeleton {
struct Clip;
struct Figure;
struct Pose;
}

class Skeleton : public Component {
  public:
    Skeleton();
    ~Skeleton() override;

    std::string figure;  // "chef", a guest ("student" ...), or a station's ("fryer", "box", "machine", "tray", "bin")
    float speed = 1;
    bool frozen = false;
    bool mirrored = false;

    void Become(std::string_view newFigure);  // other data; swapped pictures stay swapped
    void Play(std::string_view clip, bool loop, std::function<void()> atEnd = {});
    void Play(std::string_view clip) { Play(clip, LoopsByItself(clip)); }
    void Restart();  // the running clip from its first pose
    void Act(std::string_view action, std::function<void()> atEnd = {});  // once over the running clip: "serve", "throw"
    void StopActing();

    bool Has(std::string_view clip) const;
    bool LoopsByItself(std::string_view clip) const;
    float Duration(std::string_view clip) const;  // seconds at speed 1; 0 if unknown
    float Pace(std::string_view clip) const;      // the ground it covers a second, at speed and scale 1
    const std::string& Playing() const { return playing; }

    void Swap(std::string_view bone, Picture picture);  // shows this one there, or nothing, whatever clips say
    void SwapBack(std::string_view bone);
    void Face(std::string_view mood);  // "happy", "calm", "bored", "angry" ... while no clip tells another
    Vec2 BonePlace(std::string_view bone) const;  // inside the node

    // Moments of clips and actions the game waits for: "serve", "throw" ...
    std::function<void(const std::string& moment)> onMoment;

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void Draw(Painter& painter) override;
    bool Bounds(Rect& bounds) const override;

  private:
    struct Running {
        const skeleton::Clip* clip = nullptr;
        float time = 0, length = 0;
        bool loop = false;
        std::function<void()> atEnd;
    };
    const skeleton::Clip* Find(std::string_view clip) const;
    void Advance(Running& one, float by);
    void Tell(const skeleton::Clip& clip, float from, float to);
    const skeleton::Pose& Now() const;
    std::vector<Matrix> Places(const skeleton::Pose& pose) const;

    struct Held {
        Picture near, far;
        void Fields(FieldList& f);
    } held;
    std::string playing;
    std::string mood;
    std::string outfit;  // of the chef: "1" to "5"
    const skeleton::Figure* data = nullptr;
    Running main;
    std::vector<Running> actions;
    std::map<std::string, Picture, std::less<>> swapped;

    std::unique_ptr<skeleton::Pose> before;  // what the last clip showed when this one began
    float sinceChange = 1;
    mutable std::unique_ptr<skeleton::Pose> now;  // worked out when somebody looks
    mutable bool stale = true;
};
