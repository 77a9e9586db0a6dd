// What all skeletons share: the bones of each figure and the clips they can play, read once from skeletons.json
// (tools/art/README.md tells its format). Clips are compiled for a figure when it first plays them: names become places
// in a list of values, so that playing one compares no texts.
#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Vec2.h"
#include "platform/draw/Picture.h"

namespace skeleton {
enum Value { Turn, X, Y, Scale, Sx, Sy, Alpha, Z, Count };  // of a bone
enum class Ease : uint8_t { Linear, Soft, In, Out, InBack, OutBack, Spring, Hold };

struct Pose {                                  // of a figure, or of a moment
    std::vector<float> values;                 // Count for each bone
    std::vector<const std::string*> pictures;  // a word for each bone; none: its own
};

struct Key {
    float time, value;
    Ease ease;
};
struct Track {
    size_t place;  // in Pose::values
    std::vector<Key> keys;
};
struct PoseKey {
    float time;
    const std::vector<std::pair<size_t, float>>* pose;  // what it names
    Ease ease;
};
struct PictureTrack {
    size_t bone;
    std::vector<std::pair<float, const std::string*>> keys;  // none: what lies below
};
struct Event {
    float time;
    std::string name, from;
};

struct Clip {
    float time = 0, pace = 0, speed = 1, size = 1;
    bool loop = false;
    std::vector<const Clip*> on;
    std::vector<PoseKey> poses;
    std::vector<Track> moves;
    std::vector<PictureTrack> pictures;
    std::vector<Event> events;

    void Apply(float at, Pose& pose, float size) const;
    float Pace() const;
};

struct Bone {
    std::string name;
    int parent = -1;
    Vec2 at, pivot;
    float size = 1, z = 0;
    std::string picture;
    std::map<std::string, std::string> words;
};

struct Figure {
    std::vector<Bone> bones;
    std::string clips, manner;
    Pose rest;

    int Find(std::string_view bone) const;  // -1: none
    const Clip* FindClip(std::string_view name) const;
    Picture PictureOf(size_t bone, const std::string* word) const;

    mutable std::map<std::string, Clip, std::less<>> compiled;
    mutable std::map<std::string, std::vector<std::pair<size_t, float>>> poses;
    mutable std::map<std::pair<size_t, const std::string*>, Picture> pictures;
};

struct Manner {
    float speed = 1, size = 1;
    std::map<std::string, std::string, std::less<>> instead;
};

const Figure* FindFigure(std::string_view name);  // logs an unknown one
const Manner& MannerOf(const Figure& figure);
}
