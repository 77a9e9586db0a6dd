// The bubble with a guest's order: up to three dishes, each ticked when it is served, and the patience bar. A tap
// on it sends the chef to serve the guest.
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
    Ref<HeartTimeLest> TimeLest;  // the patience bar

    void ShowOrder(const std::vector<int>& order, const GuestPlace& place);  // `order`: dish ids
    void MarkServed(int slot);      // `slot`: the dish's position in the order, from 0
    void SetUrgent(bool isUrgent);  // while little patience is left, the bubble is red and shakes
    void ShowTapFeedback();         // shows that the chef will come
    // Called when the chef brings nothing that the guest wants. The dishes that are still missing jump, and the parts
    // that an offered dish lacks are highlighted.
    void ShowMissing(const Hands& offered);
    void Close();
    void SelectStatus();  // what a tap does; OnTapped only calls it

    void Fields(FieldList& f) override;
    void OnTapped(const Pointer& pointer) override;

  private:
    Task TickOff(int slot);
    void EndTapFeedback();  // undoes ShowTapFeedback when the chef has come

    Vec2 restScale{1, 1};  // the bubble's usual scale
    Ref<Image> background;
    std::array<Ref<DishView>, 3> dishes;
    std::array<Ref<Node>, 3> ticks;
    Ref<Node> CheckClick;  // the mark that shows that the chef will come
};
