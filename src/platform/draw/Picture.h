// A picture in an atlas. Its name is that of its drawing: "donut/stations/fryer-lv1", "ui/coin". The anchor
// is the point drawn at the node's position: the foot of upright objects, the centre of flat ones.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Vec2.h"

struct Picture {
    struct Data;  // lives as long as the program; see Pictures.h
    const Data* data = nullptr;

    static Picture Find(std::string_view name);     // empty if unknown, which is logged as an error
    static Picture TryFind(std::string_view name);  // empty if unknown
    explicit operator bool() const { return data != nullptr; }
    friend bool operator==(Picture, Picture) = default;

    const std::string& Name() const;
    Vec2 Size() const;    // in canvas units, without the shadow
    Rect Bounds() const;  // relative to the anchor, without the shadow
};
