// Records what the components draw in a frame. They draw in the coordinates of their nodes. Everything is tinted
// with the node's colour and faded by the opacity of the node and its parents. Renderer then sorts the recorded
// commands by Node::layer, Node::order and position in the tree, and merges neighbours with the same texture into
// batches.
#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "platform/base/Color.h"
#include "platform/base/Vec2.h"
#include "platform/draw/Picture.h"

struct BoundingBox;
class Node;
class Page;
class Texture;

enum class Blend { Normal, Add };  // Add makes pictures glow
// The direction in which a picture fills up, for progress bars and clocks. None always draws all of it.
enum class Fill { None, Right, Left, Up, Down, Clockwise };

// A hole in a dimming overlay, in canvas coordinates.
struct Hole {
    Vec2 centre, halfSize;
    bool isRound = true;  // a circle, or a pill if it isn't square; false: a rectangle with rounded corners
    friend bool operator==(const Hole&, const Hole&) = default;
};

class Painter {
  public:
    struct Look {        // how a picture or texture is drawn
        Color colour{};  // tint; white leaves the picture unchanged
        Blend blend = Blend::Normal;
        Fill fill = Fill::None;
        float fillAmount = 1;        // filled fraction
        bool usesNodeColour = true;  // false: ignores the node's colour, except for its alpha
    };

    // Components call these. Coordinates are relative to the node being drawn, except those of holes.
    void Draw(Picture picture, const Look& look, const Matrix& transform = {});  // with its anchor at the origin
    void DrawStretched(Picture picture, Rect area, const Look& look);    // as a nine-slice if it has slices
    void DrawTriangles(const std::vector<Vec2>& corners, Color colour);  // three corners for each triangle
    void DrawTexture(const Texture& texture, Rect area, const Look& look);  // for texts and photos
    void DrawOverlay(Color colour, const std::vector<Hole>& holes);  // dims the whole screen except for the holes
    void ClipChildren(Rect area);  // clips the node's descendants, not the node itself

    float PixelsPerUnit() const;  // screen pixels per unit of the node being drawn
    float PixelsPerCanvasUnit() const { return pixelsPerCanvasUnit; }
    bool IsVisible(Rect area) const;  // true if any part of it may be visible

    // Starts a new frame. `canvas` is its size, `pixelsPerUnit` the number of screen pixels per canvas unit.
    void Begin(Vec2 canvas, float pixelsPerUnit);
    void DrawTree(const Node& root);
    // Remembers the atlas pages used so far in this frame, so that they are preloaded when the scene opens again.
    // Skips those used only on the Street layer. On maps, that is the whole landscape, too much to preload.
    void MarkPagesShownIn(const std::string& scene) const;
    bool HasSameFrameAs(const Painter& other) const;  // ignores changed textures; Window checks those

  private:
    friend class Renderer;
    struct Vertex {
        Vec2 position, texel;  // `position` is on the canvas, `texel` in pixels of the texture
        uint32_t colour;
        friend bool operator==(const Vertex&, const Vertex&) = default;
    };
    struct DrawCommand {  // triangles that share all settings
        int layer, order;
        // An atlas page, a texture or an overlay. If none of them is set, the triangles have a plain colour.
        Page* page;
        const Texture* texture;
        int overlay;                          // index in `overlays`, or -1
        int mipLevel;                         // 0 is full size, 1 half the size ...
        int clip;                             // index in `clipRects`
        uint32_t firstIndex, indexCount = 0;  // range in `indices`
        bool isNearScreen = false;  // part of it lies just outside the visible area; its page may be preloaded
        friend bool operator==(const DrawCommand&, const DrawCommand&) = default;
        // True if one draw call can draw both, provided that no other command comes between them.
        bool CanBatchWith(const DrawCommand& next) const {
            return overlay < 0 && next.overlay < 0 && page == next.page && texture == next.texture &&
                   mipLevel == next.mipLevel && clip == next.clip;
        }
    };
    struct Overlay {  // dims the whole screen except for its holes
        Color colour;
        std::vector<Hole> holes;
        friend bool operator==(const Overlay&, const Overlay&) = default;
    };
    struct DrawState {  // of the node being drawn
        Matrix toCanvas;
        float opacity = 1;
        int layer = 0, order = 0;
        int clip = 0;  // index in `clipRects`
    };
    struct Quad {  // a rectangle of a texture, and the area where it is drawn
        Rect area;
        Vec2 source, sourceSize;  // upper left corner and size, in pixels of the texture
    };

    void DrawNode(const Node& node, const DrawState& parentState);
    // Only partly filled pictures need `bounds`, the area of the whole picture, and `centre`, around which
    // Fill::Clockwise turns.
    void AddQuads(Page* page, const Texture* texture, std::span<const Quad> quads, Rect bounds, Vec2 centre,
                  const Look& look, const Matrix& transform = {});
    // Adds a convex polygon to the last command, so call BeginCommand first.
    void AddPolygon(std::span<const Vertex> polygon, const Matrix& transform);
    bool IsWithin(const BoundingBox& box, float margin) const;  // at most `margin` units outside the visible area
    DrawCommand& BeginCommand(Page* page, const Texture* texture, int mipLevel = 0, int overlay = -1);
    int MipLevelFor(const Quad& quad, const Matrix& transform) const;
    uint32_t PackColour(const Look& look) const;

    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<DrawCommand> commands;
    std::vector<Overlay> overlays;
    std::vector<Rect> clipRects;  // the first is the whole canvas

    DrawState nodeState;
    Color nodeColour;
    int childClip = 0;  // index in `clipRects`, for the children of the node being drawn
    float pixelsPerCanvasUnit = 1;
};
