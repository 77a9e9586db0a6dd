/*
 * Shows whichever of the two kits WasBought does not report as bought, and lays them out again
 * each time the popup is shown or uncovered.
 */
#include "shop/IAPStarterKit.h"

#include "app/AudioManage.h"
#include "popups/Parts.h"
#include "shop/Products.h"

REGISTER_COMPONENT(IAPStarterKit);

namespace {
bool IsFirstForSale() { return !WasBought(PACK_IAP::STARTERKIT1); }
bool IsSecondForSale() { return !WasBought(PACK_IAP::STARTERKIT2); }
}

bool IAPStarterKit::IsAnyForSale() { return IsFirstForSale() || IsSecondForSale(); }

void IAPStarterKit::OnShow() {
    AudioManage::PlayIapSound();
    ResetItem();
}

void IAPStarterKit::ResetItem() {
    if (!IsAnyForSale()) return HidePopup();
    ShowPart(*this, "kit-1", IsFirstForSale());
    ShowPart(*this, "kit-2", IsSecondForSale());
    // At least one kit is left here, so unequal answers mean exactly one.
    if (IsFirstForSale() != IsSecondForSale())  // if only one kit is still for sale, it moves to the middle
        Part(*this, IsFirstForSale() ? "kit-1" : "kit-2").position.x = 0;
}
