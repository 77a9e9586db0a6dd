// A clip of skeletons.json as one figure plays it. Names have become places in lists, and the clips it lies on are
// written out below it, so playing one compares no texts.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "platform/motion/Keys.h"

struct FigurePose {  // what a figure shows at a moment
    enum Value { Turn, X, Y, Scale, Sx, Sy, Alpha, Z, Count };
    std::vector<float> values;  // Count for each bone
    std::vector<int> words;     // for each bone: what clips want it to show (Figures.h); 0: its own picture

    float& At(size_t bone, Value value) { return values[bone * Count + value]; }
    void MixFrom(const FigurePose& before, float part);  // pictures change at once
};

struct FigureClip {
    struct Change {  // of a value on the way from one pose to the next; NAN is what lies below
        size_t place;
        float from, to;
    };
    struct Move {  // added to a value
        size_t place;
        std::vector<Key<float>> keys;
    };
    struct Show {
        size_t bone;
        std::vector<Key<int>> keys;
    };
    struct Event {
        float time;
        std::string name;
        int from = -1, to = -1;  // bones an effect flies between
    };
    struct Layer {
        float time = 0;
        bool loop = false;
        float speed = 1, size = 1;                    // of all above it, too
        std::vector<Key<std::vector<Change>>> poses;  // from each to the next
        std::vector<Move> moves;
        std::vector<Show> shows;
        std::vector<Event> events;

        void Apply(double clipTime, float manner, FigurePose& pose) const;
    };

    std::vector<Layer> layers;  // the lowest first
    float time = 0;
    float pace = 0;  // the ground it covers a second
    bool loop = false;
    int level = 0;           // "lv2-idle" shows pictures of level 2
    bool tellsFace = false;  // and so blinks by itself

    void Apply(double at, float manner, FigurePose& pose) const {
        for (const Layer& layer : layers) layer.Apply(at, manner, pose);
    }
    void AddEvents(double from, double to, std::vector<const Event*>& happened) const;  // from <= time < to
};
