// Tables of the buttons on a map, and of the badges on maps and in the resort.
#pragma once
#include <span>
#include <string_view>

class UIMapHandle;

struct MapButton {
    std::string_view nodeName;      // in the map's scene
    std::string_view screen;        // the screen it opens, unless it has an `action`
    int unlockLevel = 1;            // shown from this level of the first world on, and always in later worlds
    bool (*isOffered)() = nullptr;  // a further condition for showing the button; null: none
    void (*action)(UIMapHandle&) = nullptr;  // for buttons that do more than open a screen

    bool IsAvailable() const;
    bool IsNew() const;  // the last win unlocked it
    void Open() const;
};

struct MapBadge {
    std::string_view nodeName;
    int (*count)();  // the number on the badge; 0 hides it
};

std::span<const MapButton> MapButtons();
std::span<const MapBadge> MapBadges();
