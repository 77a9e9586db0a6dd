// The recipe on the way into a level: what a dish is made of, and the dish. A level that brings a new one shows that; else it
// is one that its guests order.
#pragma once
#include "platform/scene/Component.h"

class UIRandomFoodHandle : public Component {
  public:
    void OnStart() override;

  private:
    static int ChooseDish();
    void Show(int dish);
    void Put(std::string_view picture, float at, float most = 1);
};
