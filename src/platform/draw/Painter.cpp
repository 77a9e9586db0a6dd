#include "platform/draw/Painter.h"

#include "platform/base/Box.h"
#include "platform/draw/Layers.h"
#include "platform/draw/Pictures.h"
#include "platform/scene/Stage.h"

namespace {
constexpr float NearDistance = 400;  // canvas units; a quick swipe covers them in a quarter of a second

Rect Overlap(Rect a, Rect b) {
    Vec2 low{std::max(a.origin.x, b.origin.x), std::max(a.origin.y, b.origin.y)};
    Vec2 high{std::min(a.origin.x + a.size.x, b.origin.x + b.size.x),
              std::min(a.origin.y + a.size.y, b.origin.y + b.size.y)};
    return {low, {std::max(0.0f, high.x - low.x), std::max(0.0f, high.y - low.y)}};
}
}

void Painter::Begin(Vec2 canvas, float pixelsPerUnit) {
    vertices.clear();
    indices.clear();
    commands.clear();
    veils.clear();
    clipRects.assign(1, {canvas * -0.5f, canvas});
    pixels = pixelsPerUnit;
}

void Painter::DrawTree(const Node& root) { Walk(root, DrawState{}); }

void Painter::MarkPagesShownIn(const std::string& scene) const {
    for (const DrawCommand& command : commands)
        // The Street layer holds the land of the maps, which is too much to load in advance.
        if (command.page && command.count > 0 && command.layer != Layer::Street)
            command.page->MarkShownIn(scene);
}

bool Painter::ShowsTheSameAs(const Painter& other) const {
    auto same = [](Rect a, Rect b) { return a.origin == b.origin && a.size == b.size; };
    return vertices == other.vertices && commands == other.commands && indices == other.indices &&
           veils == other.veils && std::ranges::equal(clipRects, other.clipRects, same);
}

void Painter::Walk(const Node& node, const DrawState& above) {
    if (!node.IsActive() || node.opacity <= 0) return;
    DrawState place = above;
    place.toCanvas = above.toCanvas * node.ToParent();
    place.opacity *= node.opacity;
    if (node.layer != Node::Inherit) place.layer = node.layer;
    if (node.order != Node::Inherit) place.order = node.order;

    nodeState = place;
    nodeColour = node.colour;
    childClip = place.clip;
    for (auto& component : node.Components())
        if (component->IsRunning()) Stage::Guard(component.get(), [&] { component->Draw(*this); });
    place.clip = childClip;
    if (clipRects[static_cast<size_t>(place.clip)].size == Vec2{}) return;
    for (int i = 0; i < node.ChildCount(); ++i) Walk(node.Child(i), place);
}

float Painter::PixelsPerUnit() const {
    const Matrix& m = nodeState.toCanvas;
    return std::sqrt(std::abs(m.a * m.d - m.b * m.c)) * pixels;
}

bool Painter::IsWithin(const Box& box, float reach) const {
    const Rect& visible = clipRects[static_cast<size_t>(nodeState.clip)];
    return box.high.x >= visible.origin.x - reach && box.low.x <= visible.origin.x + visible.size.x + reach &&
           box.high.y >= visible.origin.y - reach && box.low.y <= visible.origin.y + visible.size.y + reach;
}

bool Painter::IsVisible(Rect within) const {
    constexpr float Margin = 16;  // outlines and shadows extend beyond the text
    Box box;
    box.Add(nodeState.toCanvas, within);
    return IsWithin(box, Margin);
}

void Painter::ClipChildren(Rect window) {
    Box box;  // a rotated window clips to its bounding box
    box.Add(nodeState.toCanvas, window);
    Rect clip = Overlap(clipRects[static_cast<size_t>(nodeState.clip)], box.Area());
    if (clip.size.x == 0 || clip.size.y == 0) clip.size = {};
    clipRects.push_back(clip);
    childClip = static_cast<int>(clipRects.size()) - 1;
}

// Consecutive pictures that share all settings are merged into one piece.
Painter::DrawCommand& Painter::CommandFor(Page* page, const Texture* texture, int mipLevel, int veil) {
    const auto first = static_cast<uint32_t>(indices.size());
    const DrawCommand command{nodeState.layer, nodeState.order, page, texture, veil,
                              mipLevel,        nodeState.clip,  first};
    if (!commands.empty() && commands.back().CanBatchWith(command) &&
        commands.back().layer == command.layer && commands.back().order == command.order)
        return commands.back();
    return commands.emplace_back(command);
}

// Colours are multiplied by their opacity. Glowing pictures get alpha 0, so that they don't cover what is behind them.
uint32_t Painter::Tint(const Look& look) const {
    Color colour = look.tinted ? look.colour * nodeColour : look.colour.WithAlpha(look.colour.a * nodeColour.a);
    float alpha = std::clamp(colour.a * nodeState.opacity, 0.0f, 1.0f);
    auto byte = [](float fraction) {
        return static_cast<uint32_t>(std::clamp(fraction, 0.0f, 1.0f) * 255 + 0.5f);
    };
    uint32_t cover = look.blend == Blend::Add ? 0 : byte(alpha);
    return byte(colour.r * alpha) | byte(colour.g * alpha) << 8 | byte(colour.b * alpha) << 16 | cover << 24;
}

// The graphics card reads only four texels per screen pixel, so a picture drawn at less than half its size
// has to come from a smaller copy. Letting the graphics card choose the copy would halve the speed of
// software drivers. A picture that is squeezed in only one direction stays sharp in the other.
int Painter::MipLevelFor(const Quad& quad, const Matrix& m) const {
    Vec2 drawn{std::hypot(m.a, m.b) * quad.into.size.x * pixels,
               std::hypot(m.c, m.d) * quad.into.size.y * pixels};
    float ratio = std::min(quad.texels.x / drawn.x, quad.texels.y / drawn.y);
    int mipLevel = 0;
    for (; ratio > 2.4f && mipLevel < 6; ratio /= 2) ++mipLevel;
    return mipLevel;
}

void Painter::AddPolygon(std::span<const Vertex> polygon, const Matrix& matrix) {
    auto first = static_cast<uint32_t>(vertices.size());
    Box box;
    for (Vertex vertex : polygon) {
        vertex.position = matrix * vertex.position;
        box.Add(vertex.position);
        vertices.push_back(vertex);
    }
    if (!IsWithin(box, 0) || polygon.size() < 3) {
        commands.back().isNear |= IsWithin(box, NearDistance);
        return vertices.resize(first);
    }
    for (uint32_t i = 2; i < polygon.size(); ++i)
        indices.insert(indices.end(), {first, first + i - 1, first + i});
    commands.back().count = static_cast<uint32_t>(indices.size()) - commands.back().first;
}
