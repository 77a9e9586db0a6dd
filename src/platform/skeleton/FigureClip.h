// An animation clip of skeletons.json, prepared for one figure: bone names are resolved to indexes. A clip can be
// based on others ("walk-1-hand" on "walk"): it then contains copies of their layers, below its own.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "platform/motion/Keyframe.h"

struct FigurePose {  // the state of all bones at one moment
    // X, Y, Z and Scale modify the values in FigureBone. Turn is in degrees.
    enum Channel { Turn, X, Y, Scale, ScaleX, ScaleY, Alpha, Z, ChannelCount };
    std::vector<float> values;  // `ChannelCount` values for each bone
    // For each bone, the Figures::AliasId of its picture's alias, such as "sad" for a face. 0: its usual picture.
    std::vector<int> pictureAliases;

    void BlendFrom(const FigurePose& previous, float fraction);  // doesn't blend the pictures
};

struct FigureClip {
    struct PoseChange {  // the change of one value between two poses
        size_t index;    // in FigurePose::values
        float from, to;  // NAN: the value that the layers below give
    };
    struct OffsetTrack {  // keyframes that are added to one value
        size_t index;     // in FigurePose::values
        std::vector<Keyframe<float>> keys;
    };
    struct PictureTrack {  // the pictures of one bone, as Figures::AliasId
        size_t bone;
        std::vector<Keyframe<int>> keys;
    };
    struct Event {
        float time;
        std::string name;
        int bone = -1;  // where an effect starts; -1: unspecified
    };
    struct Layer {
        float duration = 0;
        bool loop = false;
        // Factors for the playback speed and for the values of `offsetTracks`. In a layer copied from another clip,
        // they include the factors of the clip that contains the copy.
        float speed = 1, amplitude = 1;
        std::vector<Keyframe<std::vector<PoseChange>>> poseChanges;  // from each key's pose to the next
        std::vector<OffsetTrack> offsetTracks;
        std::vector<PictureTrack> pictureTracks;
        std::vector<Event> events;

        void Apply(double clipTime, float figureAmplitude, FigurePose& pose) const;
    };

    std::vector<Layer> layers;  // lowest first
    float duration = 0;
    float groundSpeed = 0;  // distance that the feet cover per second
    bool loop = false;
    int pictureLevel = 0;       // "lv2-idle" shows a station as upgraded to level 2; 0: keeps the pictures
    bool animatesFace = false;  // changes the face itself, so automatic blinking is off

    // Changes `pose`, which already contains the rest pose and any clips below this one. `clipTime` is in seconds.
    // `figureAmplitude` scales the movements (Figure::amplitude).
    void Apply(double clipTime, float figureAmplitude, FigurePose& pose) const {
        for (const Layer& layer : layers) layer.Apply(clipTime, figureAmplitude, pose);
    }
    // Adds the events with from <= time < to.
    void CollectEvents(double from, double to, std::vector<const Event*>& found) const;
};
