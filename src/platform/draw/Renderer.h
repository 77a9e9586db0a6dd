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
    using Piece = Painter::Piece;
    static std::vector<const Piece*> Sorted(const Painter& frame);
    static void ReadWhatIsNear(const Painter& frame);
    void Upload(const Painter& frame, const std::vector<const Piece*>& pieces);
    void Use(uint32_t program);
    void CutTo(Rect window);
    void DrawVeil(const Painter::VeilLook& look);

    uint32_t pictures, veil, veilWithHoles;  // programs of the graphics card
    uint32_t running = 0;                    // one of them
    int texelSize = 0;                       // where the first one takes it
    uint32_t array = 0, corners = 0, indices = 0;
    Texture white;
    Vec2 canvas;  // of the running frame
    Rect onScreen;
};
