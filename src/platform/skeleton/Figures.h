// The figures of skeletons.json (format: tools/art/README.md) with their bones, clips and pictures. A clip is
// prepared for a figure when it is first needed.
//
// Clips choose the pictures of bones by aliases such as "happy" or "cup-full" (`words` in the file). A figure can
// have its own picture for an alias, and Skeleton::SwapPicture replaces it at run time.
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
    int aliasId = 0;  // Figures::AliasId of its name: Skeleton::SwapPicture accepts bones as well as aliases
    int parent = -1;
    Vec2 position, pivot;
    float scale = 1, z = 0;
    std::array<Picture, 4> pictures;       // by level, 1 to 3; index 0 is used while no level is set
    std::map<int, Picture> aliasPictures;  // only of this figure, by Figures::AliasId
};

struct Figure {
    std::string name;
    std::string clipFamily;  // the group of clips that it uses
    std::vector<FigureBone> bones;
    FigurePose restPose;
    int faceBone = -1;  // shows moods and blinks; -1: none
    // How this kind of person moves. Each override replaces a clip by another one.
    float clipSpeed = 1, amplitude = 1;
    std::map<std::string, std::string, std::less<>> clipOverrides;

    int FindBone(std::string_view bone) const;                   // -1: none
    const FigureClip* FindClip(std::string_view clip) const;     // nullptr if unknown
    Picture PictureOf(size_t bone, int alias, int level) const;  // alias 0: the bone's own picture

  private:
    mutable std::map<std::string, FigureClip, std::less<>> preparedClips;
};

namespace Figures {
// Chooses the outfit of figures without an explicit skin: returns "chef-3" for "chef", for example. If unset, all
// figures keep their own look.
inline std::function<std::string(std::string_view figure)> outfitOf;
inline std::string WithOutfit(std::string_view figure) {
    return outfitOf ? outfitOf(figure) : std::string(figure);
}
const Figure* Find(std::string_view name);  // logs unknown names and returns nullptr
int AliasId(std::string_view alias);        // a number for each picture alias or bone name; 0 for "-"
}
