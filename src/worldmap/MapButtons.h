// Where the buttons around a map lead, and what the red dots on them count. A new one is a new row.
#pragma once
#include <span>
#include <string_view>

class UIMapHandle;

struct MapButton {
    std::string_view button;      // as the drawing names it
    std::string_view screen;      // that it opens; "": `open` leads elsewhere
    int from = 1;                 // level of the first world: new players meet them one after the other
    bool (*isThere)() = nullptr;  // some come and go
    void (*open)(UIMapHandle&) = nullptr;  // for those that do more than open their screen

    bool LeadsSomewhere() const;
    bool IsNew() const;  // the last win brought it
    void Open() const;
};

struct MapDot {
    std::string_view dot;
    int (*waiting)();  // how many wait there for the player; at 0 the dot is hidden
};

std::span<const MapButton> MapButtons();
std::span<const MapDot> MapDots();
