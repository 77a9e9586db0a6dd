#include "platform/services/TestStore.h"

#include <random>

#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/net/HttpClient.h"
#include "platform/scene/Stage.h"

namespace {
std::filesystem::path PaymentsFile() { return TheDevice().DataFolder() / "test-payments.json"; }

// Unfinished purchases: {"transaction": "product"}
Json::Object ReadPayments() { return Json::Parse(ReadFile(PaymentsFile()).value_or("")).Fields(); }

bool WritePayments(const Json::Object& payments) {
    return ReplaceFile(PaymentsFile(), Json(payments).Write());
}

// Unique even after the data folder has been deleted.
std::string NewTransaction() {
    std::random_device random;
    return "test-" + std::to_string(random()) + "-" + std::to_string(random());
}

std::vector<StoreProduct> Priced(const std::vector<std::string>& products, const Json& catalogue) {
    std::vector<StoreProduct> priced;
    for (const std::string& id : products)
        if (double price = catalogue["prices"][id].Number(); price > 0)
            priced.push_back({id, price, catalogue["currency"].Text()});
    return priced;
}
}  // namespace

void TestStore::Connect(const std::vector<std::string>& products) {
    HttpRequest request = Http().Get(TheSettings().webAddress + "/test-store.json", {.timeout = 15});
    request.Then(lifetime, [this, products](const HttpResponse& response) {
        Json catalogue = response.Ok() ? Json::Parse(response.body) : Json();
        if (!catalogue["prices"].IsObject()) return;
        currency = catalogue["currency"].Text();
        if (onConnected) onConnected(Priced(products, catalogue));
        for (auto& [transaction, product] : ReadPayments())
            Deliver({transaction, product.Text(), currency, product.Text()});
    });
}

void TestStore::Buy(const std::string& product) {
    if (!confirm) return Answer(product, false);
    confirm(product, [this, self = Ref<Removable>(lifetime), product](bool confirmed) {
        if (self) Answer(product, confirmed);
    });
}

void TestStore::Answer(const std::string& product, bool confirmed) {
    StorePurchase purchase{NewTransaction(), product, currency, product};
    Json::Object payments = ReadPayments();
    payments.emplace_back(purchase.transaction, product);
    if (confirmed && WritePayments(payments)) return Deliver(purchase);
    TheStage().AtStepEnd([this, self = Ref<Removable>(lifetime), product] {
        if (self && onFailed) onFailed(product);
    });
}

void TestStore::Deliver(const StorePurchase& purchase) {
    TheStage().AtStepEnd([this, self = Ref<Removable>(lifetime), purchase] {
        if (self && onPurchase) onPurchase(purchase);
    });
}

void TestStore::Finish(const std::string& transaction) {
    Json::Object payments = ReadPayments();
    std::erase_if(payments, [&](auto& one) { return one.first == transaction; });
    WritePayments(payments);
}

std::unique_ptr<ProductStore>& TheProductStore() {
    static std::unique_ptr<ProductStore> store = std::make_unique<TestStore>();
    return store;
}
