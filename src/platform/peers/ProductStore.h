// The device's store: what it asks for the game's products, and what the player has bought there. A purchase is delivered
// again after each Connect until Finish says that it has reached him.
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
    std::string currency{}, title{};  // as the store calls them
};

class ProductStore {  // every answer comes later, between two steps
  public:
    virtual ~ProductStore() = default;
    virtual void Connect(const std::vector<std::string>& products) = 0;
    virtual void Buy(const std::string& product) = 0;
    virtual void Finish(const std::string& transaction) = 0;

    std::function<void(const std::vector<StoreProduct>&)> onConnected;  // never while it can't be reached
    std::function<void(const StorePurchase&)> onPurchase;
    std::function<void(const std::string& product)> onFailed;  // refused, or the player changed his mind
};

std::unique_ptr<ProductStore>& TheProductStore();
