// Renders the frames of a Painter with OpenGL. It lasts only as long as the OpenGL context.
#pragma once
#include <cstdint>

#include "platform/draw/Painter.h"
#include "platform/draw/Texture.h"

class Renderer {
  public:
    Renderer();

    void Render(const Painter& frame, Rect area);  // in pixels from the lower left of the window

    int batchCount = 0;  // in the last frame

  private:
    using DrawCommand = Painter::DrawCommand;
    static std::vector<const DrawCommand*> Sorted(const Painter& frame);
    static void PreloadNearbyPages(const Painter& frame);
    void Upload(const Painter& frame, const std::vector<const DrawCommand*>& commands);
    void UseProgram(uint32_t program);
    void SetScissor(Rect area);
    void DrawVeil(const Painter::VeilData& veil);

    uint32_t pictureProgram, veilProgram, holesProgram;
    uint32_t currentProgram = 0;
    int texelSizeLocation = 0;  // the uniform in `pictureProgram`
    uint32_t vertexArray = 0, vertexBuffer = 0, indexBuffer = 0;
    Texture white;  // for triangles without a picture
    Vec2 canvas;    // its size in the current frame
    Rect viewport;
};
