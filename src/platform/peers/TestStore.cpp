/*
 * Plays a store with a price list from the web host and a file of unfinished purchases in the data
 * folder. Connect reports the prices and delivers the stored purchases again. Buy asks through
 * confirm, and Answer stores an accepted purchase before it is delivered; Finish takes it out of
 * the file. onPurchase and onFailed are called at the end of a step.
 */
#include "platform/peers/TestStore.h"

#include <random>

#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/net/HttpClient.h"
#include "platform/scene/Stage.h"

namespace {
std::filesystem::path Payments() { return TheDevice().DataFolder() / "test-payments.json"; }

// Unfinished purchases: {"transaction": "product"}
Json::Object Open() { return Json::Parse(ReadFile(Payments()).value_or("")).Fields(); }

bool Write(const Json::Object& open) { return ReplaceFile(Payments(), Json(open).Write()); }

// Unique even after the data folder has been deleted.
std::string NewTransaction() {
    std::random_device chance;
    return "test-" + std::to_string(chance()) + "-" + std::to_string(chance());
}

std::vector<StoreProduct> Priced(const std::vector<std::string>& products, const Json& list) {
    std::vector<StoreProduct> priced;
    for (const std::string& id : products)
        if (double price = list["prices"][id].Number(); price > 0)
            priced.push_back({id, price, list["currency"].Text()});
    return priced;
}
}  // namespace

void TestStore::Connect(const std::vector<std::string>& products) {
    HttpRequest request = Http().Get(TheSettings().webAddress + "/test-store.json", {.timeout = 15});
    request.Then(isThere, [this, products](const HttpAnswer& answer) {
        Json list = answer.Ok() ? Json::Parse(answer.body) : Json();
        // Without a price list the store counts as unreachable: no onConnected, and no purchases
        // until a later Connect.
        if (!list["prices"].IsObject()) return;
        // Buy uses this currency too, so purchases made before the first successful Connect have
        // none.
        currency = list["currency"].Text();
        if (onConnected) onConnected(Priced(products, list));
        for (auto& [transaction, product] : Open())
            Deliver({transaction, product.Text(), currency, product.Text()});
    });
}

void TestStore::Buy(const std::string& product) {
    if (!confirm) return Answer(product, false);
    confirm(product, [this, self = Ref<Removable>(isThere), product](bool buys) {
        if (self) Answer(product, buys);
    });
}

void TestStore::Answer(const std::string& product, bool buys) {
    StorePurchase purchase{NewTransaction(), product, currency, product};
    Json::Object open = Open();
    open.emplace_back(purchase.transaction, product);
    // The purchase is written first so that it is delivered again if the game ends before Finish.
    // If it can't be written, it counts as failed.
    if (buys && Write(open)) return Deliver(purchase);
    TheStage().AtStepEnd([this, self = Ref<Removable>(isThere), product] {
        if (self && onFailed) onFailed(product);
    });
}

void TestStore::Deliver(const StorePurchase& purchase) {
    // The Ref follows isThere, a member that goes with the store; it has to be tested before
    // anything is read through "this".
    TheStage().AtStepEnd([this, self = Ref<Removable>(isThere), purchase] {
        if (self && onPurchase) onPurchase(purchase);
    });
}

void TestStore::Finish(const std::string& transaction) {
    Json::Object open = Open();
    std::erase_if(open, [&](auto& one) { return one.first == transaction; });
    Write(open);
}

std::unique_ptr<ProductStore>& TheProductStore() {
    static std::unique_ptr<ProductStore> store = std::make_unique<TestStore>();
    return store;
}
