// The data of skeletons.json (tools/art/README.md): the bones, clips and pictures of each figure. A clip is
// prepared for a figure when it is first needed.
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
    int aliasId = 0;  // its name as a Figures::WordId
    int parent = -1;
    Vec2 position, pivot;
    float scale = 1, z = 0;
    std::array<Picture, 4> pictures;       // for levels 1 to 3; index 0 is the one without a level
    std::map<int, Picture> aliasPictures;  // pictures that only this figure has, by Figures::WordId
};

struct Figure {
    std::string name, clipFamily;  // `clipFamily` is the family of clips it uses
    std::vector<FigureBone> bones;
    FigurePose restPose;
    int faceBone = -1;  // the bone that shows moods and blinks; -1: none
    // How this kind of person moves: speed and size of the movements, and clips that replace others.
    float clipSpeed = 1, amplitude = 1;
    std::map<std::string, std::string, std::less<>> clipOverrides;

    int FindBone(std::string_view bone) const;                // -1: none
    const FigureClip* FindClip(std::string_view clip) const;  // nullptr if unknown
    Picture PictureOf(size_t bone, int word, int level) const;

  private:
    mutable std::map<std::string, FigureClip, std::less<>> preparedClips;
};

namespace Figures {
// Chooses the outfit of figures without an explicit skin: the game returns "chef-3" for "chef". If unset, all
// figures keep their own look.
inline std::function<std::string(std::string_view figure)> outfitOf;
inline std::string WithOutfit(std::string_view figure) {
    return outfitOf ? outfitOf(figure) : std::string(figure);
}
const Figure* Find(std::string_view name);  // if unknown: nullptr, and logged
int WordId(std::string_view word);          // a number for each word used in clips; "-" is 0
}
