// What skeletons.json tells (tools/art/README.md): the bones of each figure, the clips it can play, the pictures it can
// show. A clip is made ready for a figure when it first asks for it.
#pragma once
#include <array>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Vec2.h"
#include "platform/draw/Picture.h"
#include "platform/skeleton/FigureClip.h"

struct FigureBone {
    std::string name;
    int word = 0;  // its name as one of Figures::Word
    int parent = -1;
    Vec2 at, pivot;
    float size = 1, z = 0;
    std::array<Picture, 4> pictures;  // of levels 1 to 3; first the one without a level
    std::map<int, Picture> words;     // those only this figure has
};

struct Figure {
    std::string name, clips;  // the family its clips are from
    std::vector<FigureBone> bones;
    FigurePose rest;
    int face = -1;  // the bone that shows moods and blinks
    // What kind of person it is: the pace and size of its movements, and clips it plays instead of others.
    float speed = 1, size = 1;
    std::map<std::string, std::string, std::less<>> instead;

    int FindBone(std::string_view bone) const;                  // -1: none
    const FigureClip* FindClip(std::string_view clip) const;    // none if unknown
    Picture PictureOf(size_t bone, int word, int level) const;  // what it shows there

  private:
    mutable std::map<std::string, FigureClip, std::less<>> ready;
};

namespace Figures {
// What a figure has on that nobody gave a skin: the game answers "chef-3" for "chef". Unset, everyone wears his own.
inline std::function<std::string(std::string_view figure)> wears;
inline std::string Dressed(std::string_view figure) { return wears ? wears(figure) : std::string(figure); }
const Figure* Find(std::string_view name);  // logs an unknown one
int Word(std::string_view word);            // words of clips as numbers; "-" is 0
}
