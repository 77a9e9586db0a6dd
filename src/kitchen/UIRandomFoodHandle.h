// The recipe on the loading screen of a level: a dish and its ingredients. It shows the dish that the level
// unlocks, or else a random one that its guests order.
#pragma once
#include <string_view>

#include "platform/scene/Component.h"

class UIRandomFoodHandle : public Component {
  public:
    void OnStart() override;

  private:
    static int ChooseDish();
    void Show(int dish);
    void AddPicture(std::string_view picture, float x, float maxScale = 1);
};
