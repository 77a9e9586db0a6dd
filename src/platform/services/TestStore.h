// The default app store, which charges nothing. Its prices come from test-store.json on the web host. Purchases are
// kept in test-payments.json in the data folder until the game has given the player what they bought and calls
// Finish.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "platform/base/Ref.h"
#include "platform/services/ProductStore.h"

class TestStore : public ProductStore {
  public:
    // Asks the player to confirm a purchase, because this store has no window of its own. If not set, every
    // purchase fails.
    std::function<void(const std::string& productId, std::function<void(bool confirmed)> callback)> confirm;

    void Connect(const std::vector<std::string>& productIds) override;
    void Buy(const std::string& productId) override;
    void Finish(const std::string& transactionId) override;

  private:
    void OnConfirmed(const std::string& productId);
    void ReportPurchase(const StorePurchase& purchase);
    void ReportFailure(const std::string& productId);

    std::string currency;
    Removable lifetime;  // callbacks hold a Ref to it, so they do nothing after this store is destroyed
};
