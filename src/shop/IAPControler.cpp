#include "shop/IAPControler.h"

#include <utility>

#include "platform/base/Log.h"
#include "platform/services/Analytics.h"
#include "platform/services/TestStore.h"
#include "platform/storage/KeyValueStore.h"
#include "popups/UIPopup.h"
#include "shop/GroupRewardIAP.h"
#include "shop/LoadingIAP.h"
#include "shop/PriceText.h"
#include "shop/Purchases.h"
#include "shop/TestShop.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/NotificationCenter.h"
#include "state/StorePrices.h"

REGISTER_COMPONENT(IAPControler);

namespace {
// Until the balance tables are loaded, the contents of packs are unknown, so nothing may be delivered.
// GemsPackSales[1] is the number of gems in the first gem pack, B[1] the bundle of the day.
bool AreTablesLoaded() { return GameSetting.GemsPackSales[1] > 0 && GameSetting.B[1].Gem > 0; }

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
    store.onPurchaseFailed = [self = Ref(this)](auto& productId) {
        if (self) self->OnPurchaseFailed(productId);
    };
    if (auto* testStore = dynamic_cast<TestStore*>(&store)) testStore->confirm = &TestShop::Ask;
    NotificationCenter.AddObserver(*this, "NetworkStatus", [this](const Json& status) {
        if (status["online"].Bool()) InitializePurchasing();
    });
    auto connectOnceLoaded = [this] {
        if (!AreTablesLoaded()) return;
        Cancel("connect");
        InitializePurchasing();
        // The first attempt may fail, for example if a Wi-Fi login page answers instead of the app store.
        constexpr float RetrySeconds = 20;
        Every(RealSeconds(RetrySeconds), "retry", [this] { InitializePurchasing(); });
    };
    Every(RealSeconds(1), "connect", connectOnceLoaded);
}

void IAPControler::InitializePurchasing() {
    if (ArePricesKnown() || !AreTablesLoaded()) return;
    std::vector<std::string> ids;
    for (const Product& product : Products()) ids.push_back(product.id);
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
    if (LoadingIAP::IsShown()) return;  // another purchase or login is in progress
    if (!GameConstan.HasInternet() || !ArePricesKnown()) {
        InitializePurchasing();
        return AppHooks.ShowNoInternet();
    }
    pendingProduct = productId;
    pendingButton = Ref<Component>(const_cast<Component&>(button));  // a Ref can't hold a const component
    LoadingIAP::Show();
    if (const Product* product = FindProduct(productId)) Purchases::RecordOrder(*product);
    TheProductStore()->Buy(productId);
}

void IAPControler::ProcessPurchase(const StorePurchase& purchase) {
    LoadingIAP::Hide();
    if (!AreTablesLoaded())  // the game is restarting after a save conflict
        return After(RealSeconds(1), purchase.transactionId, [this, purchase] { ProcessPurchase(purchase); });
    // The app store may report a delivered purchase again. Then it only has to be finished.
    if (!Purchases::IsDelivered(purchase.transactionId) && !Deliver(purchase)) return;
    // If the disk is full, the purchase stays unfinished, and the app store reports it again.
    if (Storage().Flush()) TheProductStore()->Finish(purchase.transactionId);
}

// Returns false if this version of the game doesn't know the product or has no contents for it. Then the purchase
// stays unfinished, so that a newer version can deliver it.
bool IAPControler::Deliver(const StorePurchase& purchase) {
    const Product* product = FindProduct(purchase.productId);
    if (!product || IsEmpty(ContentsOf(product->pack))) {
        LogError("Error no product ! " + purchase.productId);
        return false;
    }
    // pendingButton is null if the player has left the screen where they tapped it.
    bool isAwaited = pendingButton && pendingProduct == purchase.productId;
    if (isAwaited) pendingButton = nullptr;
    Storage().Batch([&] {
        PendingRewards pending;
        Reward reward = Purchases::Deliver(*product, purchase.transactionId, pending);
        if (!isAwaited) pending.Grant();  // otherwise, the popup grants the reward
        GroupRewardIAP::Add(reward, std::move(pending));
    });
    TheSocialAnalytics()->LogEvent("Purchase", Json::Object{{"price", product->roundedPrice},
                                                            {"currency", purchase.currency},
                                                            {"id", purchase.productId},
                                                            {"title", purchase.title}});
    if (isAwaited) {
        GroupRewardIAP::Open();
    } else {
        NotificationCenter.PostNotification("RewardsQueued");
        // The open popup may still sell what has just arrived.
        if (UIPopup* popup = TopPopup(); popup && popup->HasOpened()) popup->OnUncovered();
    }
    return true;
}

void IAPControler::OnPurchaseFailed(const std::string& productId) {
    LoadingIAP::Hide();
    pendingButton = nullptr;
    Log("OnPurchaseFailed: FAIL. Product: '" + productId + "'");
    if (!GameConstan.HasInternet()) AppHooks.ShowNoInternet();
}
