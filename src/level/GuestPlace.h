// Where a guest sits or stands, and is served.
#pragma once
#include "kitchen/ItemClick.h"

class CustomerObject;

class GuestPlace : public ItemClick {
  public:
    bool IsLock = false;                     // a guest holds or heads for this spot
    Ref<CustomerObject> ObjCustomerCurrent;  // who sits or stands here
    Ref<Node> guestPlace;                    // where the guest's feet stand, and his size
    Ref<Node> bubblePlace;               // the middle of his order bubble; scale x -1: it opens to the left
    std::array<float, 2> bubbleRises{};  // how much higher it is for two and for three dishes
    Ref<Node> plate;                     // where his dishes stand, and what they are drawn with

    std::vector<int> Serve(Hands& hands) override;
    bool Wants(const Hands& hands) const override;

    bool Hit(Vec2 placeOnCanvas) const override;  // who sits here hears from head to foot
    void Answer() override;

    void Fields(FieldList& f) override;
    void OnCreate() override;
};

CustomerObject* GuestAt(const ItemClick& place);  // none at a station
