// Renders painted frames on the graphics card. Each graphics context needs a new one.
#pragma once
#include <cstdint>

#include "platform/draw/Painter.h"
#include "platform/draw/Texture.h"

class Renderer {
  public:
    Renderer();

    void Show(const Painter& frame, Rect onScreen);  // in pixels from the lower left of the window

    int batches = 0;  // of the last frame

  private:
    using DrawCommand = Painter::DrawCommand;
    static std::vector<const DrawCommand*> Sorted(const Painter& frame);
    static void ReadWhatIsNear(const Painter& frame);
    void Upload(const Painter& frame, const std::vector<const DrawCommand*>& commands);
    void Use(uint32_t program);
    void SetScissor(Rect window);
    void DrawVeil(const Painter::VeilLook& look);

    uint32_t pictures, veil, veilWithHoles;  // shader programs
    uint32_t running = 0;                    // the current one
    int texelSize = 0;                       // uniform location in `pictures`
    uint32_t array = 0, vertices = 0, indices = 0;
    Texture white;
    Vec2 canvas;  // of the current frame
    Rect onScreen;
};
