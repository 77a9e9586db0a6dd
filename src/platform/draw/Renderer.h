// Draws what a Painter has recorded, with OpenGL. A new OpenGL context needs a new Renderer. There is no destructor,
// because the shader programs and buffers are freed with their context.
#pragma once
#include <cstdint>

#include "platform/draw/Painter.h"
#include "platform/draw/Texture.h"

class Renderer {
  public:
    Renderer();

    // Draws into this area of the window, in pixels from the lower left.
    void Render(const Painter& painter, Rect area);

    int batchCount = 0;  // in the last frame; a batch is a run of triangles with the same settings, or an overlay

  private:
    using DrawCommand = Painter::DrawCommand;
    static std::vector<const DrawCommand*> Sorted(const Painter& painter);
    static void PreloadPagesNearScreen(const Painter& painter);
    void Upload(const Painter& painter, const std::vector<const DrawCommand*>& commands);
    void UseProgram(uint32_t program);
    void SetScissor(Rect area);
    void DrawOverlay(const Painter::Overlay& overlay);

    uint32_t pictureProgram, overlayProgram, overlayWithHolesProgram;  // OpenGL shader programs
    uint32_t currentProgram = 0;
    int texelSizeLocation = 0;  // of the uniform `texelSize` in `pictureProgram`
    uint32_t vertexArray = 0, vertexBuffer = 0, indexBuffer = 0;
    Texture white;  // for triangles without a picture
    Vec2 canvas;    // its size in the current frame
    Rect viewport;  // the area given to Render
};
