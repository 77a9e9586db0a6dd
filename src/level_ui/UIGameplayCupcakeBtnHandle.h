// The button that throws a cupcake to the guest with the least patience left, which restores their patience
// completely. Only one cupcake flies at a time.
#pragma once
#include "state/Singleton.h"

class CustomerObject;

class UIGameplayCupcakeBtnHandle : public MonoSingleton<UIGameplayCupcakeBtnHandle> {
  public:
    void OnUseCupcakeBtnClick();
    void GiveCupcakeForTutorial();  // if the player has none

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    void ShowStock();
    void UseCupcakeAnimate(CustomerObject& guest);

    Ref<Node> flyingCupcake;
    Vec2 fullScale{1, 1};  // of the button; it is smaller while the player has no cupcakes
};
