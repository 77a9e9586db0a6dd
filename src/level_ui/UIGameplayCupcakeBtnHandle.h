// Throws a cupcake to the guest who has the least patience left: he has all of it again. One flies at a time.
#pragma once
#include "state/Singleton.h"

class CustomerObject;
class HeartTimeLest;

class UIGameplayCupcakeBtnHandle : public MonoSingleton<UIGameplayCupcakeBtnHandle> {
  public:
    void OnUseCupcakeBtnClick();
    void GiveOneToLearn();  // a lesson wants him to throw one: who has none gets it

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    void ShowStock();
    void UseCupcakeAnimate(CustomerObject& guest);

    Ref<Node> flying;
    Vec2 full{1, 1};  // its size
};
