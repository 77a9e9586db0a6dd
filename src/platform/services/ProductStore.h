// Interface to the device's app store: the prices of the game's products, and the player's purchases. After
// every Connect, the store reports a purchase again, until Finish confirms that the player has received it.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

struct StoreProduct {
    std::string id;
    double price = 0;
    std::string currency;  // "USD"
};

struct StorePurchase {
    std::string transaction, product;  // IDs
    std::string currency{}, title{};   // as the store shows them
};

class ProductStore {  // callbacks are called later, between two steps
  public:
    virtual ~ProductStore() = default;
    virtual void Connect(const std::vector<std::string>& productIds) = 0;
    virtual void Buy(const std::string& product) = 0;
    virtual void Finish(const std::string& transaction) = 0;

    std::function<void(const std::vector<StoreProduct>&)> onConnected;  // not called if the store is unreachable
    std::function<void(const StorePurchase&)> onPurchase;
    std::function<void(const std::string& product)> onFailed;  // rejected by the store or cancelled by the player
};

std::unique_ptr<ProductStore>& TheProductStore();
