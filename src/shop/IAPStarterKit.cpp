#include "shop/IAPStarterKit.h"

#include "app/AudioManage.h"
#include "popups/Parts.h"
#include "shop/Products.h"

REGISTER_COMPONENT(IAPStarterKit);

namespace {
bool HasFirst() { return !WasBought(PACK_IAP::STARTERKIT1); }
bool HasSecond() { return !WasBought(PACK_IAP::STARTERKIT2); }
}

bool IAPStarterKit::IsAnyLeft() { return HasFirst() || HasSecond(); }

void IAPStarterKit::OnShow() {
    AudioManage::PlayIapSound();
    ResetItem();
}

void IAPStarterKit::ResetItem() {
    if (!IsAnyLeft()) return HidePopup();
    ShowPart(*this, "kit-1", HasFirst());
    ShowPart(*this, "kit-2", HasSecond());
    if (HasFirst() != HasSecond()) Part(*this, HasFirst() ? "kit-1" : "kit-2").position.x = 0;
}
