// The index of the atlases. One set of pictures is shared by all scenes; each restaurant, each map and the
// resort have their own. A set is a file pictures/SET.json:
//
//   { "pages": ["atlas/donut-1.png", "atlas/donut-2.png"],
//     "pictures": {
//       "donut/stations/fryer-lv1": { "page": 0, "at": [6, 6], "size": [117, 86], "anchor": [53, 32] },
//       "ui/popup-panel": { "page": 1, "at": [4, 130], "size": [552, 464], "anchor": [6, 2],
//                           "panel": [540, 452], "slice": [60, 60, 60, 60] } } }
//
// `at` is the upper left corner in pixels of the page. All other values are canvas units from there, two
// pixels each unless "scale" says otherwise. `panel` is the size without shadow, starting at the anchor.
// `slice` has the widths of the left, upper, right and lower borders, which keep their size when the picture
// is stretched. Colours are premultiplied by their opacity.
#pragma once
#include <array>
#include <filesystem>
#include <string>
#include <vector>

#include "platform/draw/Page.h"
#include "platform/draw/Picture.h"

class Node;

struct Picture::Data {
    std::string name;
    Page* page = nullptr;
    float scale = 2;  // page pixels per canvas unit
    Vec2 texel;       // upper left corner of the drawn area
    Rect drawn;       // relative to the anchor; includes the shadow and a transparent border for smooth edges
    Rect bounds;      // the area that counts for positions and sizes
    std::array<float, 4> slice{};
    bool sliced = false;
};

namespace Pictures {
// Adds the pictures of a pack; they replace those of the same name. The asset folder is included from the start.
void AddFolder(const std::filesystem::path& assets);
std::vector<std::string> Names();

// Loads in the background all pages that this scene needs, except for pictures far beyond the canvas. Returns
// the fraction that is ready, from 0 to 1.
float ReadAhead(Node& scene);
}
