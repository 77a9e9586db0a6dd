// Moves the horses of a merry-go-round. This component is on the roof's node. The horses circle around the
// column below the roof and bob up and down, the near ones in front of the column and of the far ones.
#pragma once
#include <vector>

#include "platform/scene/Component.h"

class MerryGoRound : public Component {
  public:
    // The siblings just before the roof in the node tree.
    Ref<Node> column;
    std::vector<Ref<Node>> horses;

    void OnUpdate() override;

  private:
    void SortByDepth();
    float Angle(size_t horseIndex) const;  // in radians; 0 is the front

    double time = 0;  // seconds
};
