// Draws what components hand it, in canvas units of their node. One frame is one ordered list, sorted by layer, order
// and place in the tree, and sent in as few batches as the atlases allow (Renderer.h).
// All takes on the node's colour, and the opacity of the node and of all above it.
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

enum class Blend { Normal, Add };                            // Add: glow
enum class Fill { None, Right, Left, Up, Down, Clockwise };  // Right: uncovers from the left to the right

// A lit place in a veil, on the canvas. Round ones are circles, or pills if they are not square.
struct Hole {
    Vec2 centre, half;
    bool round = true;
    friend bool operator==(const Hole&, const Hole&) = default;
};

class Painter {
  public:
    struct Look {
        Color colour{};  // tint; white leaves the picture as it is
        Blend blend = Blend::Normal;
        Fill fill = Fill::None;
        float amount = 1;    // of the fill
        bool tinted = true;  // false: takes only the opacity of the node's colour
    };

    // Places are inside the node that is being drawn; `more` turns or moves within it.
    void Draw(Picture picture, const Look& look, const Matrix& more = {});  // on its anchor
    void Stretch(Picture picture, Rect into, const Look& look);             // nine-slice if it has slices
    void Shape(const std::vector<Vec2>& triangles, Color colour);           // plain colour
    void Paste(const Texture& texture, Rect into, const Look& look);        // texts, loaded pictures
    void Veil(Color colour, const std::vector<Hole>& holes);                // over the whole screen
    void CutChildren(Rect window);  // nothing below the node shows beyond it

    float PixelsPerUnit() const;  // here and now: how large the screen shows one unit of this node
    float PixelsOfCanvas() const { return pixels; }  // for one unit of the canvas
    bool Sees(Rect within) const;                    // something of it may show

    void Begin(Vec2 canvas, float pixelsPerUnit);  // an empty frame
    void Tree(const Node& root);
    void RememberFor(const std::string& scene) const;  // what was painted so far belongs to it
    bool ShowsTheSameAs(const Painter& other) const;   // as long as no texture was made anew

  private:
    friend class Renderer;
    struct Corner {
        Vec2 at, texel;  // on the canvas; in pixels of the texture
        uint32_t colour;
        friend bool operator==(const Corner&, const Corner&) = default;
    };
    struct Piece {  // triangles that share everything
        int layer, order;
        Page* page;  // either a page of the atlases, or a texture, or a veil
        const Texture* texture;
        int veil;
        int copy;  // 0: the page itself, 1: its copy of half the size, ...
        int cut;
        uint32_t first, count = 0;  // of the indices
        bool isNear = false;        // something of it lies just beyond what shows
        friend bool operator==(const Piece&, const Piece&) = default;
        bool GoesWith(const Piece& next) const {  // at one go, if nothing lies between them
            return veil < 0 && next.veil < 0 && page == next.page && texture == next.texture &&
                   copy == next.copy && cut == next.cut;
        }
    };
    struct VeilLook {
        Color colour;
        std::vector<Hole> holes;
        friend bool operator==(const VeilLook&, const VeilLook&) = default;
    };
    struct Place {  // of the node being drawn
        Matrix toCanvas;
        float opacity = 1;
        int layer = 0, order = 0;
        int cut = 0;
    };
    struct Patch {  // a rectangle of a texture and where it goes
        Rect into;
        Vec2 texel, texels;  // upper left corner and size
    };

    void Walk(const Node& node, const Place& above);
    void Add(Page* page, const Texture* texture, std::span<const Patch> patches, Rect whole, Vec2 middle,
             const Look& look, const Matrix& more = {});
    void AddPolygon(std::span<const Corner> corners, const Matrix& matrix);
    bool IsWithin(const Box& box, float reach) const;  // so far beyond what shows
    Piece& PieceFor(Page* page, const Texture* texture, int copy = 0, int veil = -1);
    int CopyFor(const Patch& patch, const Matrix& matrix) const;
    uint32_t Tint(const Look& look) const;

    std::vector<Corner> corners;
    std::vector<uint32_t> indices;
    std::vector<Piece> pieces;
    std::vector<VeilLook> veils;
    std::vector<Rect> cuts;  // the first is the whole canvas

    Place here;
    Color nodeColour;
    int cutBelow = 0;
    float pixels = 1;
};
