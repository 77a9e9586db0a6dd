// The layout of the resort's island, from resort.json, which the content build writes from
// content/art/resort/items.json. The island consists of pieces, such as the hotel. Each piece is rebuilt by the
// job with the same number, see state/Missions.h. Positions are in canvas units from the centre of the island,
// with y pointing up.
#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "platform/base/Vec2.h"
#include "state/Missions.h"

// A piece together with its job. If Job::phase is 0, no job exists for the piece, so it can't be rebuilt.
struct ResortPiece : Job {
    // How the rebuilt piece appears: it drops from above, the player chooses a style first, or the plants that
    // cover it, if any, vanish.
    enum class Reveal { Drop, ChooseStyle, ClearPlants };
    struct Part {
        std::string picture;  // without the number of the style, see StyledPicture
        Vec2 position;
        int layer = 0;  // see platform/draw/Layers.h
    };

    Vec2 position;  // what the camera looks at
    std::vector<Part> parts;
    std::string oldPicture;        // shown until the piece is rebuilt; most pieces have none
    std::string preview;           // picture on the panel with the styles, without the number of the style
    std::string icon, jobTextKey;  // for the list of jobs
    Reveal reveal = Reveal::Drop;

    bool IsDownloaded() const;  // whether its pictures are on this device
};

std::string PackName(int number);  // see Job::pack

// The picture in one of the three styles: "resort/sprites/item1_1" in style 2 is "resort/sprites/item1_1_2".
std::string StyledPicture(const std::string& picture, int style);

struct Island {
    struct Plant {
        std::string picture;
        Vec2 position, scale;
    };
    struct Thicket {
        int piece = 0;  // the plants cover this piece until it is rebuilt
        std::vector<Plant> plants;
    };
    struct DownloadButton {
        int pack = 0;  // the pack that it downloads, numbered as in Job::pack
        Vec2 position;
    };
    std::vector<ResortPiece> pieces;
    std::vector<Thicket> thickets;
    std::vector<Plant> scenery;  // plants that stay
    std::vector<DownloadButton> downloadButtons;

    static constexpr Vec2 Size{2560, 1440};
    static constexpr float SeaBelow = 180;  // below the lower edge, for pieces that a panel would cover there
    static Island Read(const std::filesystem::path& file);  // logs an error if it is missing or damaged
    const ResortPiece* FindPiece(int id) const;             // null if there is none
};
