// The painter's drawing functions: pictures (whole, stretched or partly filled), shapes and overlays.
#include <array>
#include <cmath>
#include <cstdint>
#include <numbers>
#include <span>
#include <utility>
#include <vector>

#include "platform/draw/Painter.h"
#include "platform/draw/Pictures.h"

namespace {
struct HalfPlane {        // everything on one side of a line
    Vec2 point, inwards;  // a point on the line, and the direction towards that side
};
using ConvexPart = std::vector<HalfPlane>;  // the area that lies in all of them

// The visible parts of a partly filled picture. There are two if it is filled clockwise beyond half a turn,
// because that area isn't convex.
std::vector<ConvexPart> VisibleParts(Fill fill, float amount, Rect bounds, Vec2 centre) {
    Vec2 low = bounds.origin, high = bounds.origin + bounds.size;
    switch (fill) {
        case Fill::None: return {{}};  // one part without any limits
        case Fill::Right: return {{{{Lerp(low.x, high.x, amount), 0}, {-1, 0}}}};
        case Fill::Left: return {{{{Lerp(high.x, low.x, amount), 0}, {1, 0}}}};
        case Fill::Up: return {{{{0, Lerp(low.y, high.y, amount)}, {0, -1}}}};
        case Fill::Down: return {{{{0, Lerp(high.y, low.y, amount)}, {0, 1}}}};
        case Fill::Clockwise: break;
    }
    float angle = amount * 2 * std::numbers::pi_v<float>;  // clockwise from the top
    HalfPlane end{centre, {-std::cos(angle), std::sin(angle)}};
    HalfPlane rightHalf{centre, {1, 0}}, leftHalf{centre, {-1, 0}};
    if (amount <= 0.5f) return {{rightHalf, end}};
    return {{rightHalf}, {leftHalf, end}};
}
}  // namespace

void Painter::AddQuads(Page* page, const Texture* texture, std::span<const Quad> quads, Rect bounds,
                       Vec2 centre, const Look& look, const Matrix& transform) {
    uint32_t colour = PackColour(look);
    // The colour is premultiplied, so 0 is invisible.
    if (colour == 0 || (look.fill != Fill::None && look.fillAmount <= 0)) return;
    Matrix toCanvas = nodeState.toCanvas * transform;
    BeginCommand(page, texture, page ? MipLevelFor(quads.front(), toCanvas) : 0);
    auto cornersOf = [colour](const Quad& quad) {
        Vec2 low = quad.area.origin, high = low + quad.area.size;
        Vec2 texel = quad.source, endTexel = texel + quad.sourceSize;
        return std::array<Vertex, 4>{{{{low.x, high.y}, texel, colour},
                                      {high, {endTexel.x, texel.y}, colour},
                                      {{high.x, low.y}, endTexel, colour},
                                      {low, {texel.x, endTexel.y}, colour}}};
    };
    if (look.fill == Fill::None || look.fillAmount >= 1) {
        for (const Quad& quad : quads) AddPolygon(cornersOf(quad), toCanvas);
        return;
    }
    for (const ConvexPart& part : VisibleParts(look.fill, look.fillAmount, bounds, centre))
        for (const Quad& quad : quads) {
            auto corners = cornersOf(quad);
            std::vector<Vertex> polygon(corners.begin(), corners.end());
            for (const HalfPlane& halfPlane : part) {  // Sutherland-Hodgman clipping
                auto distanceInside = [&](const Vertex& vertex) {
                    Vec2 offset = (vertex.position - halfPlane.point) * halfPlane.inwards;
                    return offset.x + offset.y;  // the dot product
                };
                std::vector<Vertex> kept;
                for (size_t i = 0; i < polygon.size(); ++i) {
                    const Vertex &current = polygon[i], &next = polygon[(i + 1) % polygon.size()];
                    float distance = distanceInside(current), nextDistance = distanceInside(next);
                    bool isInside = distance >= 0, isNextInside = nextDistance >= 0;
                    if (isInside) kept.push_back(current);
                    if (isInside == isNextInside) continue;
                    float crossing = distance / (distance - nextDistance);  // as a fraction of the edge
                    kept.push_back({Lerp(current.position, next.position, crossing),
                                    Lerp(current.texel, next.texel, crossing), colour});
                }
                polygon = std::move(kept);
            }
            AddPolygon(polygon, toCanvas);
        }
}

void Painter::Draw(Picture picture, const Look& look, const Matrix& transform) {
    if (!picture) return;
    const Picture::Data& data = *picture.data;
    Quad quad{data.drawnArea, data.pageCorner, data.drawnArea.size * data.scale};  // `scale`: page pixels per unit
    constexpr Vec2 Anchor{};  // Fill::Clockwise turns around it
    AddQuads(data.page, nullptr, {&quad, 1}, data.bounds, Anchor, look, transform);
}

// In a nine-slice, the corners keep their size, the edges stretch in one direction and the centre in both.
// Shadows keep their width.
void Painter::DrawStretched(Picture picture, Rect area, const Look& look) {
    if (!picture || area.size.x <= 0 || area.size.y <= 0) return;
    const Picture::Data& data = *picture.data;
    Rect drawn = data.drawnArea, bounds = data.bounds;  // `drawn` includes the shadow; `bounds` and `area` don't
    if (!data.isNineSlice) {
        Vec2 scale{area.size.x / bounds.size.x, area.size.y / bounds.size.y};
        Quad quad{{area.origin + (drawn.origin - bounds.origin) * scale, drawn.size * scale},
                  data.pageCorner,
                  drawn.size * data.scale};
        return AddQuads(data.page, nullptr, {&quad, 1}, area, area.Centre(), look);
    }
    struct Cuts {  // where the slices begin and end along one axis
        std::array<float, 4> inPicture, inArea;
    };
    auto cutsFor = [](float start, float length, float drawnStart, float drawnLength, float boundsStart,
                      float boundsLength, float firstSlice, float lastSlice) {
        float minLength = firstSlice + lastSlice;
        float scale = minLength > length ? length / minLength : 1;  // for areas smaller than the corners
        float shadowBefore = boundsStart - drawnStart, shadowAfter = drawnLength - shadowBefore - boundsLength;
        return Cuts{{0, shadowBefore + firstSlice, drawnLength - shadowAfter - lastSlice, drawnLength},
                    {start - shadowBefore * scale, start + firstSlice * scale,
                     start + length - lastSlice * scale, start + length + shadowAfter * scale}};
    };
    auto [left, top, right, bottom] = data.sliceWidths;
    Cuts x = cutsFor(area.origin.x, area.size.x, drawn.origin.x, drawn.size.x, bounds.origin.x, bounds.size.x,
                     left, right);
    Cuts y = cutsFor(area.origin.y, area.size.y, drawn.origin.y, drawn.size.y, bounds.origin.y, bounds.size.y,
                     bottom, top);
    std::array<Quad, 9> quads;
    size_t count = 0;
    for (size_t j = 0; j < 3; ++j)
        for (size_t i = 0; i < 3; ++i) {
            Vec2 low{x.inArea[i], y.inArea[j]}, size{x.inArea[i + 1] - low.x, y.inArea[j + 1] - low.y};
            if (size.x <= 0 || size.y <= 0) continue;
            Vec2 upperLeft{x.inPicture[i], drawn.size.y - y.inPicture[j + 1]};  // on the page, y points down
            Vec2 pictureSize{x.inPicture[i + 1] - x.inPicture[i], y.inPicture[j + 1] - y.inPicture[j]};
            quads[count++] = {{low, size}, data.pageCorner + upperLeft * data.scale, pictureSize * data.scale};
        }
    AddQuads(data.page, nullptr, {quads.data(), count}, area, area.Centre(), look);
}

void Painter::DrawTexture(const Texture& texture, Rect area, const Look& look) {
    if (!texture) return;
    Quad quad{area, {}, texture.Size()};
    AddQuads(nullptr, &texture, {&quad, 1}, area, area.Centre(), look);
}

void Painter::DrawTriangles(const std::vector<Vec2>& corners, Color colour) {
    BeginCommand(nullptr, nullptr);  // plain colour
    uint32_t packed = PackColour({.colour = colour});
    for (size_t i = 0; i + 2 < corners.size(); i += 3) {
        std::array<Vertex, 3> triangle{
            {{corners[i], {}, packed}, {corners[i + 1], {}, packed}, {corners[i + 2], {}, packed}}};
        AddPolygon(triangle, nodeState.toCanvas);
    }
}

void Painter::DrawOverlay(Color colour, const std::vector<Hole>& holes) {
    colour = colour * nodeColour;
    colour.a *= nodeState.opacity;
    if (colour.a <= 0) return;
    constexpr int FullSize = 0;  // mip level; overlays have no texture
    const auto newOverlay = static_cast<int>(overlays.size());
    overlays.push_back({colour, holes});
    BeginCommand(nullptr, nullptr, FullSize, newOverlay);
}
