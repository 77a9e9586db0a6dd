/*
 * Draws a dimming layer with holes and decides which taps pass through them. Both jobs read the
 * same `holes`, but only the drawing applies `drawMargin` and `edgeMargin`, and only IsInHole
 * applies `touchMargin`.
 */
#include "platform/widgets/Shade.h"

#include <algorithm>
#include <cmath>

#include "platform/device/Device.h"

REGISTER_COMPONENT(Shade);

Hole HoleAround(const Node& node, float margin) {
    Rect bounds = node.Bounds();
    Matrix toCanvas = node.ToCanvas();
    // Example: a 100 x 40 node turned by 90 degrees has the half size 50, 20 here and 20, 50 on
    // the canvas.
    Vec2 localHalfSize = bounds.size * 0.5f;
    // Half the size of the bounding box on the canvas, where the node may be scaled or rotated.
    Vec2 halfSize{std::abs(toCanvas.a) * localHalfSize.x + std::abs(toCanvas.c) * localHalfSize.y,
                  std::abs(toCanvas.b) * localHalfSize.x + std::abs(toCanvas.d) * localHalfSize.y};
    // Added after the transformation, so the margin is in canvas units whatever the node's scale.
    return {.centre = toCanvas * bounds.Centre(), .halfSize = halfSize + Vec2{margin, margin}, .isRound = false};
}

void Shade::AddHole(const Node& target, float margin) { holes.push_back(HoleAround(target, margin)); }

bool Shade::IsInHole(Vec2 position) const {
    return std::ranges::any_of(holes, [&](const Hole& hole) {
        Vec2 distance{std::abs(position.x - hole.centre.x), std::abs(position.y - hole.centre.y)};
        distance = {std::max(0.0f, distance.x - touchMargin), std::max(0.0f, distance.y - touchMargin)};
        if (distance.x > hole.halfSize.x || distance.y > hole.halfSize.y) return false;
        if (!hole.isRound) return true;
        // With a half size of 60, 20, a tap at a distance of 55, 15 is in the box but not in the
        // pill: 15, 15 from the centre line is 21.2, above the radius of 20.
        float radius = std::min(hole.halfSize.x, hole.halfSize.y);
        // From the centre of a circle, or from the centre line of a pill shape.
        Vec2 fromCentre{std::max(0.0f, distance.x - hole.halfSize.x + radius),
                        std::max(0.0f, distance.y - hole.halfSize.y + radius)};
        return fromCentre.Length() <= radius;
    });
}

Hole Shade::DrawnHole(const Hole& hole) const {
    if (edgeMargin == 0) return hole;
    // `edgeMargin` may be at most half the canvas size, because std::clamp needs ordered limits.
    const Vec2 limit = TheDevice().canvasSize / 2 - Vec2{edgeMargin, edgeMargin};
    auto keepInside = [&](Vec2 position) {
        return Vec2{std::clamp(position.x, -limit.x, limit.x), std::clamp(position.y, -limit.y, limit.y)};
    };
    // Cuts the hole instead of moving it: with a limit of 380, a hole from 310 to 410 becomes 310
    // to 380, with its centre at 345.
    const Vec2 low = keepInside(hole.centre - hole.halfSize), high = keepInside(hole.centre + hole.halfSize);
    return {.centre = (low + high) / 2, .halfSize = (high - low) / 2, .isRound = hole.isRound};
}

void Shade::Draw(Painter& painter) {
    std::vector<Hole> drawnHoles;  // larger than `holes` while an animation closes in on them
    for (const Hole& hole : holes) {
        // `drawMargin` comes after the cut, so an enlarged hole may reach into the edge margin.
        drawnHoles.push_back(DrawnHole(hole));
        drawnHoles.back().halfSize = drawnHoles.back().halfSize + Vec2{drawMargin, drawMargin};
    }
    painter.DrawOverlay(colour, drawnHoles);
}

void Shade::Fields(FieldList& f) {
    f("colour", colour);
    f("OnClick", OnClick);
    TouchTarget::Fields(f);
}
