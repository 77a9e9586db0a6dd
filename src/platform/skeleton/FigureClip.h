// A clip of skeletons.json, prepared for one figure. Names are resolved to indexes, and the clips it is based
// on are copied in as lower layers, so playing it compares no strings.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "platform/motion/Keys.h"

struct FigurePose {  // the state of all bones at one moment
    enum Channel { Turn, X, Y, Scale, ScaleX, ScaleY, Alpha, Z, Count };
    std::vector<float> values;  // `Count` values for each bone
    std::vector<int> pictureAliases;  // for each bone: which picture clips want it to show (Figures::WordId); 0: its own

    float& At(size_t bone, Channel value) { return values[bone * Count + value]; }
    void BlendFrom(const FigurePose& before, float fraction);  // blends the values; pictures switch at once
};

struct FigureClip {
    struct PoseChange {  // of a value from one pose to the next; NAN stands for the value of the layers below
        size_t index;
        float from, to;
    };
    struct OffsetTrack {  // added to a value
        size_t index;
        std::vector<Keyframe<float>> keys;
    };
    struct PictureTrack {
        size_t bone;
        std::vector<Keyframe<int>> keys;
    };
    struct Event {
        float time;
        std::string name;
        int from = -1, to = -1;  // bones between which an effect flies
    };
    struct Layer {
        float duration = 0;
        bool loop = false;
        float speed = 1, amplitude = 1;                              // includes those of the clips above it
        std::vector<Keyframe<std::vector<PoseChange>>> poseChanges;  // changes from each pose to the next
        std::vector<OffsetTrack> offsetTracks;
        std::vector<PictureTrack> pictureTracks;
        std::vector<Event> events;

        void Apply(double clipTime, float manner, FigurePose& pose) const;
    };

    std::vector<Layer> layers;  // lowest first
    float duration = 0;
    float groundSpeed = 0;  // distance covered per second
    bool loop = false;
    int level = 0;              // "lv2-idle" shows pictures of level 2
    bool animatesFace = false;  // shows faces itself, so there is no automatic blinking

    void Apply(double at, float manner, FigurePose& pose) const {
        for (const Layer& layer : layers) layer.Apply(at, manner, pose);
    }
    void CollectEvents(double from, double to, std::vector<const Event*>& happened) const;  // from <= time < to
};
