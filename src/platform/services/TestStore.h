// The store for testers, where nothing costs money. Its prices come from test-store.json on the web host.
// Purchases that are paid but not finished are kept in test-payments.json in the data folder.
#pragma once
#include "platform/base/Ref.h"
#include "platform/services/ProductStore.h"

class TestStore : public ProductStore {
  public:
    // The store has no window of its own, so the game asks the player to confirm. If this is not set, nothing is sold.
    std::function<void(const std::string& product, std::function<void(bool confirmed)> callback)> confirm;

    void Connect(const std::vector<std::string>& products) override;
    void Buy(const std::string& product) override;
    void Finish(const std::string& transaction) override;

  private:
    void Answer(const std::string& product, bool confirmed);
    void Deliver(const StorePurchase& purchase);

    std::string currency;
    Removable lifetime;  // guards callbacks that arrive late
};
