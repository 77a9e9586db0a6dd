// The bubble with a guest's order: up to three dishes, each ticked when it is served, and his patience. A tap on it
// sends the chef to serve him.
#pragma once
#include <array>
#include <vector>

#include "platform/widgets/TouchTarget.h"

class CustomerObject;
class DishView;
class HeartTimeLest;
class Image;
class GuestPlace;
struct Hands;

class StatusObject : public TouchTarget {
  public:
    Ref<CustomerObject> ObjCustomer;
    Ref<HeartTimeLest> TimeLest;

    void ShowOrder(const std::vector<int>& dishes, const GuestPlace& at);
    void DishDone(int slot);
    void SetUrgent(bool isUrgent);           // his patience is nearly gone: the bubble turns red and shakes
    void Nod();                              // shows that the guest was tapped
    void ShowMissing(const Hands& offered);  // missing dishes hop and show what the offered ones lack
    void Close();
    void SelectStatus();  // handles a tap

    void Fields(FieldList& f) override;
    void OnClicked(const Pointer& pointer) override;

  private:
    Task TickOff(int slot);
    void Settle();

    Vec2 upright{1, 1};  // scale at rest
    Ref<Image> back;
    std::array<Ref<DishView>, 3> dishes;
    std::array<Ref<Node>, 3> ticks;
    Ref<Node> CheckClick;
};
