/*
 * Collects the active children, adds up the space they take, then places them one after another in
 * child order, with y pointing up. Arrange starts from scratch on enabling and on each update, so
 * children that appear, vanish or change size are picked up without a notice. It overwrites the
 * positions of these children each time, so a position set by other code doesn't last.
 */
#include "platform/widgets/Layout.h"

#include <algorithm>
#include <span>
#include <string_view>
#include <vector>

#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(Layout);

std::span<const std::string_view> NamesOf(Layout::Direction) {
    static constexpr std::string_view names[]{"Row", "Column", "Grid"};
    return names;
}

void Layout::OnEnable() { Arrange(); }
void Layout::OnUpdate() { Arrange(); }

void Layout::Arrange() {
    std::vector<Node*> children;
    for (int i = 0; i < node().ChildCount(); ++i)
        if (Node& child = node().Child(i); child.IsSelfActive()) children.push_back(&child);
    // The code below needs at least one child: `children.front()` has to exist, and subtracting
    // the gap would make an empty total negative.
    if (children.empty()) {
        if (growsNode) node().size = Vec2{margin, margin} * 2;
        return;
    }

    bool isGrid = direction == Direction::Grid;
    // Only grids use `perRow`, `rows` and `cellSize`.
    int perRow = std::max(1, columns), rows = (static_cast<int>(children.size()) + perRow - 1) / perRow;
    Vec2 cellSize = cell == Vec2{} ? children.front()->Bounds().size : cell;
    Vec2 total;  // size of all children together
    for (Node* child : children) {
        Vec2 size = child->Bounds().size * child->scale;
        // Each child brings its gap along: widths of 100 and 50 with a gap of 10 give 170 here,
        // and 160 after the subtraction below.
        if (direction == Direction::Row) total = {total.x + size.x + gap, std::max(total.y, size.y)};
        if (direction == Direction::Column) total = {std::max(total.x, size.x), total.y + size.y + gap};
    }
    if (isGrid)
        total = {static_cast<float>(perRow) * (cellSize.x + gap), static_cast<float>(rows) * (cellSize.y + gap)};
    // There is no gap after the last child.
    if (direction != Direction::Column) total.x -= gap;
    if (direction != Direction::Row) total.y -= gap;
    // Has to come before `upperLeft`, which is calculated from the new size.
    if (growsNode) node().size = total + Vec2{margin, margin} * 2;

    // The upper left corner of all children together, relative to the node's position.
    Vec2 upperLeft =
        growsNode ? Vec2{margin - node().pivot.x * node().size.x, (1 - node().pivot.y) * node().size.y - margin}
        : centred ? Vec2{-total.x / 2, total.y / 2}
                  : Vec2{};
    Vec2 next = upperLeft;  // upper left corner of the next child
    for (size_t i = 0; i < children.size(); ++i) {
        Node& child = *children[i];
        Rect bounds = child.Bounds();
        Vec2 size = isGrid ? cellSize : bounds.size * child.scale;
        if (isGrid) {
            // With 5 children and 3 columns, the second row has 2 remaining, so centring shifts it
            // right by half a column.
            const int rowIndex = static_cast<int>(i) / perRow,
                      remaining = static_cast<int>(children.size()) - rowIndex * perRow;
            auto column = static_cast<float>(static_cast<int>(i) % perRow), row = static_cast<float>(rowIndex);
            // Centres a short last row.
            if (centred && !growsNode) column += static_cast<float>(std::max(0, perRow - remaining)) / 2;
            next = upperLeft + Vec2{column * (cellSize.x + gap), -row * (cellSize.y + gap)};
        }
        Vec2 middle = next + Vec2{size.x / 2, -size.y / 2};
        if (direction == Direction::Row) {
            middle.y = upperLeft.y - total.y / 2;
            next.x += size.x + gap;
        }
        if (direction == Direction::Column) {
            middle.x = upperLeft.x + total.x / 2;
            next.y -= size.y + gap;
        }
        child.anchor = node().pivot;  // makes `position` relative to the node's own position
        // Brings the middle of the child's bounds, not its origin, to `middle`. If the bounds
        // reach from 0 to 100 and the scale is 0.5, the origin ends up 25 to the left.
        child.position = middle - bounds.Centre() * child.scale;
    }
}

void Layout::Fields(FieldList& f) {
    f("direction", direction);
    f("gap", gap);
    f("cell", cell);
    f("columns", columns);
    f("centred", centred);
    f("growsNode", growsNode);
    f("margin", margin);
}
