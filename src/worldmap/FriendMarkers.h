// Shows friends on the map at the levels they have reached, but none who are ahead of the player. A tap on a
// friend shows their name.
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
