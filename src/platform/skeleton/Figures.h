// The figures of skeletons.json (format: tools/art/README.md) with their bones, clips and pictures. A figure can be
// a person, a kitchen station or a part of a screen. Each figure gets its own version of a clip (FigureClip.h), made
// when the clip is first needed.
//
// Clips choose the pictures of bones by aliases such as "happy" or "cup-full"; the file calls them `words`. An alias
// usually stands for the same picture on every bone, but a bone can have its own picture for it.
// Skeleton::SwapPicture replaces pictures at run time.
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
    int nameId = 0;   // Figures::AliasId of `name`, because Skeleton::SwapPicture accepts bones and aliases
    size_t twin = 0;  // the index of "hand-far" for "hand-near"; bones in the middle are their own twins
    int parent = -1;
    Vec2 position;           // of the joint, relative to the parent bone
    Vec2 pivot;              // position of the joint on the picture, relative to the picture's anchor
    float scale = 1, z = 0;  // bones with a higher z cover the others
    std::array<Picture, 4> pictures;       // by upgrade level, 1 to 3; index 0: no level set
    std::map<int, Picture> aliasPictures;  // its own pictures for aliases, by Figures::AliasId
};

struct Figure {
    std::string name;
    std::string clipFamily;  // the group of clips that it uses
    std::vector<FigureBone> bones;
    FigurePose restPose;
    int faceBone = -1;  // shows moods and blinks; -1: none
    // Factors for the speed and size of its movements: a granny moves slower than a child, for example.
    float clipSpeed = 1, amplitude = 1;
    std::map<std::string, std::string, std::less<>> clipOverrides;  // plays the second clip instead of the first

    int FindBone(std::string_view bone) const;                // -1: none
    const FigureClip* FindClip(std::string_view clip) const;  // nullptr if unknown
    FigurePose Mirrored(const FigurePose& pose) const;        // with left and right exchanged
    // The picture of a bone for an alias (a Figures::AliasId). Alias 0: its usual picture at this upgrade level.
    Picture PictureOf(size_t bone, int alias, int level) const;

  private:
    mutable std::map<std::string, FigureClip, std::less<>> preparedClips;  // a cache for FindClip
};

namespace Figures {
// Set by the game. For "chef", returns the figure in the outfit that the player has chosen, such as "chef-3".
// Returns the names of all other figures unchanged.
inline std::function<std::string(std::string_view figure)> dressedFigure;
inline std::string WithOutfit(std::string_view figure) {
    return dressedFigure ? dressedFigure(figure) : std::string(figure);
}
const Figure* Find(std::string_view name);  // nullptr if unknown, which is logged
// Returns a number for the name of an alias or bone, so that drawing compares no strings. 0 ("-") means no alias.
int AliasId(std::string_view alias);
}
