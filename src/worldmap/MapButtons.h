// Where the buttons around a map lead, and what their red dots count. To add a button, add a row.
#pragma once
#include <span>
#include <string_view>

class UIMapHandle;

struct MapButton {
    std::string_view button;  // its name in the drawing
    std::string_view screen;  // the screen it opens; if empty, `open` leads elsewhere
    int unlockLevel = 1;      // first-world level that unlocks it: new players meet the buttons one by one
    bool (*isThere)() = nullptr;           // for buttons that come and go
    void (*open)(UIMapHandle&) = nullptr;  // for buttons that do more than open a screen

    bool IsAvailable() const;
    bool IsNew() const;  // the last win unlocked it
    void Open() const;
};

struct MapBadge {
    std::string_view badge;
    int (*waiting)();  // how many things are waiting there; the dot is hidden at 0
};

std::span<const MapButton> MapButtons();
std::span<const MapBadge> MapBadges();
