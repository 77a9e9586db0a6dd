// Connects the game to the device's app store: fetches prices, starts purchases and delivers their contents. If
// the screen with the tapped button is still open, a popup (GroupRewardIAP.h) shows and grants the contents. If the
// purchase arrives late, for example after a restart, the contents are granted immediately. The popup then opens
// when the player is on the map, and grants nothing more.
#pragma once
#include <string>
#include <vector>

#include "platform/services/ProductStore.h"
#include "state/Singleton.h"

class IAPControler : public Singleton<IAPControler> {
  public:
    void InitializePurchasing();  // asks the app store for the prices; called repeatedly until it responds
    // `button` is the one that the player tapped, see pendingButton.
    void BuyProductID(const std::string& productId, const Component& button);

    void OnCreate() override;

  private:
    void OnInitialized(const std::vector<StoreProduct>& products);
    void ProcessPurchase(const StorePurchase& purchase);  // delivers it, then confirms this to the app store
    void OnPurchaseFailed(const std::string& productId);
    bool Deliver(const StorePurchase& purchase);

    std::string pendingProduct;  // the id of the product that the player is buying
    // The button that the player tapped. It becomes null when its screen closes; the purchase then counts as late.
    Ref<Component> pendingButton;
};
