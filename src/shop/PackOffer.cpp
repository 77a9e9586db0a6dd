#include "shop/PackOffer.h"

#include "app/AudioManage.h"
#include "popups/Parts.h"
#include "shop/PackCard.h"
#include "state/LimitedOffer.h"
#include "state/NotificationCenter.h"

REGISTER_COMPONENT(PackOffer);

namespace {
PACK_IAP OfferedPack(const Component& popup) { return Part(popup, "offer").Get<PackCard>()->pack; }
}

void PackOffer::OnCreate() {
    UIPopup::OnCreate();
    NotificationCenter.AddObserver(*this, "PackBought", [this](const Json& pack) {
        if (pack.Int() == static_cast<int>(OfferedPack(*this))) wasBought = true;
    });
}

void PackOffer::OnShow() {
    AudioManage::PlayIapSound();
    SetTextKey(*this, "title", PackInfoOf(OfferedPack(*this)).nameTextKey);
}

void PackOffer::OnUncovered() {
    if (wasBought) HidePopup();  // after the popup that shows the purchase has closed
}

// One offer is enough. The map offers the helper pack only when the limited offer isn't due.
void PackOffer::OnClose() {
    if (OfferedPack(*this) != PACK_IAP::HELPERPACK) LimitedOffer::Drop();
}
