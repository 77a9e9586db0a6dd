// The device's app store: the prices of the game's products, and the player's purchases. A purchase is
// delivered again after every Connect until Finish confirms that the player has received it.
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
    std::string transaction, product;
    std::string currency{}, title{};  // as the store names them
};

class ProductStore {  // callbacks run later, between two steps
  public:
    virtual ~ProductStore() = default;
    virtual void Connect(const std::vector<std::string>& products) = 0;
    virtual void Buy(const std::string& product) = 0;
    virtual void Finish(const std::string& transaction) = 0;

    std::function<void(const std::vector<StoreProduct>&)> onConnected;  // not if the store is unreachable
    std::function<void(const StorePurchase&)> onPurchase;
    std::function<void(const std::string& product)> onFailed;  // refused, or cancelled by the player
};

std::unique_ptr<ProductStore>& TheProductStore();
