// Draws what components hand it, in canvas units of their node. One frame is one ordered list, sorted by layer, order
// and place in the tree, and sent in as few batches as the atlases allow.
#pragma once
#include <cstdint>
#include <vector>

#include "platform/base/Color.h"
#include "platform/base/Vec2.h"
#include "platform/draw/Picture.h"

enum class Blend { Normal, Add };                            // Add: glow
enum class Fill { None, Right, Left, Up, Down, Clockwise };  // Right: uncovers from the left to the right

class Painter {
  public:
    virtual ~Painter() = default;

    struct Look {
        Color colour;  // tint; white leaves the picture as it is
        Blend blend = Blend::Normal;
        Fill fill = Fill::None;
        float amount = 1;  // of the fill
    };

    // Places are inside the node that is being drawn; `more` turns or moves within it.
    virtual void Draw(Picture picture, const Look& look, const Matrix& more = {}) = 0;  // on its anchor
    virtual void Stretch(Picture picture, Rect into, const Look& look) = 0;    // nine-slice if it has slices
    virtual void Shape(const std::vector<Vec2>& triangles, Color colour) = 0;  // plain colour
    virtual void Texture(uint32_t texture, Rect into, Rect part, const Look& look) = 0;  // texts, loaded pictures
};
