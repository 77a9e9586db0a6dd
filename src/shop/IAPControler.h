// Connects the game to the device's app store: fetches prices, starts purchases and delivers their contents. A
// purchase that the player has just made opens its parcel (GroupRewardIAP.h) at once. If it arrives late, after
// a restart or in another scene, its contents are granted at once and the parcel waits until the map is open.
#pragma once
#include "platform/services/ProductStore.h"
#include "state/Singleton.h"

class IAPControler : public Singleton<IAPControler> {
  public:
    void InitializePurchasing();  // called repeatedly until the app store has responded
    void BuyProductID(const std::string& productId, const Component& button);

    void OnCreate() override;

  private:
    void OnInitialized(const std::vector<StoreProduct>& products);
    void ProcessPurchase(const StorePurchase& purchase);
    void OnPurchaseFailed(const std::string& product);
    bool Deliver(const StorePurchase& purchase);

    std::string pendingProduct;    // the product that the player is buying
    Ref<Component> pendingButton;  // the button that they tapped; null once its screen has closed
};
