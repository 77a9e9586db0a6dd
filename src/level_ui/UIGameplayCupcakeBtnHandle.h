// Throws a cupcake to the guest with the least patience left and restores all of it. Only one flies at a
// time.
#pragma once
#include "state/Singleton.h"

class CustomerObject;
class HeartTimeLest;

class UIGameplayCupcakeBtnHandle : public MonoSingleton<UIGameplayCupcakeBtnHandle> {
  public:
    void OnUseCupcakeBtnClick();
    void GiveCupcakeForTutorial();  // for the tutorial about throwing one: gives a cupcake to a player who has none

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    void ShowStock();
    void UseCupcakeAnimate(CustomerObject& guest);

    Ref<Node> flying;
    Vec2 full{1, 1};  // scale of the button while there are cupcakes
};
