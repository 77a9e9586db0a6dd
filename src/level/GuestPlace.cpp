#include "level/GuestPlace.h"

#include "level/CustomerObject.h"
#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(GuestPlace);

void GuestPlace::Fields(FieldList& f) {
    f("guestPlace", guestPlace);
    f("bubblePlace", bubblePlace);
    ItemClick::Fields(f);
}

void GuestPlace::OnCreate() {
    does = Verb::Serve;
    if (!guestPlace) guestPlace = node().Find("guest");
    if (!bubblePlace) bubblePlace = node().Find("bubble");
    ItemClick::OnCreate();
}

std::vector<int> GuestPlace::Serve(Hands& hands) {
    return ObjCustomerCurrent ? ObjCustomerCurrent->TakeDishes(hands) : std::vector<int>{};
}

bool GuestPlace::Wants(const Hands& hands) const {
    return ObjCustomerCurrent && ObjCustomerCurrent->Wants(hands);
}

CustomerObject* GuestAt(const ItemClick& place) {
    auto* seat = dynamic_cast<const GuestPlace*>(&place);
    return seat ? seat->ObjCustomerCurrent.Get() : nullptr;
}
