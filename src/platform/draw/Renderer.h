// Draws what a Painter has recorded, with OpenGL. A new OpenGL context needs a new Renderer. There is no destructor,
// because the shader programs and buffers are freed with their context.
#pragma once
#include <cstdint>
#include <vector>

#include "platform/draw/Painter.h"
#include "platform/draw/Texture.h"

class Renderer {
  public:
    Renderer();

    // Draws into this area of the window, in pixels from the lower left.
    void Render(const Painter& painter, Rect area);

    // In the last frame. A batch is an overlay, or a run of triangles with the same texture, mip level and clipping.
    int batchCount = 0;

  private:
    using DrawCommand = Painter::DrawCommand;
    static std::vector<const DrawCommand*> SortedCommands(const Painter& painter);  // in drawing order
    static void PreloadPagesNearScreen(const Painter& painter);                     // atlas pages
    void Upload(const Painter& painter, const std::vector<const DrawCommand*>& commands);
    void UseProgram(uint32_t program);
    void SetScissor(Rect area);  // in canvas units
    void DrawOverlay(const Painter::Overlay& overlay);

    uint32_t pictureProgram, overlayProgram, overlayWithHolesProgram;  // OpenGL shader programs
    uint32_t currentProgram = 0;
    int texelSizeLocation = 0;  // of the uniform `texelSize` in `pictureProgram`
    uint32_t vertexArray = 0, vertexBuffer = 0, indexBuffer = 0;
    Texture whiteTexture;  // for triangles without a picture
    Vec2 canvasSize;       // in canvas units, in the current frame
    Rect viewport;         // the area given to Render, in pixels
};
