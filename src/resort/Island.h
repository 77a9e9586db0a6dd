// What stands where on the island: resort.json, written from content/art/resort/items.json. Piece 7, job 7 and row 7 of the
// table Mission are the same thing. Places count in canvas units from the middle of the land, y up.
#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "platform/base/Vec2.h"
#include "state/Missions.h"

struct Decoration : Job {  // its phase is 0 if the table has no row for it: then it can't be had
    enum class Arrival { Falls, Chosen, Cleared };
    struct Part {
        std::string picture;  // without its style
        Vec2 at;
        int layer = 0;
    };

    Vec2 at;  // what the camera looks at
    std::vector<Part> parts;
    std::string worn;     // a picture of the place before; most have none
    std::string preview;  // as a part
    std::string icon, text;
    Arrival comes = Arrival::Falls;

    bool IsHere() const;  // its pictures are on this device
};

std::string StyledPicture(const std::string& part, int style);  // 1 to 3

struct Island {
    struct Plant {
        std::string picture;
        Vec2 at, scale;
    };
    struct Thicket {
        int piece = 0;  // hides the place until this one is there
        std::vector<Plant> plants;
    };
    struct Download {
        int pack = 0;
        Vec2 at;  // of its button
    };
    std::vector<Decoration> pieces;
    std::vector<Thicket> thickets;
    std::vector<Plant> scenery;
    std::vector<Download> downloads;

    static constexpr Vec2 Size{2560, 1440};
    static Island Read(const std::filesystem::path& file);  // a bare one, with an error in the log, if it is damaged
    const Decoration* Piece(int id) const;
};
