// A handle to a picture in an atlas, cheap to copy. Most pictures are named after their SVG file and the ID of the
// element in it: "donut/stations/fryer-lv1" is the element fryer-lv1 of content/art/donut/stations.svg. The anchor
// is the point drawn at the node's position, usually the foot of upright objects and the centre of flat ones. A
// panel is a picture whose SVG element states its size in `data-size`, without any shadow or glow around it.
#pragma once
#include <string>
#include <string_view>

#include "platform/base/Vec2.h"

struct Picture {
    struct Data;  // lives as long as the program; see Pictures.h
    const Data* data = nullptr;

    static Picture Find(std::string_view name);     // empty if unknown, which is logged as an error
    static Picture TryFind(std::string_view name);  // empty if unknown
    explicit operator bool() const { return data != nullptr; }
    friend bool operator==(Picture, Picture) = default;

    const std::string& Name() const;
    Rect Bounds() const;  // in canvas units, relative to the anchor; a panel's shadow doesn't count
};
