// Friends stand on the map where they have cooked to, as far as the player has come himself. A tap tells who it is.
#pragma once
#include <vector>

#include "platform/scene/Component.h"

struct InfoFriends;

class FriendMarkers : public Component {
  public:
    void OnStart() override;

  private:
    void Bring();
    void Show();
    std::vector<Ref<Node>> markers;
};
