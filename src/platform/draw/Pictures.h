// The index of the atlases. One set of pictures is shared by all scenes; each restaurant, each map and the
// resort have their own. A set is a file pictures/SET.json:
//
//   { "pages": ["atlas/donut-1.png", "atlas/donut-2.png"],
//     "pictures": {
//       "donut/stations/fryer-lv1": { "page": 0, "at": [6, 6], "size": [117, 86], "anchor": [53, 32] },
//       "ui/popup-panel": { "page": 1, "at": [4, 130], "size": [552, 464], "anchor": [6, 2],
//                           "panel": [540, 452], "slice": [60, 60, 60, 60] } } }
//
// `page` is an index in `pages`, and `at` the upper left corner on that page, in pixels. The other values are in
// canvas units, with positions relative to that corner. A canvas unit is 2 pixels of the page, or `scale` pixels if
// the picture has that key. A panel is a picture with a shadow or glow; `panel` is its size without them. The
// `anchor` of a panel is its upper left corner in this file, but its centre in the game. `slice` has the widths of
// the left, upper, right and lower borders, which keep their size when the picture is stretched. The colours of the
// pages are premultiplied with alpha.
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
    Vec2 pageCorner;  // upper left corner of the drawn area, in pixels of the page
    Rect drawnArea;  // relative to the anchor; includes the shadow and a transparent edge, for smooth outlines
    Rect bounds;     // relative to the anchor, without a panel's shadow; for layout and taps
    bool isNineSlice = false;
    std::array<float, 4> sliceWidths{};  // of the left, upper, right and lower borders
};

namespace Pictures {
// Adds the pictures of a downloaded pack, which replace those of the same name. The pictures that ship with the
// game are always there. `assets` is the folder of the unpacked files.
void AddPack(const std::filesystem::path& assets);
std::vector<std::string> Names();  // of all pictures

// Loads, in the background, the atlas pages that the scene needs, except those for pictures far outside the screen.
// Frees pages of the previous scene if memory is short. Returns the fraction that is ready; call it in every step
// until that is 1.
float Preload(Node& scene);
}
