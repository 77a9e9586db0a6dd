// Renders a text layout into one picture, so that overlapping outlines don't show while the text fades. The
// picture has twice the resolution of the screen, which keeps edges sharp when the text lies between two pixels.
#pragma once
#include "platform/device/PictureFile.h"
#include "platform/text/TextLayout.h"

struct TextPicture {
    Pixels pixels;     // colours premultiplied by their opacity
    Rect destination;  // where to draw them, in the coordinates of the TextLayout
};

struct TextAppearance {
    Color fill, outline;         // `outline` also colours the shadow; if transparent, neither is drawn
    int visibleCharacters = -1;  // -1: all
    friend bool operator==(const TextAppearance&, const TextAppearance&) = default;
};

// `pixelsPerUnit` is the resolution of the screen, in pixels per unit of the layout.
TextPicture RenderText(const TextLayout& layout, const TextAppearance& appearance, float pixelsPerUnit);
