// A picture of the atlases, by the name of its drawing: "donut/stations/fryer-lv1", "ui/coin".
// It is drawn with its anchor on the node's place: the foot of upright things, the centre of flat ones.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Vec2.h"

struct Picture {
    struct Data;  // lives as long as the program; see Pictures.h
    const Data* data = nullptr;

    static Picture Find(std::string_view name);  // logs an error with the nearest name and gives none if unknown
    static Picture TryFind(std::string_view name);  // gives none without a word
    explicit operator bool() const { return data != nullptr; }
    friend bool operator==(Picture, Picture) = default;

    const std::string& Name() const;
    Vec2 Size() const;    // canvas units
    Rect Bounds() const;  // around its anchor, y up
};
