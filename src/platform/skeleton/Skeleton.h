// A figure or station that moves: the chef, a guest, a fryer. Plays the clips of content/art/motion and changes between
// them softly. An unknown clip is logged and the running one goes on. Hidden ones stand still.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/draw/Picture.h"
#include "platform/draw/Spray.h"
#include "platform/scene/Component.h"
#include "platform/skeleton/Figures.h"

class Skeleton : public Component {
  public:
    std::string figure;  // "chef", a guest ("student" ...), or a station's ("fryer", "box", "machine", "tray", "bin")
    float speed = 1;  // of its clip; actions take their own time
    bool frozen = false;
    bool mirrored = false;

    void Become(std::string_view newFigure);  // goes on with its clip; swapped pictures stay swapped
    void Skin(std::string_view name);  // "normal", "fashion-1" ...: the outfits of the chef; "": the one she wears

    void Play(std::string_view clip, bool loop, std::function<void()> atEnd = {});  // a loop tells every end
    void Play(std::string_view clip) { Play(clip, LoopsByItself(clip)); }
    void Restart();  // the running clip from its first pose
    void Act(std::string_view action, std::function<void()> atEnd = {});  // once over the running clip: "serve", "throw"

    bool Has(std::string_view clip) const { return Find(clip) != nullptr; }
    bool LoopsByItself(std::string_view clip) const;
    float Duration(std::string_view clip) const;  // seconds at speed 1; 0 if unknown
    float Pace(std::string_view clip) const;      // the ground it covers a second, at speed and scale 1
    const std::string& Playing() const { return playing; }
    void KeepPace(float ground);  // sets the speed so that feet don't slide on what it covers of the canvas in a second

    // What a bone shows while no clip shows something else there ("body", "food", "held-near"), or what a word of the
    // clips stands for ("cup-full", "locked"). An empty picture shows nothing.
    void Swap(std::string_view boneOrWord, Picture picture);
    void SwapBack(std::string_view boneOrWord);
    void Face(std::string_view mood);  // "happy", "calm", "bored", "angry" ... while no clip brings its own
    Vec2 BonePlace(std::string_view bone) const;  // inside the node
    std::vector<Picture> Pictures() const;        // what it shows at rest

    // Effects that begin in place of those its clips name, as {"hearts", "notes"}.
    std::vector<std::pair<std::string, std::string>> otherEffects;

    // Moments of clips and actions the game waits for: "serve", "throw" ...
    std::function<void(const std::string& moment)> onMoment;

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnUpdate() override;
    void Draw(Painter& painter) override;
    bool Bounds(Rect& bounds) const override;

  private:
    struct Running {
        const FigureClip* clip = nullptr;
        bool loop = false;
        std::function<void()> atEnd;
        double time = 0;

        bool IsOver() const { return !loop && time >= clip->time; }
    };
    struct Happened;  // in one step
    struct Flying {   // an effect that a clip began
        Spray spray;
        Matrix place;  // inside the figure, or on the canvas if it stays there
    };
    struct Piece {  // a bone as it stands: what brings it forward or fades it does so to all that hangs on it
        Matrix place;
        float forward = 0, alpha = 1;
    };

    void Take(const Figure& newData);
    const FigureClip* Find(std::string_view clip) const;
    static void Advance(Running& one, double by, Happened& happened);
    void Tell(const FigureClip::Event& event);
    void ShowFlying(Painter& painter, bool behind) const;

    void Look() const;  // works out the pose and pieces of this moment
    std::vector<Piece> Stand(const FigurePose& pose) const;
    Matrix Side() const { return mirrored ? Matrix{-1, 0, 0, 1, 0, 0} : Matrix{}; }
    Picture PictureOf(size_t bone, int word) const;

    struct Held {
        Picture near, far;
        void Fields(FieldList& f);
    } held;
    std::string playing, mood, skin;
    const Figure* data = nullptr;
    Running main;
    std::vector<Running> actions;
    std::vector<Flying> flying;
    std::vector<std::pair<int, Picture>> swapped;  // by Figures::Word
    int moodWord = 0;
    int level = 0;  // of a station, as its clips say
    float untilBlink = 0;

    static constexpr float ChangeTakes = 0.12f;  // seconds from one clip to the next
    FigurePose before;                           // what it showed when the clip changed
    float sinceChange = 1;
    mutable bool stale = true;  // the rest is worked out when somebody looks
    mutable FigurePose pose;
    mutable std::vector<Piece> pieces;  // by bones
    mutable std::vector<size_t> order;  // in which they are drawn
};
