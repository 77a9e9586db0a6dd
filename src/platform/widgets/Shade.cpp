#include "platform/widgets/Shade.h"

REGISTER_COMPONENT(Shade);

Hole HoleAround(const Node& node, float margin) {
    Rect bounds = node.Bounds();
    Matrix toCanvas = node.ToCanvas();
    Vec2 half = bounds.size * 0.5f;
    half = {std::abs(toCanvas.a) * half.x + std::abs(toCanvas.c) * half.y,
            std::abs(toCanvas.b) * half.x + std::abs(toCanvas.d) * half.y};
    return {toCanvas * bounds.Centre(), half + Vec2{margin, margin}, false};
}

void Shade::Light(const Node& target, float margin) { holes.push_back(HoleAround(target, margin)); }

bool Shade::IsInHole(Vec2 position) const {
    return std::ranges::any_of(holes, [&](const Hole& hole) {
        Vec2 away{std::abs(position.x - hole.centre.x), std::abs(position.y - hole.centre.y)};
        away = {std::max(0.0f, away.x - rim), std::max(0.0f, away.y - rim)};
        if (away.x > hole.half.x || away.y > hole.half.y) return false;
        if (!hole.round) return true;
        float radius = std::min(hole.half.x, hole.half.y);
        Vec2 beyond{std::max(0.0f, away.x - hole.half.x + radius), std::max(0.0f, away.y - hole.half.y + radius)};
        return beyond.Length() <= radius;
    });
}

void Shade::Draw(Painter& painter) {
    std::vector<Hole> drawn = holes;
    for (Hole& hole : drawn) hole.half = hole.half + Vec2{wider, wider};
    painter.Veil(colour, drawn);
}

void Shade::Fields(FieldList& f) {
    f("colour", colour);
    f("OnClick", OnClick);
    TouchTarget::Fields(f);
}
