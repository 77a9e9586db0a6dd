// The store for testers: nothing in it costs money. Its prices lie on the web host in test-store.json; what was paid and not
// finished stands in test-payments.json in the data folder.
#pragma once
#include "platform/base/Ref.h"
#include "platform/peers/ProductStore.h"

class TestStore : public ProductStore {
  public:
    // It has no window of its own: the game asks the player. Without anybody to ask, nothing is sold.
    std::function<void(const std::string& product, std::function<void(bool buys)> answer)> confirm;

    void Connect(const std::vector<std::string>& products) override;
    void Buy(const std::string& product) override;
    void Finish(const std::string& transaction) override;

  private:
    void Answer(const std::string& product, bool buys);
    void Deliver(const StorePurchase& purchase);

    std::string currency;
    Removable isThere;  // for answers that come later
};
