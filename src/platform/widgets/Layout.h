// Arranges the visible children of its node in a row, a column or a grid, in the order of the siblings.
#pragma once
#include "platform/scene/Component.h"

class Layout : public Component {
  public:
    enum class Direction { Row, Column, Grid };
    Direction direction = Direction::Row;
    float gap = 10;
    Vec2 cell;            // size of the cells of a grid; 0: that of the first child
    int columns = 1;      // of a grid
    bool centred = true;  // around the node's origin, even a short last row; false: right of it or below it
    bool growsNode = false;  // sets the node's size to that of the content, for scroll views
    float margin = 0;        // around the content, if `growsNode` is set

    void Arrange();  // runs in every step; call it if the positions are needed earlier

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnUpdate() override;
};
