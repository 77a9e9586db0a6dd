// Arranges the active children of its node in a row, a column or a grid. Each keeps its own size.
#pragma once
#include "platform/scene/Component.h"

class Layout : public Component {
  public:
    enum class Direction { Row, Column, Grid };
    Direction direction = Direction::Row;
    float gap = 10;
    Vec2 cell;        // size of the cells of a grid; 0: the size of the first child
    int columns = 1;  // of a grid
    // Centres the children around the node's origin, and a short last row of a grid below the other rows. Otherwise
    // they start at the origin and extend to the right and down. Has no effect if `growsNode` is set.
    bool centred = true;
    bool growsNode = false;  // sets the node's size to that of all children together, for scroll views
    float margin = 0;        // around the children, if `growsNode` is set

    void Arrange();  // runs in every step; call it if the positions are needed earlier

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnUpdate() override;
};
