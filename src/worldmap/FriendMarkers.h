// Shows friends on the map: a marker with a photo at the level that each has reached. Friends ahead of the player,
// in another world or still at level 1 have no marker. A tap on a marker shows the friend's name.
#pragma once
#include <vector>

#include "platform/scene/Component.h"

class FriendMarkers : public Component {
  public:
    void OnStart() override;

  private:
    void LoadFriends();
    void ShowMarkers();
    std::vector<Ref<Node>> markers;
};
