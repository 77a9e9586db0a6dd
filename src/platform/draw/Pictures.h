// The index of the atlases. The pictures are divided into sets (tools/art/sets.js), such as one for each restaurant.
// A set is a file pictures/SET.json:
//
//   { "pages": ["atlas/common-kit-1.png", "atlas/ui-popup-panel-1.png"],
//     "pictures": {
//       "ui/star-on": { "page": 0, "at": [154, 6], "size": [70, 69], "anchor": [35, 35] },
//       "ui/popup-panel": { "page": 1, "at": [6, 6], "size": [552, 464], "anchor": [6, 2],
//                           "panel": [540, 452], "slice": [60, 60, 60, 60] } } }
//
// `page` is an index in `pages`, and `at` the upper left corner on that page, in pixels. The other values are in
// canvas units, with positions relative to that corner. A canvas unit is 2 pixels of the page, or `scale` pixels if
// the picture has that key. `panel` is the size of a panel (Picture.h) without its shadow or glow. The `anchor` of
// a panel is its upper left corner in this file, but its centre in the game. `slice` has the widths of the left,
// upper, right and lower borders, which keep their size when the picture is stretched. The colours of the pages
// are premultiplied with alpha.
#pragma once
#include <array>
#include <filesystem>
#include <string>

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
// Adds the pictures of a downloaded pack, which replace those of the same name. `assets` is the folder of the
// unpacked files. The pictures that ship with the game don't have to be added.
void AddPack(const std::filesystem::path& assets);

// Loads, in the background, the atlas pages that a scene or popup needs, except those for pictures far outside the
// screen. Frees pages that are no longer drawn if memory is short. Returns the fraction that is ready; call it in
// every step until that is 1.
float Preload(Node& tree);
}
