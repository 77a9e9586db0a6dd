// Draws laid out words as one picture, so that they fade as one. It is twice as fine as the screen: edges then stay
// sharp wherever the text stands between two pixels.
#pragma once
#include "platform/device/PictureFile.h"
#include "platform/text/TextLayout.h"

struct TextPicture {
    Pixels pixels;  // colours multiplied by their opacity
    Rect into;      // where it belongs, around the origin of the text
};

struct TextInk {
    Color fill, outline;  // a transparent outline is none; with it comes its shadow
    int visible = -1;     // signs; -1: all
    friend bool operator==(const TextInk&, const TextInk&) = default;
};

TextPicture PaintText(const TextLayout& layout, const TextInk& ink, float pixelsPerUnit);
