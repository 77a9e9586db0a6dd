/*
 * Forwards serving, wishes and tap feedback to the guest in ObjCustomerCurrent. While that
 * reference is empty, nothing is served or wanted, even if IsLock is already set.
 */
#include "level/GuestPlace.h"

#include "level/CustomerObject.h"
#include "level/StatusObject.h"
#include "platform/scene/FieldList.h"

REGISTER_COMPONENT(GuestPlace);

void GuestPlace::Fields(FieldList& f) {
    f("bubbleRises", bubbleRises);
    ItemClick::Fields(f);
}

void GuestPlace::OnCreate() {
    action = PlaceAction::Serve;
    feet = node().Find("guest");  // marks where the guest's feet will be
    bubbleCentre = node().Find("bubble");
    plate = node().Find("plate");
    ItemClick::OnCreate();
}

std::vector<int> GuestPlace::Serve(Hands& hands) {
    return ObjCustomerCurrent ? ObjCustomerCurrent->TakeDishes(hands) : std::vector<int>{};
}

bool GuestPlace::Wants(const Hands& hands) const {
    return ObjCustomerCurrent && ObjCustomerCurrent->Wants(hands);
}

bool GuestPlace::HitTest(Vec2 canvasPosition) const {
    constexpr float PlateRadius = 44;
    // A circle around the plate's centre: a tap 30 to the right and 30 below is about 42.4 away
    // and hits, while one at exactly 44 misses.
    bool isOnPlate = (canvasPosition - plate->CanvasPosition()).Length() < PlateRadius;
    // Without a guest, only the area of ItemClick counts.
    return ItemClick::HitTest(canvasPosition) ||
           (ObjCustomerCurrent && (isOnPlate || ObjCustomerCurrent->IsDrawnAt(canvasPosition)));
}

void GuestPlace::ShowTapFeedback() {
    if (ObjCustomerCurrent) ObjCustomerCurrent->StatusObj->ShowTapFeedback();  // StatusObj: the order bubble
}

CustomerObject* GuestAt(const ItemClick& place) {
    // For other kinds of ItemClick, the pointer cast gives null instead of throwing.
    auto* guestPlace = dynamic_cast<const GuestPlace*>(&place);
    return guestPlace ? guestPlace->ObjCustomerCurrent.Get() : nullptr;
}
