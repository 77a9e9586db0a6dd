#include "platform/services/TestStore.h"

#include <random>

#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/net/HttpClient.h"
#include "platform/scene/Stage.h"

namespace {
std::filesystem::path PurchasesFile() { return TheDevice().DataFolder() / "test-payments.json"; }

// Unfinished purchases: {"transaction": "product"}
Json::Object ReadPurchases() { return Json::Parse(ReadFile(PurchasesFile()).value_or("")).Fields(); }

bool WritePurchases(const Json::Object& purchases) {
    return ReplaceFile(PurchasesFile(), Json(purchases).Serialize());
}

// Random, so that IDs stay unique even after the data folder has been deleted.
std::string NewTransaction() {
    std::random_device random;
    return "test-" + std::to_string(random()) + "-" + std::to_string(random());
}

// Products that are not in the catalogue are left out.
std::vector<StoreProduct> AddPrices(const std::vector<std::string>& productIds, const Json& catalogue) {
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
        if (!catalogue["prices"].IsObject()) return;
        currency = catalogue["currency"].Text();
        if (onConnected) onConnected(AddPrices(productIds, catalogue));
        for (auto& [transaction, product] : ReadPurchases())
            Report({transaction, product.Text(), currency, product.Text()});
    });
}

void TestStore::Buy(const std::string& product) {
    if (!confirm) return OnAnswer(product, false);
    confirm(product, [this, self = Ref<Removable>(lifetime), product](bool confirmed) {
        if (self) OnAnswer(product, confirmed);
    });
}

void TestStore::OnAnswer(const std::string& product, bool confirmed) {
    StorePurchase purchase{NewTransaction(), product, currency, product};
    Json::Object purchases = ReadPurchases();
    purchases.emplace_back(purchase.transaction, product);
    if (confirmed && WritePurchases(purchases)) return Report(purchase);
    TheStage().AtStepEnd([this, self = Ref<Removable>(lifetime), product] {
        if (self && onFailed) onFailed(product);
    });
}

void TestStore::Report(const StorePurchase& purchase) {
    TheStage().AtStepEnd([this, self = Ref<Removable>(lifetime), purchase] {
        if (self && onPurchase) onPurchase(purchase);
    });
}

void TestStore::Finish(const std::string& transaction) {
    Json::Object purchases = ReadPurchases();
    std::erase_if(purchases, [&](auto& purchase) { return purchase.first == transaction; });
    WritePurchases(purchases);
}

std::unique_ptr<ProductStore>& TheProductStore() {
    static std::unique_ptr<ProductStore> store = std::make_unique<TestStore>();
    return store;
}
