// Moves the horses of a merry-go-round. The component belongs to the node of the roof. The horses circle
// below it and bob up and down, the near ones in front of the far ones.
#pragma once
#include <vector>

#include "platform/scene/Component.h"

class MerryGoRound : public Component {
  public:
    std::vector<Ref<Node>> horses;  // the siblings right before the roof

    void OnUpdate() override;

  private:
    void Sort();
    float Angle(size_t horse) const;  // 0: nearest

    float time = 0;
};
