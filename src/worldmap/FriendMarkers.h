// Shows a marker with a photo for each friend at the level they have reached on the map, unless they are
// ahead of the player. A tap on a marker shows the friend's name.
#pragma once
#include <vector>

#include "platform/scene/Component.h"

struct InfoFriends;

class FriendMarkers : public Component {
  public:
    void OnStart() override;

  private:
    void LoadFriends();
    void Show();
    std::vector<Ref<Node>> markers;
};
