// A place where a guest sits or stands and is served.
#pragma once
#include "kitchen/ItemClick.h"

class CustomerObject;

class GuestPlace : public ItemClick {
  public:
    bool IsLock = false;                     // a guest is here or on his way here
    Ref<CustomerObject> ObjCustomerCurrent;  // the guest who is here
    Ref<Node> guestPlace;                    // position of the guest's feet, and his scale
    Ref<Node> bubblePlace;                   // centre of his order bubble; scale x -1: it opens to the left
    std::array<float, 2> bubbleRises{};      // how much higher the bubble is for two and for three dishes
    Ref<Node> plate;  // position of his dishes, and the layer and order they are drawn with

    std::vector<int> Serve(Hands& hands) override;
    bool Wants(const Hands& hands) const override;

    bool Hit(Vec2 canvasPosition) const override;  // the whole guest can be tapped, from head to foot
    void ShowTapped() override;

    void Fields(FieldList& f) override;
    void OnCreate() override;
};

CustomerObject* GuestAt(const ItemClick& place);  // null if there is none, or at a station
