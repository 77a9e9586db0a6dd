#include "platform/services/TestStore.h"

#include <filesystem>
#include <memory>
#include <random>

#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/net/HttpClient.h"
#include "platform/scene/Stage.h"

namespace {
std::filesystem::path PurchasesFile() { return TheDevice().DataFolder() / "test-payments.json"; }

// Purchases that the game hasn't confirmed with Finish yet: {"transaction ID": "product ID"}
Json::Object ReadPurchases() { return Json::Parse(ReadFile(PurchasesFile()).value_or("")).Fields(); }

bool WritePurchases(const Json::Object& purchases) {
    return WriteFileAtomically(PurchasesFile(), Json(purchases).Serialize());
}

// Random, so that IDs stay unique even after the data folder has been deleted.
std::string NewTransactionId() {
    std::random_device random;
    return "test-" + std::to_string(random()) + "-" + std::to_string(random());
}

StorePurchase PurchaseOf(const std::string& transactionId, const std::string& productId,
                         const std::string& currency) {
    const std::string& title = productId;  // this store has no titles
    return {transactionId, productId, currency, title};
}

// Products that are not in the catalogue are left out.
std::vector<StoreProduct> ProductsWithPrices(const std::vector<std::string>& productIds, const Json& catalogue) {
    std::vector<StoreProduct> products;
    for (const std::string& id : productIds)
        if (double price = catalogue["prices"][id].Number(); price > 0)
            products.push_back({id, price, catalogue["currency"].Text()});
    return products;
}
}  // namespace

void TestStore::Connect(const std::vector<std::string>& productIds) {
    HttpRequest request = Http().Get(TheSettings().webAddress + "/test-store.json", {.timeoutSeconds = 15});
    request.Then(lifetime, [this, productIds](const HttpResponse& response) {
        Json catalogue = response.Ok() ? Json::Parse(response.body) : Json();
        if (!catalogue["prices"].IsObject()) return;  // the store counts as unreachable
        currency = catalogue["currency"].Text();
        if (onConnected) onConnected(ProductsWithPrices(productIds, catalogue));
        // Reports earlier purchases again, in case the game closed before the player received what they bought.
        for (auto& [transactionId, productId] : ReadPurchases())
            ReportPurchase(PurchaseOf(transactionId, productId.Text(), currency));
    });
}

void TestStore::Buy(const std::string& productId) {
    if (!confirm) return ReportFailure(productId);
    confirm(productId, [this, alive = Ref<Removable>(lifetime), productId](bool confirmed) {
        if (!alive) return;
        if (confirmed) OnConfirmed(productId);
        else ReportFailure(productId);
    });
}

void TestStore::OnConfirmed(const std::string& productId) {
    StorePurchase purchase = PurchaseOf(NewTransactionId(), productId, currency);
    Json::Object purchases = ReadPurchases();
    purchases.emplace_back(purchase.transactionId, productId);
    if (WritePurchases(purchases)) ReportPurchase(purchase);
    else ReportFailure(productId);
}

// This function and ReportPurchase wait for the end of the step, so that no callback runs inside Buy.
void TestStore::ReportFailure(const std::string& productId) {
    TheStage().AtStepEnd([this, alive = Ref<Removable>(lifetime), productId] {
        if (alive && onPurchaseFailed) onPurchaseFailed(productId);
    });
}

void TestStore::ReportPurchase(const StorePurchase& purchase) {
    TheStage().AtStepEnd([this, alive = Ref<Removable>(lifetime), purchase] {
        if (alive && onPurchase) onPurchase(purchase);
    });
}

void TestStore::Finish(const std::string& transactionId) {
    Json::Object purchases = ReadPurchases();
    std::erase_if(purchases, [&](auto& purchase) { return purchase.first == transactionId; });
    WritePurchases(purchases);
}

std::unique_ptr<ProductStore>& TheProductStore() {
    static std::unique_ptr<ProductStore> store = std::make_unique<TestStore>();
    return store;
}
