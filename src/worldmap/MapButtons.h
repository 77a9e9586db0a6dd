// Tables of the buttons around a map, and of the badges on them. To add a button, add a row.
#pragma once
#include <span>
#include <string_view>

class UIMapHandle;

struct MapButton {
    std::string_view button;        // its name in the drawing
    std::string_view screen;        // the screen it opens, unless it has an `action`
    int unlockLevel = 1;            // in the first world, so that new players get the buttons one by one
    bool (*isOffered)() = nullptr;  // for buttons that come and go
    void (*action)(UIMapHandle&) = nullptr;  // for buttons that do more than open a screen

    bool IsAvailable() const;
    bool IsNew() const;  // the last win unlocked it
    void Open() const;
};

struct MapBadge {
    std::string_view badge;  // its name in the drawing
    int (*count)();          // how many things are waiting there; at 0, the badge is hidden
};

std::span<const MapButton> MapButtons();
std::span<const MapBadge> MapBadges();
