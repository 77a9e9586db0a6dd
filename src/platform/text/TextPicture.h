// Renders a text layout into one picture, so that overlapping outlines don't show while it fades. The picture has
// twice the resolution of the screen, which keeps edges sharp when the text lies between two pixels.
#pragma once
#include "platform/device/PictureFile.h"
#include "platform/text/TextLayout.h"

struct TextPicture {
    Pixels pixels;     // colours premultiplied by their opacity
    Rect destination;  // relative to the text's origin
};

struct TextInk {
    Color fill, outline;         // a transparent outline leaves out the shadow, too
    int visibleCharacters = -1;  // -1: all
    friend bool operator==(const TextInk&, const TextInk&) = default;
};

TextPicture RenderText(const TextLayout& layout, const TextInk& ink, float pixelsPerUnit);
