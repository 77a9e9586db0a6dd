// Arranges the visible children of its node in a row, a column or a grid, in the order of the siblings.
#pragma once
#include "platform/scene/Component.h"

class Layout : public Component {
  public:
    enum class Direction { Row, Column, Grid };
    Direction direction = Direction::Row;
    float gap = 10;
    Vec2 cell;               // of a grid; 0: the size of the first child
    int columns = 1;         // of a grid
    bool centred = true;     // around the node's origin, even a short last line; false: to the right or down
    bool growsNode = false;  // the node gets the size of its content, for scroll views
    float margin = 0;        // if `growsNode`: space around the content

    void Arrange();  // also called in every step

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnUpdate() override;
};
