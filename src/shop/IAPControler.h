// The link to the device's store: it fetches prices, starts purchases and delivers what was paid for. A purchase that the
// player has just made opens its parcel immediately. One that arrives late, from an earlier run or in another scene, is paid
// immediately, and its parcel waits for the map.
#pragma once
#include "platform/services/ProductStore.h"
#include "state/Singleton.h"

class IAPControler : public Singleton<IAPControler> {
  public:
    void InitializePurchasing();  // called repeatedly until the store has responded
    void BuyProductID(const std::string& productId, const Component& button);

    void OnCreate() override;

  private:
    void OnInitialized(const std::vector<StoreProduct>& products);
    void ProcessPurchase(const StorePurchase& purchase);
    void OnPurchaseFailed(const std::string& product);
    bool Give(const StorePurchase& purchase);

    std::string pendingProduct;    // the product that the player tapped
    Ref<Component> pendingButton;  // the button that was tapped
};
