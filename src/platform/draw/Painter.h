// Collects what components draw, in canvas units of their node. A frame is one list, sorted by layer, order
// and position in the tree, and rendered in as few batches as the atlases allow (Renderer.h). Everything is
// tinted with the node's colour and faded by the opacity of the node and its parents.
#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "platform/base/Color.h"
#include "platform/base/Vec2.h"
#include "platform/draw/Picture.h"

struct Box;
class Node;
class Page;
class Texture;

enum class Blend { Normal, Add };                            // Add: for glow
enum class Fill { None, Right, Left, Up, Down, Clockwise };  // Right: reveals from left to right

// A hole in a veil, in canvas coordinates. A round one is a circle, or a pill shape if it isn't square.
struct Hole {
    Vec2 centre, half;
    bool round = true;
    friend bool operator==(const Hole&, const Hole&) = default;
};

class Painter {
  public:
    struct Look {
        Color colour{};  // tint; white leaves the picture unchanged
        Blend blend = Blend::Normal;
        Fill fill = Fill::None;
        float amount = 1;    // filled fraction
        bool tinted = true;  // false: uses only the alpha of the node's colour
    };

    // Coordinates are relative to the node being drawn; `more` is an additional transform within it.
    void Draw(Picture picture, const Look& look, const Matrix& more = {});  // its anchor at the origin
    void Stretch(Picture picture, Rect into, const Look& look);             // nine-slice if it has slices
    void DrawTriangles(const std::vector<Vec2>& triangles, Color colour);   // plain colour
    void DrawTexture(const Texture& texture, Rect into, const Look& look);  // texts, photos
    void Veil(Color colour, const std::vector<Hole>& holes);                // over the whole screen
    void ClipChildren(Rect window);  // clips everything below the node to this area

    float PixelsPerUnit() const;                     // screen pixels per unit of the node being drawn
    float PixelsOfCanvas() const { return pixels; }  // per unit of the canvas
    bool IsVisible(Rect within) const;               // true if any of it may be visible

    void Begin(Vec2 canvas, float pixelsPerUnit);  // starts an empty frame
    void DrawTree(const Node& root);
    void MarkPagesShownIn(const std::string& scene) const;  // marks all pages painted so far as shown in it
    bool ShowsTheSameAs(const Painter& other) const;        // assumes that no texture has changed

  private:
    friend class Renderer;
    struct Vertex {
        Vec2 position, texel;  // on the canvas; in pixels of the texture
        uint32_t colour;
        friend bool operator==(const Vertex&, const Vertex&) = default;
    };
    struct DrawCommand {  // triangles that share all settings
        int layer, order;
        Page* page;  // an atlas page, a texture or a veil; plain colour if none is set
        const Texture* texture;
        int veil;
        int mipLevel;  // mipmap level: 0 is full size, 1 half the size ...
        int clip;
        uint32_t first, count = 0;  // range in `indices`
        bool isNear = false;        // part of it lies just outside the visible area
        friend bool operator==(const DrawCommand&, const DrawCommand&) = default;
        bool CanBatchWith(const DrawCommand& next) const {  // in one draw call, if nothing lies between them
            return veil < 0 && next.veil < 0 && page == next.page && texture == next.texture &&
                   mipLevel == next.mipLevel && clip == next.clip;
        }
    };
    struct VeilLook {
        Color colour;
        std::vector<Hole> holes;
        friend bool operator==(const VeilLook&, const VeilLook&) = default;
    };
    struct DrawState {  // of the node being drawn
        Matrix toCanvas;
        float opacity = 1;
        int layer = 0, order = 0;
        int clip = 0;
    };
    struct Quad {  // a rectangle of a texture and its destination
        Rect into;
        Vec2 texel, texels;  // upper left corner and size
    };

    void Walk(const Node& node, const DrawState& above);
    void Add(Page* page, const Texture* texture, std::span<const Quad> quads, Rect whole, Vec2 middle,
             const Look& look, const Matrix& more = {});
    void AddPolygon(std::span<const Vertex> corners, const Matrix& matrix);
    bool IsWithin(const Box& box, float reach) const;  // `reach` units around the visible area count as well
    DrawCommand& CommandFor(Page* page, const Texture* texture, int mipLevel = 0, int veil = -1);
    int MipLevelFor(const Quad& quad, const Matrix& matrix) const;
    uint32_t Tint(const Look& look) const;

    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<DrawCommand> commands;
    std::vector<VeilLook> veils;
    std::vector<Rect> clipRects;  // the first is the whole canvas

    DrawState nodeState;
    Color nodeColour;
    int childClip = 0;
    float pixels = 1;
};
