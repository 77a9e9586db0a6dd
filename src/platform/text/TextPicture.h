// Renders a text layout into one picture, so that it fades as a whole. The picture has twice the resolution
// of the screen, which keeps edges sharp when the text lies between two pixels.
#pragma once
#include "platform/device/PictureFile.h"
#include "platform/text/TextLayout.h"

struct TextPicture {
    Pixels pixels;     // colours premultiplied by their opacity
    Rect destination;  // destination, relative to the text's origin
};

struct TextInk {
    Color fill, outline;         // if transparent, there is no shadow either
    int visibleCharacters = -1;  // number of visible characters; -1: all
    friend bool operator==(const TextInk&, const TextInk&) = default;
};

TextPicture RenderText(const TextLayout& layout, const TextInk& ink, float pixelsPerUnit);
