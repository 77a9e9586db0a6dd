// The layout of the resort's island, from resort.json, which the content build writes from
// content/art/resort/items.json. The island consists of pieces, such as the hotel; job 7, row 7 of the table
// Mission, rebuilds piece 7. Positions are in canvas units from the centre of the island, with y pointing up.
#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "platform/base/Vec2.h"
#include "state/Missions.h"

struct ResortPiece : Job {  // if its phase is 0, the table has no job for it, so the player can't get it
    // How the piece appears: it drops from above, the player chooses a style first, or the plants
    // around it vanish.
    enum class Arrival { Falls, Chosen, Cleared };
    struct Part {
        std::string picture;  // without its style, see StyledPicture
        Vec2 position;
        int layer = 0;
    };

    Vec2 position;  // what the camera looks at
    std::vector<Part> parts;
    std::string worn;     // the picture before it is rebuilt; most pieces have none
    std::string preview;  // without its style
    std::string icon, text;
    Arrival arrival = Arrival::Falls;

    bool IsDownloaded() const;  // its pictures are on this device
};

std::string StyledPicture(const std::string& picture, int style);  // styles are 1 to 3

struct Island {
    struct Plant {
        std::string picture;
        Vec2 position, scale;
    };
    struct Thicket {
        int piece = 0;  // the plants cover its site until it is rebuilt
        std::vector<Plant> plants;
    };
    struct Download {
        int pack = 0;
        Vec2 position;  // of the download button
    };
    std::vector<ResortPiece> pieces;
    std::vector<Thicket> thickets;
    std::vector<Plant> scenery;
    std::vector<Download> downloads;

    static constexpr Vec2 Size{2560, 1440};
    static Island Read(const std::filesystem::path& file);  // if it is damaged: logs an error, returns an empty island
    const ResortPiece* Piece(int id) const;
};
