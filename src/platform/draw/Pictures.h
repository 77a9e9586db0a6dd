// Where the pictures of the atlases lie. There is one set for what all scenes share and one for each restaurant, map
// and the resort; each is a file pictures/SET.json:
//
//   { "pages": ["atlas/donut-1.png", "atlas/donut-2.png"],
//     "pictures": {
//       "donut/stations/fryer-lv1": { "page": 0, "at": [6, 6], "size": [117, 86], "anchor": [53, 32] },
//       "ui/popup-panel": { "page": 1, "at": [4, 130], "size": [552, 464], "anchor": [6, 2],
//                           "panel": [540, 452], "slice": [60, 60, 60, 60] } } }
//
// `at` is the upper left corner in pixels of the page; all else counts canvas units from there, two pixels each unless
// "scale" says otherwise. `panel` is the size without shadow, from the anchor on; `slice` tells how much of it keeps its
// size left, above, right and below when it is stretched. Colours are multiplied by their opacity.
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
    float scale = 2;  // pixels of the page for one unit
    Vec2 texel;       // upper left corner of what is drawn
    Rect drawn;       // around the anchor, with shadow and the clear rim that keeps edges smooth
    Rect bounds;      // what counts for places and sizes
    std::array<float, 4> slice{};
    bool sliced = false;
};

namespace Pictures {
// Those of the asset folder are known from the start. A pack brings its own; names known already are replaced.
void AddFolder(const std::filesystem::path& assets);
std::vector<std::string> Names();

// Reads in the background all that the pictures of this scene lie with, except far beyond the canvas. Tells how much of it
// is ready, from 0 to 1.
float ReadAhead(Node& scene);
}
