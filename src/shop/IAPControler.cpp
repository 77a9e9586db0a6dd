#include "shop/IAPControler.h"

#include "platform/base/Log.h"
#include "platform/services/Analytics.h"
#include "platform/services/TestStore.h"
#include "platform/storage/KeyValueStore.h"
#include "shop/Grant.h"
#include "shop/GroupRewardIAP.h"
#include "shop/LoadingIAP.h"
#include "shop/PriceText.h"
#include "shop/TestShop.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/NotificationCenter.h"
#include "state/StorePrices.h"

REGISTER_COMPONENT(IAPControler);

namespace {
// Until the tables are loaded the contents of packs are unknown, so nothing may be delivered.
bool AreTablesRead() { return GameSetting.GemsPackSales[1] > 0 && GameSetting.B[1].Gem > 0; }

bool IsEmpty(const Reward& reward) {
    return reward.coins <= 0 && reward.gems <= 0 && reward.boosters.empty();
}
}  // namespace

void IAPControler::OnCreate() {
    Singleton::OnCreate();
    ProductStore& store = *TheProductStore();
    store.onConnected = [self = Ref(this)](auto& products) {
        if (self) self->OnInitialized(products);
    };
    store.onPurchase = [self = Ref(this)](auto& purchase) {
        if (self) self->ProcessPurchase(purchase);
    };
    store.onFailed = [self = Ref(this)](auto& product) {
        if (self) self->OnPurchaseFailed(product);
    };
    if (auto* test = dynamic_cast<TestStore*>(&store)) test->confirm = &TestShop::Ask;
    NotificationCenter.AddObserver(*this, "NetworkStatus", [this](const Json& status) {
        if (status["online"].Bool()) InitializePurchasing();
    });
    auto begin = [this] {
        if (!AreTablesRead()) return;
        Cancel("begin");
        InitializePurchasing();
        // The first attempt may fail: a hotel's login page, for example, comes in place of the prices.
        constexpr float RetrySeconds = 20;
        Every(
            RetrySeconds, "again", [this] { InitializePurchasing(); }, Time::Real);
    };
    Every(1, "begin", begin, Time::Real);
}

void IAPControler::InitializePurchasing() {
    if (ArePricesKnown() || !AreTablesRead()) return;
    std::vector<std::string> ids;
    for (const Product& one : Products()) ids.push_back(one.id);
    TheProductStore()->Connect(ids);
}

void IAPControler::OnInitialized(const std::vector<StoreProduct>& products) {
    for (auto& [id, price, currency] : products) {
        GameSetting._priceDictionary[id] = static_cast<float>(price);
        GameSetting.localPriceDictionary[id] = PriceText(price, currency);
    }
    NotificationCenter.PostNotification("StorePrices");
}

void IAPControler::BuyProductID(const std::string& productId, const Component& button) {
    if (LoadingIAP::IsShown()) return;  // the store is still busy with another tap
    if (!GameConstan.HasInternet() || !ArePricesKnown()) {
        InitializePurchasing();
        return AppHooks.ShowNoInternet();
    }
    pendingProduct = productId;
    pendingButton = Ref<Component>(const_cast<Component&>(button));
    LoadingIAP::Show();
    TheProductStore()->Buy(productId);
}

void IAPControler::ProcessPurchase(const StorePurchase& purchase) {
    LoadingIAP::Hide();
    if (!AreTablesRead())  // the game is reloading
        return After(
            1, purchase.transaction, [this, purchase] { ProcessPurchase(purchase); }, Time::Real);
    if (!Grant::IsDone(purchase.transaction) && !Give(purchase)) return;
    // On a full disk the purchase stays unfinished, and the store delivers it again.
    if (Storage().Flush()) TheProductStore()->Finish(purchase.transaction);
}

// Purchases that this version doesn't know or has no contents for stay unfinished too.
bool IAPControler::Give(const StorePurchase& purchase) {
    const Product* product = FindProduct(purchase.product);
    if (!product || IsEmpty(ContentsOf(product->pack))) {
        LogError("Error no product ! " + purchase.product);
        return false;
    }
    bool isAwaited = pendingButton && pendingProduct == purchase.product;
    if (isAwaited) pendingButton = nullptr;
    Storage().Batch([&] {
        PendingRewards pending;
        Reward reward = Grant::Deliver(*product, purchase.transaction, pending);
        if (!isAwaited) pending.Grant();
        GroupRewardIAP::Pack(reward, std::move(pending));
    });
    TheSocialAnalytics()->Event("Purchase", Json::Object{{"price", product->ownPrice},
                                                         {"currency", purchase.currency},
                                                         {"id", purchase.product},
                                                         {"title", purchase.title}});
    if (isAwaited) GroupRewardIAP::Open();
    else NotificationCenter.PostNotification("ParcelWaits");
    return true;
}

void IAPControler::OnPurchaseFailed(const std::string& product) {
    LoadingIAP::Hide();
    pendingButton = nullptr;
    Log("OnPurchaseFailed: FAIL. Product: '" + product + "'");
    if (!GameConstan.HasInternet()) AppHooks.ShowNoInternet();
}
