// The way to the device's store: asks for its prices, starts purchases and gives what was paid for. A purchase that the player has
// just made opens its parcel at once; one that comes late, from an earlier run or into another scene, is paid at once, and its
// parcel waits for the map.
#pragma once
#include "platform/peers/ProductStore.h"
#include "state/Singleton.h"

class IAPControler : public Singleton<IAPControler> {
  public:
    void InitializePurchasing();  // again and again until the store has answered
    void BuyProductID(const std::string& productId, const Component& button);

    void OnCreate() override;

  private:
    void OnInitialized(const std::vector<StoreProduct>& products);
    void ProcessPurchase(const StorePurchase& purchase);
    void OnPurchaseFailed(const std::string& product);
    bool Give(const StorePurchase& purchase);

    std::string asked;  // the product that the player has tapped
    Ref<Component> by;  // and where
};
