#include "platform/widgets/Layout.h"

#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(Layout);

std::span<const std::string_view> NamesOf(Layout::Direction) {
    static constexpr std::string_view names[]{"Row", "Column", "Grid"};
    return names;
}

void Layout::OnEnable() { Arrange(); }
void Layout::OnUpdate() { Arrange(); }

void Layout::Arrange() {
    std::vector<Node*> shown;
    for (int i = 0; i < node().ChildCount(); ++i)
        if (Node& child = node().Child(i); child.IsSwitchedOn()) shown.push_back(&child);
    if (shown.empty()) {
        if (growsNode) node().size = Vec2{margin, margin} * 2;
        return;
    }

    bool grid = direction == Direction::Grid;
    int across = direction == Direction::Row ? static_cast<int>(shown.size())
                 : grid                      ? std::max(1, columns)
                                             : 1;
    Vec2 one = cell == Vec2{} ? shown.front()->Bounds().size : cell;
    Vec2 whole;  // total size; the children of rows and columns may differ in size
    for (Node* child : shown) {
        Vec2 size = child->Bounds().size * child->scale;
        if (direction == Direction::Row) whole = {whole.x + size.x + gap, std::max(whole.y, size.y)};
        if (direction == Direction::Column) whole = {std::max(whole.x, size.x), whole.y + size.y + gap};
    }
    int rows = (static_cast<int>(shown.size()) + across - 1) / across;
    if (grid) whole = {static_cast<float>(across) * (one.x + gap), static_cast<float>(rows) * (one.y + gap)};
    if (direction != Direction::Column) whole.x -= gap;
    if (direction != Direction::Row) whole.y -= gap;
    if (growsNode) node().size = whole + Vec2{margin, margin} * 2;

    Vec2 corner =
        growsNode ? Vec2{margin - node().pivot.x * node().size.x, (1 - node().pivot.y) * node().size.y - margin}
        : centred ? Vec2{-whole.x / 2, whole.y / 2}
                  : Vec2{};
    Vec2 pen = corner;
    for (size_t i = 0; i < shown.size(); ++i) {
        Node& child = *shown[i];
        Rect bounds = child.Bounds();
        Vec2 size = grid ? one : bounds.size * child.scale;
        if (grid) {
            const int line = static_cast<int>(i) / across, left = static_cast<int>(shown.size()) - line * across;
            auto column = static_cast<float>(static_cast<int>(i) % across), row = static_cast<float>(line);
            if (centred && !growsNode) column += static_cast<float>(std::max(0, across - left)) / 2;
            pen = corner + Vec2{column * (one.x + gap), -row * (one.y + gap)};
        }
        Vec2 middle = pen + Vec2{size.x / 2, -size.y / 2};
        if (direction == Direction::Row) middle.y = corner.y - whole.y / 2, pen.x += size.x + gap;
        if (direction == Direction::Column) middle.x = corner.x + whole.x / 2, pen.y -= size.y + gap;
        child.anchor = node().pivot;  // relative to the node's own position
        child.at = middle - bounds.Centre() * child.scale;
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
