// Interface to the device's app store, where players buy for real money. A purchase isn't finished until the game
// has given the player what they bought and confirmed it with Finish. Unfinished purchases are passed to onPurchase
// again after every successful Connect, so none is lost if the game crashes.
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
    // The game delivers each transaction id only once. So every purchase needs its own, and must keep it when the store
    // reports it again.
    std::string transactionId;
    std::string productId;
    std::string currency{}, title{};  // "USD", and the product's name in the store
};

class ProductStore {  // callbacks are called later, between two updates of the game
  public:
    virtual ~ProductStore() = default;
    // Fetches the products' prices. The game calls this again and again until it has them.
    virtual void Connect(const std::vector<std::string>& productIds) = 0;
    // The result may come days later, for example once a parent has approved the purchase.
    virtual void Buy(const std::string& productId) = 0;
    // May be called again for a finished purchase, if the store has reported it several times.
    virtual void Finish(const std::string& transactionId) = 0;

    std::function<void(const std::vector<StoreProduct>&)> onConnected;  // not called if the store is unreachable
    std::function<void(const StorePurchase&)> onPurchase;
    std::function<void(const std::string& productId)> onPurchaseFailed;  // also if the player cancels
};

std::unique_ptr<ProductStore>& TheProductStore();  // TestStore by default; automated tests can replace it
