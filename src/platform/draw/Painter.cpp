#include "platform/draw/Painter.h"

#include <numbers>

#include "platform/draw/Pictures.h"
#include "platform/scene/Stage.h"

namespace {
constexpr float Near = 400;  // canvas units: a quick slide takes a quarter of a second for them

Rect Overlap(Rect a, Rect b) {
    Vec2 low{std::max(a.at.x, b.at.x), std::max(a.at.y, b.at.y)};
    Vec2 high{std::min(a.at.x + a.size.x, b.at.x + b.size.x), std::min(a.at.y + a.size.y, b.at.y + b.size.y)};
    return {low, {std::max(0.0f, high.x - low.x), std::max(0.0f, high.y - low.y)}};
}

// What a filled picture shows is the sum of a few convex parts: each lies on the inner side of up to two lines.
struct Line {
    Vec2 through, inwards;
};
using Part = std::vector<Line>;

std::vector<Part> PartsOf(Fill fill, float amount, Rect whole, Vec2 middle) {
    Vec2 low = whole.at, high = whole.at + whole.size;
    switch (fill) {
        case Fill::None: return {{}};
        case Fill::Right: return {{{{Mix(low.x, high.x, amount), 0}, {-1, 0}}}};
        case Fill::Left: return {{{{Mix(high.x, low.x, amount), 0}, {1, 0}}}};
        case Fill::Up: return {{{{0, Mix(low.y, high.y, amount)}, {0, -1}}}};
        case Fill::Down: return {{{{0, Mix(high.y, low.y, amount)}, {0, 1}}}};
        case Fill::Clockwise: break;
    }
    float angle = amount * 2 * std::numbers::pi_v<float>;  // from the top
    Line end{middle, {-std::cos(angle), std::sin(angle)}};
    Line rightHalf{middle, {1, 0}}, leftHalf{middle, {-1, 0}};
    if (amount <= 0.5f) return {{rightHalf, end}};
    return {{rightHalf}, {leftHalf, end}};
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
        if (piece.page && piece.count > 0) piece.page->ShownIn(scene);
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

    here = place;
    nodeColour = node.colour;
    cutBelow = place.cut;
    for (auto& component : node.Components())
        if (component->IsRunning()) Stage::Guard(component.get(), [&] { component->Draw(*this); });
    place.cut = cutBelow;
    if (cuts[static_cast<size_t>(place.cut)].size == Vec2{}) return;
    for (int i = 0; i < node.ChildCount(); ++i) Walk(node.Child(i), place);
}

float Painter::PixelsPerUnit() const {
    const Matrix& m = here.toCanvas;
    return std::sqrt(std::abs(m.a * m.d - m.b * m.c)) * pixels;
}

void Painter::CutChildren(Rect window) {
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};  // a turned window cuts along the box around it
    for (Vec2 corner : {Vec2{0, 0}, Vec2{1, 0}, Vec2{0, 1}, Vec2{1, 1}}) {
        Vec2 place = here.toCanvas * (window.at + corner * window.size);
        low = {std::min(low.x, place.x), std::min(low.y, place.y)};
        high = {std::max(high.x, place.x), std::max(high.y, place.y)};
    }
    Rect cut = Overlap(cuts[static_cast<size_t>(here.cut)], {low, high - low});
    if (cut.size.x == 0 || cut.size.y == 0) cut.size = {};
    cuts.push_back(cut);
    cutBelow = static_cast<int>(cuts.size()) - 1;
}

// Pictures in a row that share everything become one piece.
Painter::Piece& Painter::PieceFor(Page* page, const Texture* texture, int copy, int veil) {
    Piece piece{here.layer, here.order, page,     texture,
                veil,       copy,       here.cut, static_cast<uint32_t>(indices.size()),
                0,          false};
    if (!pieces.empty() && veil < 0) {
        Piece& last = pieces.back();
        if (last.layer == piece.layer && last.order == piece.order && last.page == page &&
            last.texture == texture && last.copy == copy && last.veil < 0 && last.cut == piece.cut)
            return last;
    }
    return pieces.emplace_back(piece);
}

// Colours are multiplied by their opacity; what glows covers nothing of what lies behind.
uint32_t Painter::Tint(const Look& look) const {
    Color colour = look.tinted ? look.colour * nodeColour : look.colour.WithAlpha(look.colour.a * nodeColour.a);
    float alpha = std::clamp(colour.a * here.opacity, 0.0f, 1.0f);
    auto byte = [](float part) { return static_cast<uint32_t>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
    uint32_t cover = look.blend == Blend::Add ? 0 : byte(alpha);
    return byte(colour.r * alpha) | byte(colour.g * alpha) << 8 | byte(colour.b * alpha) << 16 | cover << 24;
}

// Four points of a texture are read for one of the screen. A picture drawn at less than half its size is therefore
// taken from a smaller copy; leaving the choice to the graphics card costs software drivers half their speed. One that
// is squeezed in one direction only stays sharp in the other.
int Painter::CopyFor(const Patch& patch, const Matrix& m) const {
    Vec2 drawn{std::hypot(m.a, m.b) * patch.into.size.x * pixels,
               std::hypot(m.c, m.d) * patch.into.size.y * pixels};
    float smaller = std::min(patch.texels.x / drawn.x, patch.texels.y / drawn.y);
    int copy = 0;
    for (; smaller > 2.4f && copy < 6; smaller /= 2) ++copy;
    return copy;
}

void Painter::AddPolygon(std::span<const Corner> polygon, const Matrix& matrix) {
    auto first = static_cast<uint32_t>(corners.size());
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (Corner corner : polygon) {
        corner.at = matrix * corner.at;
        low = {std::min(low.x, corner.at.x), std::min(low.y, corner.at.y)};
        high = {std::max(high.x, corner.at.x), std::max(high.y, corner.at.y)};
        corners.push_back(corner);
    }
    auto isWithin = [&, seen = cuts[static_cast<size_t>(here.cut)]](float reach) {
        return high.x >= seen.at.x - reach && low.x <= seen.at.x + seen.size.x + reach &&
               high.y >= seen.at.y - reach && low.y <= seen.at.y + seen.size.y + reach;
    };
    if (!isWithin(0) || polygon.size() < 3) {
        pieces.back().isNear |= isWithin(Near);
        return corners.resize(first);
    }
    for (uint32_t i = 2; i < polygon.size(); ++i)
        indices.insert(indices.end(), {first, first + i - 1, first + i});
    pieces.back().count = static_cast<uint32_t>(indices.size()) - pieces.back().first;
}

void Painter::Add(Page* page, const Texture* texture, std::span<const Patch> patches, Rect whole, Vec2 middle,
                  const Look& look, const Matrix& more) {
    uint32_t tint = Tint(look);
    if (tint == 0 || (look.fill != Fill::None && look.amount <= 0)) return;
    Matrix matrix = here.toCanvas * more;
    PieceFor(page, texture, page ? CopyFor(patches.front(), matrix) : 0);
    auto cornersOf = [&](const Patch& patch) {
        Vec2 low = patch.into.at, high = low + patch.into.size, texel = patch.texel, end = texel + patch.texels;
        return std::array<Corner, 4>{{{{low.x, high.y}, texel, tint},
                                      {high, {end.x, texel.y}, tint},
                                      {{high.x, low.y}, end, tint},
                                      {low, {texel.x, end.y}, tint}}};
    };
    if (look.fill == Fill::None || look.amount >= 1) {
        for (const Patch& patch : patches) AddPolygon(cornersOf(patch), matrix);
        return;
    }
    for (const Part& part : PartsOf(look.fill, look.amount, whole, middle))
        for (const Patch& patch : patches) {
            auto four = cornersOf(patch);
            std::vector<Corner> polygon(four.begin(), four.end());
            for (const Line& line : part) {
                auto inside = [&](const Corner& corner) {
                    Vec2 way = (corner.at - line.through) * line.inwards;
                    return way.x + way.y;
                };
                std::vector<Corner> kept;
                for (size_t i = 0; i < polygon.size(); ++i) {
                    const Corner &one = polygon[i], &next = polygon[(i + 1) % polygon.size()];
                    float a = inside(one), b = inside(next);
                    if (a >= 0) kept.push_back(one);
                    if ((a >= 0) != (b >= 0))
                        kept.push_back({Mix(one.at, next.at, a / (a - b)),
                                        Mix(one.texel, next.texel, a / (a - b)), tint});
                }
                polygon = std::move(kept);
            }
            AddPolygon(polygon, matrix);
        }
}

void Painter::Draw(Picture picture, const Look& look, const Matrix& more) {
    if (!picture) return;
    const Picture::Data& data = *picture.data;
    Patch patch{data.drawn, data.texel, data.drawn.size * data.scale};
    Add(data.page, nullptr, {&patch, 1}, data.bounds, {}, look, more);
}

// Corners keep their size, edges stretch along, the middle both ways; shadows reach out as far as they did.
void Painter::Stretch(Picture picture, Rect into, const Look& look) {
    if (!picture || into.size.x <= 0 || into.size.y <= 0) return;
    const Picture::Data& data = *picture.data;
    Rect drawn = data.drawn, bounds = data.bounds;
    if (!data.sliced) {
        Vec2 scale{into.size.x / bounds.size.x, into.size.y / bounds.size.y};
        Patch patch{
            {into.at + (drawn.at - bounds.at) * scale, drawn.size * scale}, data.texel, drawn.size * data.scale};
        return Add(data.page, nullptr, {&patch, 1}, into, into.Centre(), look);
    }
    struct Cuts {
        std::array<float, 4> from, to;  // in the picture, from the lower left of what is drawn; on the node
    };
    auto cut = [](float start, float length, float drawnFrom, float drawnLength, float boundsFrom,
                  float boundsLength, float low, float high) {
        float shrink = low + high > length ? length / (low + high) : 1;  // smaller than its corners
        float before = boundsFrom - drawnFrom, after = drawnLength - before - boundsLength;
        return Cuts{{0, before + low, drawnLength - after - high, drawnLength},
                    {start - before * shrink, start + low * shrink, start + length - high * shrink,
                     start + length + after * shrink}};
    };
    auto [left, top, right, bottom] = data.slice;
    Cuts x = cut(into.at.x, into.size.x, drawn.at.x, drawn.size.x, bounds.at.x, bounds.size.x, left, right);
    Cuts y = cut(into.at.y, into.size.y, drawn.at.y, drawn.size.y, bounds.at.y, bounds.size.y, bottom, top);
    std::array<Patch, 9> patches;
    size_t count = 0;
    for (size_t j = 0; j < 3; ++j)
        for (size_t i = 0; i < 3; ++i) {
            Vec2 low{x.to[i], y.to[j]}, size{x.to[i + 1] - low.x, y.to[j + 1] - low.y};
            if (size.x <= 0 || size.y <= 0) continue;
            Vec2 texel{x.from[i], drawn.size.y - y.from[j + 1]},
                texels{x.from[i + 1] - x.from[i], y.from[j + 1] - y.from[j]};
            patches[count++] = {{low, size}, data.texel + texel * data.scale, texels * data.scale};
        }
    Add(data.page, nullptr, {patches.data(), count}, into, into.Centre(), look);
}

void Painter::Paste(const Texture& texture, Rect into, const Look& look) {
    if (!texture) return;
    Patch patch{into, {}, texture.Size()};
    Add(nullptr, &texture, {&patch, 1}, into, into.Centre(), look);
}

void Painter::Shape(const std::vector<Vec2>& triangles, Color colour) {
    PieceFor(nullptr, nullptr);
    uint32_t tint = Tint({.colour = colour});
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        std::array<Corner, 3> three{
            {{triangles[i], {}, tint}, {triangles[i + 1], {}, tint}, {triangles[i + 2], {}, tint}}};
        AddPolygon(three, here.toCanvas);
    }
}

void Painter::Veil(Color colour, const std::vector<Hole>& holes) {
    colour = colour * nodeColour;
    colour.a *= here.opacity;
    if (colour.a <= 0) return;
    PieceFor(nullptr, nullptr, 0, static_cast<int>(veils.size()));
    veils.push_back({colour, holes});
}
