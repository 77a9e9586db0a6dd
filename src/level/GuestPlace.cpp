#include "level/GuestPlace.h"

#include "level/CustomerObject.h"
#include "level/StatusObject.h"
#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(GuestPlace);

void GuestPlace::Fields(FieldList& f) {
    f("guestPlace", guestPlace);
    f("bubblePlace", bubblePlace);
    f("bubbleRises", bubbleRises);
    f("plate", plate);
    ItemClick::Fields(f);
}

void GuestPlace::OnCreate() {
    does = Verb::Serve;
    if (!guestPlace) guestPlace = node().Find("guest");
    if (!bubblePlace) bubblePlace = node().Find("bubble");
    if (!plate) plate = node().Find("plate");
    ItemClick::OnCreate();
}

std::vector<int> GuestPlace::Serve(Hands& hands) {
    return ObjCustomerCurrent ? ObjCustomerCurrent->TakeDishes(hands) : std::vector<int>{};
}

bool GuestPlace::Wants(const Hands& hands) const {
    return ObjCustomerCurrent && ObjCustomerCurrent->Wants(hands);
}

bool GuestPlace::Hit(Vec2 placeOnCanvas) const {
    constexpr float PlateRadius = 44;
    bool isOnPlate = plate && (placeOnCanvas - plate->PlaceOnCanvas()).Length() < PlateRadius;
    return ItemClick::Hit(placeOnCanvas) ||
           (ObjCustomerCurrent && (isOnPlate || ObjCustomerCurrent->IsAt(placeOnCanvas)));
}

void GuestPlace::Answer() {
    if (ObjCustomerCurrent && ObjCustomerCurrent->StatusObj) ObjCustomerCurrent->StatusObj->Nod();
}

CustomerObject* GuestAt(const ItemClick& place) {
    auto* seat = dynamic_cast<const GuestPlace*>(&place);
    return seat ? seat->ObjCustomerCurrent.Get() : nullptr;
}
