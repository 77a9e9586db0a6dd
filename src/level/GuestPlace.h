// A place where a guest sits or stands and is served.
#pragma once
#include <array>
#include <vector>

#include "kitchen/ItemClick.h"

class CustomerObject;

class GuestPlace : public ItemClick {
  public:
    bool IsLock = false;                     // taken: a guest is here or on the way
    Ref<CustomerObject> ObjCustomerCurrent;  // the guest who is here
    Ref<Node> feet;                          // at the guest's feet; also sets the guest's scale
    Ref<Node> bubbleCentre;  // where the order bubble goes; scale.x is -1 if the bubble is left of the guest
    std::array<float, 2> bubbleRises{};  // how much higher the bubble is for two and for three dishes
    Ref<Node> plate;                     // where the dishes go; also sets their layer and drawing order

    std::vector<int> Serve(Hands& hands) override;
    bool Wants(const Hands& hands) const override;

    bool HitTest(Vec2 canvasPosition) const override;  // includes the guest and the plate
    void ShowTapFeedback() override;                   // in the guest's order bubble

    void Fields(FieldList& f) override;
    void OnCreate() override;
};

CustomerObject* GuestAt(const ItemClick& place);  // null if nobody is there, or if it isn't a guest's place
