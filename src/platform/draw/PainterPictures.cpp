// The painter's drawing functions: pictures (whole, stretched or partly filled), shapes and veils.
#include <numbers>

#include "platform/draw/Painter.h"
#include "platform/draw/Pictures.h"

namespace {
// The visible area of a filled picture is a union of convex parts. Each is bounded by up to two lines.
struct Line {
    Vec2 through, inwards;
};
using ConvexPart = std::vector<Line>;

std::vector<ConvexPart> PartsOf(Fill fill, float amount, Rect whole, Vec2 middle) {
    Vec2 low = whole.origin, high = whole.origin + whole.size;
    switch (fill) {
        case Fill::None: return {{}};
        case Fill::Right: return {{{{Mix(low.x, high.x, amount), 0}, {-1, 0}}}};
        case Fill::Left: return {{{{Mix(high.x, low.x, amount), 0}, {1, 0}}}};
        case Fill::Up: return {{{{0, Mix(low.y, high.y, amount)}, {0, -1}}}};
        case Fill::Down: return {{{{0, Mix(high.y, low.y, amount)}, {0, 1}}}};
        case Fill::Clockwise: break;
    }
    float angle = amount * 2 * std::numbers::pi_v<float>;  // clockwise from the top
    Line end{middle, {-std::cos(angle), std::sin(angle)}};
    Line rightHalf{middle, {1, 0}}, leftHalf{middle, {-1, 0}};
    if (amount <= 0.5f) return {{rightHalf, end}};
    return {{rightHalf}, {leftHalf, end}};
}
}  // namespace

void Painter::Add(Page* page, const Texture* texture, std::span<const Quad> quads, Rect whole, Vec2 middle,
                  const Look& look, const Matrix& more) {
    uint32_t tint = Tint(look);
    if (tint == 0 || (look.fill != Fill::None && look.amount <= 0)) return;
    Matrix matrix = nodeState.toCanvas * more;
    CommandFor(page, texture, page ? MipLevelFor(quads.front(), matrix) : 0);
    auto cornersOf = [tint](const Quad& quad) {
        Vec2 low = quad.into.origin, high = low + quad.into.size, texel = quad.texel, end = texel + quad.texels;
        return std::array<Vertex, 4>{{{{low.x, high.y}, texel, tint},
                                      {high, {end.x, texel.y}, tint},
                                      {{high.x, low.y}, end, tint},
                                      {low, {texel.x, end.y}, tint}}};
    };
    if (look.fill == Fill::None || look.amount >= 1) {
        for (const Quad& quad : quads) AddPolygon(cornersOf(quad), matrix);
        return;
    }
    for (const ConvexPart& part : PartsOf(look.fill, look.amount, whole, middle))
        for (const Quad& quad : quads) {
            auto corners = cornersOf(quad);
            std::vector<Vertex> polygon(corners.begin(), corners.end());
            for (const Line& line : part) {
                auto distanceInside = [&](const Vertex& vertex) {
                    Vec2 offset = (vertex.position - line.through) * line.inwards;
                    return offset.x + offset.y;
                };
                std::vector<Vertex> kept;
                for (size_t i = 0; i < polygon.size(); ++i) {
                    const Vertex &current = polygon[i], &next = polygon[(i + 1) % polygon.size()];
                    float a = distanceInside(current), b = distanceInside(next);
                    if (a >= 0) kept.push_back(current);
                    if ((a >= 0) != (b >= 0))
                        kept.push_back({Mix(current.position, next.position, a / (a - b)),
                                        Mix(current.texel, next.texel, a / (a - b)), tint});
                }
                polygon = std::move(kept);
            }
            AddPolygon(polygon, matrix);
        }
}

void Painter::Draw(Picture picture, const Look& look, const Matrix& more) {
    if (!picture) return;
    const Picture::Data& data = *picture.data;
    Quad quad{data.drawn, data.texel, data.drawn.size * data.scale};
    Add(data.page, nullptr, {&quad, 1}, data.bounds, {}, look, more);
}

// Corners keep their size, edges stretch in one direction, the middle in both. Shadows keep their width.
void Painter::Stretch(Picture picture, Rect into, const Look& look) {
    if (!picture || into.size.x <= 0 || into.size.y <= 0) return;
    const Picture::Data& data = *picture.data;
    Rect drawn = data.drawn, bounds = data.bounds;
    if (!data.sliced) {
        Vec2 scale{into.size.x / bounds.size.x, into.size.y / bounds.size.y};
        Quad quad{{into.origin + (drawn.origin - bounds.origin) * scale, drawn.size * scale},
                  data.texel,
                  drawn.size * data.scale};
        return Add(data.page, nullptr, {&quad, 1}, into, into.Centre(), look);
    }
    struct Borders {
        std::array<float, 4> from, to;  // in the picture, from the lower left of the drawn area; on the node
    };
    auto bordersOf = [](float start, float length, float drawnFrom, float drawnLength, float boundsFrom,
                        float boundsLength, float low, float high) {
        float shrink = low + high > length ? length / (low + high) : 1;  // for areas smaller than the corners
        float before = boundsFrom - drawnFrom, after = drawnLength - before - boundsLength;
        return Borders{{0, before + low, drawnLength - after - high, drawnLength},
                       {start - before * shrink, start + low * shrink, start + length - high * shrink,
                        start + length + after * shrink}};
    };
    auto [left, top, right, bottom] = data.slice;
    Borders x = bordersOf(into.origin.x, into.size.x, drawn.origin.x, drawn.size.x, bounds.origin.x,
                          bounds.size.x, left, right);
    Borders y = bordersOf(into.origin.y, into.size.y, drawn.origin.y, drawn.size.y, bounds.origin.y,
                          bounds.size.y, bottom, top);
    std::array<Quad, 9> quads;
    size_t count = 0;
    for (size_t j = 0; j < 3; ++j)
        for (size_t i = 0; i < 3; ++i) {
            Vec2 low{x.to[i], y.to[j]}, size{x.to[i + 1] - low.x, y.to[j + 1] - low.y};
            if (size.x <= 0 || size.y <= 0) continue;
            Vec2 texel{x.from[i], drawn.size.y - y.from[j + 1]},
                texels{x.from[i + 1] - x.from[i], y.from[j + 1] - y.from[j]};
            quads[count++] = {{low, size}, data.texel + texel * data.scale, texels * data.scale};
        }
    Add(data.page, nullptr, {quads.data(), count}, into, into.Centre(), look);
}

void Painter::DrawTexture(const Texture& texture, Rect into, const Look& look) {
    if (!texture) return;
    Quad quad{into, {}, texture.Size()};
    Add(nullptr, &texture, {&quad, 1}, into, into.Centre(), look);
}

void Painter::DrawTriangles(const std::vector<Vec2>& triangles, Color colour) {
    CommandFor(nullptr, nullptr);
    uint32_t tint = Tint({.colour = colour});
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        std::array<Vertex, 3> triangle{
            {{triangles[i], {}, tint}, {triangles[i + 1], {}, tint}, {triangles[i + 2], {}, tint}}};
        AddPolygon(triangle, nodeState.toCanvas);
    }
}

void Painter::Veil(Color colour, const std::vector<Hole>& holes) {
    colour = colour * nodeColour;
    colour.a *= nodeState.opacity;
    if (colour.a <= 0) return;
    CommandFor(nullptr, nullptr, 0, static_cast<int>(veils.size()));
    veils.push_back({colour, holes});
}
