#include "shop/PackOffer.h"

#include "app/AudioManage.h"
#include "popups/Parts.h"
#include "shop/PackCard.h"
#include "state/NotificationCenter.h"
#include "state/UserDataUtils.h"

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

// One offer is enough: if "OpenOffer" is 1, the map doesn't open the bundle of the day by itself until the game is
// started again (MapVisit::offerStage). The helper pack needn't set this, because the map offers that pack
// only when the bundle isn't due.
void PackOffer::OnClose() {
    if (OfferedPack(*this) != PACK_IAP::HELPERPACK) UserDataUtils::SetInt("OpenOffer", 1);
}
