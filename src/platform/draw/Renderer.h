// Sends painted frames to the graphics card. One is made with each graphics context.
#pragma once
#include <cstdint>

#include "platform/draw/Painter.h"
#include "platform/draw/Texture.h"

class Renderer {
  public:
    Renderer();

    void Show(const Painter& frame, Rect onScreen);  // pixels, counted from the lower left of the window

    int batches = 0;  // of the last frame

  private:
    uint32_t pictures = 0, veil = 0;  // programs
    uint32_t array = 0, corners = 0, indices = 0;
    Texture white;
};
