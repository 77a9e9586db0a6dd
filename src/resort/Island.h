// The layout of the island, from resort.json, which the build writes from content/art/resort/items.json. Piece 7, job 7 and
// row 7 of the table Mission are the same thing. Positions are in canvas units from the centre of the island, y up.
#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "platform/base/Vec2.h"
#include "state/Missions.h"

struct Decoration : Job {  // phase 0: the table has no row for it, so the player can't get it
    enum class Arrival { Falls, Chosen, Cleared };
    struct Part {
        std::string picture;  // without its style
        Vec2 position;
        int layer = 0;
    };

    Vec2 position;  // what the camera looks at
    std::vector<Part> parts;
    std::string worn;     // picture of the place before it is rebuilt; most have none
    std::string preview;  // without its style
    std::string icon, text;
    Arrival arrival = Arrival::Falls;

    bool IsInstalled() const;  // its pictures are on this device
};

std::string StyledPicture(const std::string& part, int style);  // 1 to 3

struct Island {
    struct Plant {
        std::string picture;
        Vec2 position, scale;
    };
    struct Thicket {
        int piece = 0;  // hides its place until this piece is rebuilt
        std::vector<Plant> plants;
    };
    struct Download {
        int pack = 0;
        Vec2 position;  // of its button
    };
    std::vector<Decoration> pieces;
    std::vector<Thicket> thickets;
    std::vector<Plant> scenery;
    std::vector<Download> downloads;

    static constexpr Vec2 Size{2560, 1440};
    static Island Read(const std::filesystem::path& file);  // if it is damaged, logs an error and returns a bare island
    const Decoration* Piece(int id) const;
};
