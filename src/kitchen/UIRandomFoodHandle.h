// The recipe on the loading screen of a level: a dish and its ingredients. A level that unlocks a new dish shows
// that one; other levels show one that their guests order.
#pragma once
#include "platform/scene/Component.h"

class UIRandomFoodHandle : public Component {
  public:
    void OnStart() override;

  private:
    static int ChooseDish();
    void Show(int dish);
    void Put(std::string_view picture, float x, float maxScale = 1);
};
