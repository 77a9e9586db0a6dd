// Moves the horses of a merry-go-round. This component is on the roof's node. The horses circle below the
// roof and bob up and down, the near ones in front of the far ones.
#pragma once
#include <vector>

#include "platform/scene/Component.h"

class MerryGoRound : public Component {
  public:
    std::vector<Ref<Node>> horses;  // siblings of the roof, right before it

    void OnUpdate() override;

  private:
    void DrawFarHorsesFirst();
    float Angle(size_t horse) const;  // 0: at the front

    float time = 0;
};
