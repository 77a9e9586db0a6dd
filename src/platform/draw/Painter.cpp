#include "platform/draw/Painter.h"

#include "platform/base/Box.h"
#include "platform/draw/Layers.h"
#include "platform/draw/Pictures.h"
#include "platform/scene/Stage.h"

namespace {
constexpr float NearDistance = 400;  // canvas units; a quick swipe covers them in a quarter of a second

Rect Overlap(Rect a, Rect b) {
    Vec2 low{std::max(a.at.x, b.at.x), std::max(a.at.y, b.at.y)};
    Vec2 high{std::min(a.at.x + a.size.x, b.at.x + b.size.x), std::min(a.at.y + a.size.y, b.at.y + b.size.y)};
    return {low, {std::max(0.0f, high.x - low.x), std::max(0.0f, high.y - low.y)}};
}
}

void Painter::Begin(Vec2 canvas, float pixelsPerUnit) {
    corners.clear();
    indices.clear();
    pieces.clear();
    veils.clear();
    cuts.assign(1, {canvas * -0.5f, canvas});
    pixels = pixelsPerUnit;
}

void Painter::Tree(const Node& root) { Walk(root, Place{}); }

void Painter::RememberFor(const std::string& scene) const {
    for (const Piece& piece : pieces)
        // The Street layer holds the land of the maps, which is too much to load in advance.
        if (piece.page && piece.count > 0 && piece.layer != Layer::Street) piece.page->ShownIn(scene);
}

bool Painter::ShowsTheSameAs(const Painter& other) const {
    auto same = [](Rect a, Rect b) { return a.at == b.at && a.size == b.size; };
    return corners == other.corners && pieces == other.pieces && indices == other.indices &&
           veils == other.veils && std::ranges::equal(cuts, other.cuts, same);
}

void Painter::Walk(const Node& node, const Place& above) {
    if (!node.IsActive() || node.opacity <= 0) return;
    Place place = above;
    place.toCanvas = above.toCanvas * node.ToParent();
    place.opacity *= node.opacity;
    if (node.layer != Node::Inherit) place.layer = node.layer;
    if (node.order != Node::Inherit) place.order = node.order;

    nodePlace = place;
    nodeColour = node.colour;
    cutBelow = place.cut;
    for (auto& component : node.Components())
        if (component->IsRunning()) Stage::Guard(component.get(), [&] { component->Draw(*this); });
    place.cut = cutBelow;
    if (cuts[static_cast<size_t>(place.cut)].size == Vec2{}) return;
    for (int i = 0; i < node.ChildCount(); ++i) Walk(node.Child(i), place);
}

float Painter::PixelsPerUnit() const {
    const Matrix& m = nodePlace.toCanvas;
    return std::sqrt(std::abs(m.a * m.d - m.b * m.c)) * pixels;
}

bool Painter::IsWithin(const Box& box, float reach) const {
    const Rect& visible = cuts[static_cast<size_t>(nodePlace.cut)];
    return box.high.x >= visible.at.x - reach && box.low.x <= visible.at.x + visible.size.x + reach &&
           box.high.y >= visible.at.y - reach && box.low.y <= visible.at.y + visible.size.y + reach;
}

bool Painter::Sees(Rect within) const {
    constexpr float Margin = 16;  // outlines and shadows extend beyond the text
    Box box;
    box.Add(nodePlace.toCanvas, within);
    return IsWithin(box, Margin);
}

void Painter::CutChildren(Rect window) {
    Box box;  // a rotated window clips to its bounding box
    box.Add(nodePlace.toCanvas, window);
    Rect cut = Overlap(cuts[static_cast<size_t>(nodePlace.cut)], box.Area());
    if (cut.size.x == 0 || cut.size.y == 0) cut.size = {};
    cuts.push_back(cut);
    cutBelow = static_cast<int>(cuts.size()) - 1;
}

// Consecutive pictures that share all settings are merged into one piece.
Painter::Piece& Painter::PieceFor(Page* page, const Texture* texture, int copy, int veil) {
    const auto first = static_cast<uint32_t>(indices.size());
    const Piece piece{nodePlace.layer, nodePlace.order, page, texture, veil, copy, nodePlace.cut, first};
    if (!pieces.empty() && pieces.back().GoesWith(piece) && pieces.back().layer == piece.layer &&
        pieces.back().order == piece.order)
        return pieces.back();
    return pieces.emplace_back(piece);
}

// Colours are multiplied by their opacity. Glowing pictures get alpha 0, so that they don't cover what is behind them.
uint32_t Painter::Tint(const Look& look) const {
    Color colour = look.tinted ? look.colour * nodeColour : look.colour.WithAlpha(look.colour.a * nodeColour.a);
    float alpha = std::clamp(colour.a * nodePlace.opacity, 0.0f, 1.0f);
    auto byte = [](float fraction) {
        return static_cast<uint32_t>(std::clamp(fraction, 0.0f, 1.0f) * 255 + 0.5f);
    };
    uint32_t cover = look.blend == Blend::Add ? 0 : byte(alpha);
    return byte(colour.r * alpha) | byte(colour.g * alpha) << 8 | byte(colour.b * alpha) << 16 | cover << 24;
}

// The graphics card reads only four texels per screen pixel, so a picture drawn at less than half its size
// has to come from a smaller copy. Letting the graphics card choose the copy would halve the speed of
// software drivers. A picture that is squeezed in only one direction stays sharp in the other.
int Painter::CopyFor(const Patch& patch, const Matrix& m) const {
    Vec2 drawn{std::hypot(m.a, m.b) * patch.into.size.x * pixels,
               std::hypot(m.c, m.d) * patch.into.size.y * pixels};
    float ratio = std::min(patch.texels.x / drawn.x, patch.texels.y / drawn.y);
    int copy = 0;
    for (; ratio > 2.4f && copy < 6; ratio /= 2) ++copy;
    return copy;
}

void Painter::AddPolygon(std::span<const Corner> polygon, const Matrix& matrix) {
    auto first = static_cast<uint32_t>(corners.size());
    Box box;
    for (Corner corner : polygon) {
        corner.at = matrix * corner.at;
        box.Add(corner.at);
        corners.push_back(corner);
    }
    if (!IsWithin(box, 0) || polygon.size() < 3) {
        pieces.back().isNear |= IsWithin(box, NearDistance);
        return corners.resize(first);
    }
    for (uint32_t i = 2; i < polygon.size(); ++i)
        indices.insert(indices.end(), {first, first + i - 1, first + i});
    pieces.back().count = static_cast<uint32_t>(indices.size()) - pieces.back().first;
}
