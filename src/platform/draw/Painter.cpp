#include "platform/draw/Painter.h"

#include <algorithm>
#include <cmath>

#include "platform/base/BoundingBox.h"
#include "platform/draw/Layers.h"
#include "platform/draw/Pictures.h"
#include "platform/scene/Stage.h"

namespace {
// A player who touches the screen may be scrolling. Atlas pages are then preloaded for pictures up to this far
// outside the visible area. In canvas units; a quick swipe covers this distance in a quarter of a second.
constexpr float NearDistance = 400;
constexpr float MaxMinification = 2.4f;  // texels per screen pixel; beyond that, a mipmap is used
constexpr int MaxMipLevel = 6;

Rect Overlap(Rect a, Rect b) {
    Vec2 min{std::max(a.origin.x, b.origin.x), std::max(a.origin.y, b.origin.y)};
    Vec2 max{std::min(a.origin.x + a.size.x, b.origin.x + b.size.x),
             std::min(a.origin.y + a.size.y, b.origin.y + b.size.y)};
    return {min, {std::max(0.0f, max.x - min.x), std::max(0.0f, max.y - min.y)}};
}
}

void Painter::Begin(Vec2 canvas, float pixelsPerUnit) {
    vertices.clear();
    indices.clear();
    commands.clear();
    overlays.clear();
    clipRects.assign(1, {canvas * -0.5f, canvas});
    pixelsPerCanvasUnit = pixelsPerUnit;
}

void Painter::DrawTree(const Node& root) { DrawNode(root, DrawState{}); }

void Painter::MarkPagesShownIn(const std::string& scene) const {
    for (const DrawCommand& command : commands)
        // On maps, the Street layer holds the whole landscape, which is too much to preload.
        if (command.page && command.indexCount > 0 && command.layer != Layer::Street)
            command.page->MarkShownIn(scene);
}

bool Painter::HasSameFrameAs(const Painter& other) const {
    auto isSame = [](Rect a, Rect b) { return a.origin == b.origin && a.size == b.size; };
    return vertices == other.vertices && commands == other.commands && indices == other.indices &&
           overlays == other.overlays && std::ranges::equal(clipRects, other.clipRects, isSame);
}

void Painter::DrawNode(const Node& node, const DrawState& parentState) {
    if (!node.IsActive() || node.opacity <= 0) return;
    DrawState state = parentState;
    state.toCanvas = parentState.toCanvas * node.ToParent();
    state.opacity *= node.opacity;
    if (node.layer != Node::Inherit) state.layer = node.layer;
    if (node.order != Node::Inherit) state.order = node.order;

    nodeState = state;
    nodeColour = node.colour;
    childClip = state.clip;  // a component changes it by calling ClipChildren
    // A component that throws doesn't keep the others from drawing.
    for (auto& component : node.Components())
        if (component->IsActiveAndEnabled())
            Stage::CallAndLogErrors(component.get(), [&] { component->Draw(*this); });
    state.clip = childClip;
    if (clipRects[static_cast<size_t>(state.clip)].size == Vec2{}) return;
    for (int i = 0; i < node.ChildCount(); ++i) DrawNode(node.Child(i), state);
}

float Painter::PixelsPerUnit() const {
    const Matrix& m = nodeState.toCanvas;
    return std::sqrt(std::abs(m.a * m.d - m.b * m.c)) * pixelsPerCanvasUnit;
}

bool Painter::IsWithin(const BoundingBox& box, float margin) const {
    const Rect& visible = clipRects[static_cast<size_t>(nodeState.clip)];
    return box.max.x >= visible.origin.x - margin && box.min.x <= visible.origin.x + visible.size.x + margin &&
           box.max.y >= visible.origin.y - margin && box.min.y <= visible.origin.y + visible.size.y + margin;
}

bool Painter::IsVisible(Rect area) const {
    constexpr float Margin = 16;  // the outlines and shadows of texts extend beyond `area`
    BoundingBox box;
    box.Add(nodeState.toCanvas, area);
    return IsWithin(box, Margin);
}

void Painter::ClipChildren(Rect area) {
    BoundingBox box;  // clip rectangles are never rotated, so a rotated area is clipped to its bounding box
    box.Add(nodeState.toCanvas, area);
    Rect clip = Overlap(clipRects[static_cast<size_t>(nodeState.clip)], box.ToRect());
    if (clip.size.x == 0 || clip.size.y == 0) clip.size = {};  // DrawNode then skips the children
    clipRects.push_back(clip);
    childClip = static_cast<int>(clipRects.size()) - 1;
}

// Consecutive pictures that share all settings are merged into one command.
Painter::DrawCommand& Painter::BeginCommand(Page* page, const Texture* texture, int mipLevel, int overlay) {
    const auto firstIndex = static_cast<uint32_t>(indices.size());
    const DrawCommand command{nodeState.layer, nodeState.order, page,           texture,
                              overlay,         mipLevel,        nodeState.clip, firstIndex};
    // CanBatchWith ignores layer and order, because Renderer sorts by them; here they must match, too.
    if (!commands.empty() && commands.back().CanBatchWith(command) &&
        commands.back().layer == command.layer && commands.back().order == command.order)
        return commands.back();
    return commands.emplace_back(command);
}

// The colour is premultiplied with alpha. With Blend::Add, the alpha is then set to 0, so that the picture
// adds its light without covering what is behind it.
uint32_t Painter::PackColour(const Look& look) const {
    Color colour =
        look.usesNodeColour ? look.colour * nodeColour : look.colour.WithAlpha(look.colour.a * nodeColour.a);
    float alpha = std::clamp(colour.a * nodeState.opacity, 0.0f, 1.0f);
    auto byte = [](float fraction) {
        return static_cast<uint32_t>(std::clamp(fraction, 0.0f, 1.0f) * 255 + 0.5f);
    };
    uint32_t alphaByte = look.blend == Blend::Add ? 0 : byte(alpha);
    return byte(colour.r * alpha) | byte(colour.g * alpha) << 8 | byte(colour.b * alpha) << 16 | alphaByte << 24;
}

// The graphics card reads only four texels per screen pixel, so a picture drawn at much less than half its size
// has to come from a mipmap. Letting the graphics card choose the level would halve the speed of software
// drivers. A picture that is squeezed in only one direction stays sharp in the other.
int Painter::MipLevelFor(const Quad& quad, const Matrix& m) const {
    Vec2 drawnPixels{std::hypot(m.a, m.b) * quad.area.size.x * pixelsPerCanvasUnit,
                     std::hypot(m.c, m.d) * quad.area.size.y * pixelsPerCanvasUnit};
    float minification = std::min(quad.sourceSize.x / drawnPixels.x, quad.sourceSize.y / drawnPixels.y);
    int mipLevel = 0;
    for (; minification > MaxMinification && mipLevel < MaxMipLevel; minification /= 2) ++mipLevel;
    return mipLevel;
}

void Painter::AddPolygon(std::span<const Vertex> polygon, const Matrix& transform) {
    auto first = static_cast<uint32_t>(vertices.size());
    BoundingBox box;
    for (Vertex vertex : polygon) {
        vertex.position = transform * vertex.position;
        box.Add(vertex.position);
        vertices.push_back(vertex);
    }
    if (!IsWithin(box, 0) || polygon.size() < 3) {  // not drawn; if it is near, its atlas page may be preloaded
        commands.back().isNearScreen |= IsWithin(box, NearDistance);
        return vertices.resize(first);
    }
    for (uint32_t i = 2; i < polygon.size(); ++i)
        indices.insert(indices.end(), {first, first + i - 1, first + i});
    commands.back().indexCount = static_cast<uint32_t>(indices.size()) - commands.back().firstIndex;
}
