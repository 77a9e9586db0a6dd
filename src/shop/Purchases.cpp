#include "shop/Purchases.h"

#include <algorithm>
#include <array>
#include <charconv>

#include "app/MyFirebaseTracking.h"
#include "platform/base/Json.h"
#include "platform/device/Device.h"
#include "platform/storage/KeyValueStore.h"
#include "state/AppHooks.h"
#include "state/GameSetting.h"
#include "state/LimitedOffer.h"
#include "state/NotificationCenter.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"

namespace {
// The list of the latest delivered transactions. Older transactions aren't needed, because the app store stops
// reporting a purchase when the game has confirmed it. Each saved game has its own list.
constexpr const char* DeliveredKey = "GivenPurchases";
constexpr size_t MaxTransactions = 1000;
// The purchase history must be shorter than the list of transactions: otherwise CarryOver could find a purchase
// whose transaction is forgotten, and deliver it again.
constexpr size_t MaxPurchases = 200;

void RecordTransaction(const std::string& transaction) {
    Json::List transactions = Json::Parse(Storage().GetString(DeliveredKey)).Items();
    transactions.emplace_back(transaction);
    if (transactions.size() > MaxTransactions) transactions.erase(transactions.begin());
    UserDataUtils::SetString(DeliveredKey, Json(transactions).Serialize());
}

// Stores the reward as pending, and its transaction as delivered.
void AddReward(const Reward& reward, PendingRewards& pending) {
    Storage().Batch([&] {
        RecordTransaction(reward.transaction);
        pending.Add(reward);
    });
}

// Unlike the list of transactions, the purchase history also holds what the player got, so that CarryOver can
// deliver it to another saved game.
void RecordPurchase(const std::string& product, const Reward& reward) {
    UserDataUtils::SetString(NoAdsKey, "OK");  // any purchase turns off the ads between levels
    Json::List purchases = Json::Parse(Storage().GetString(Purchases::HistoryKey)).Items();
    purchases.emplace_back(Json::Object{{"product", product}, {"prize", reward.ToJson()}});
    if (purchases.size() > MaxPurchases) purchases.erase(purchases.begin());
    UserDataUtils::SetString(Purchases::HistoryKey, Json(purchases).Serialize());
}

// Not synced, because the order was placed with the app store of this device.
std::string OrderKey(const Product& product) { return "Ordered_" + product.id; }

Reward OrderedContents(const Product& product) {
    const Reward current = ContentsOf(product.pack);
    const std::string order = Storage().GetString(OrderKey(product));
    if (order.empty()) return current;  // for example after reinstalling the game
    Reward ordered = Reward::FromJson(Json::Parse(order));
    // Since the order, wins may have added gems to the piggy bank, which ends now.
    ordered.gems = std::max(ordered.gems, current.gems);
    return ordered;
}

std::string ToShortString(float number) {  // "5", "12.5"
    std::array<char, 32> text{};
    return {text.data(), std::to_chars(text.data(), text.data() + text.size(), number).ptr};
}

// Adds the price to the total that the player has spent (real money, stored as "Money"), and updates their buyer
// group ("VipUser").
void SetMoney(int price) {
    AppHooks.LogAppEvent("BuyIAP_" + TheDevice().AppVersion(), price);
    AppHooks.LogAppEvent("Total_revenue_" + GameSetting.strVersion, price);
    float spent = Storage().GetFloat("Money") + static_cast<float>(price);
    UserDataUtils::SetFloat("Money", spent);
    // "PUR_5" or "VIPC12", with the total spent; "KM" if all purchases so far were free.
    std::string buyerGroup = spent == 0 ? "KM" : (spent < 10 ? "PUR_" : "VIPC") + ToShortString(spent);
    UserDataUtils::SetString(BuyerGroupKey, buyerGroup);
    MyFirebaseTracking::SetUserProperties("VipUser", buyerGroup);
    MyFirebaseTracking::SetUserProperties("Money", ToShortString(spent));
}

void MarkAsBought(PACK_IAP pack) {
    if (pack == PACK_IAP::STARTERPACK || pack == PACK_IAP::SPECIAL_OFFER)
        UserDataUtils::SetInt("Restored", 1);  // never read by the game
    if (pack == PACK_IAP::BUNDLE1) LimitedOffer::Drop();
    // The bundle's "Ok" means the same as "OK". Only for the piggy bank, "Ok" would mean "expired".
    if (const char* key = PackInfoOf(pack).boughtKey)
        UserDataUtils::SetString(key, pack == PACK_IAP::BUNDLE1 ? "Ok" : "OK");
}

void TrackPurchase(const Product& product, const Reward& reward) {
    using namespace MyFirebaseTracking;
    // The event is called "buy_success_5do" for a price of 5.
    TrackBuyIAP("buy_success_" + std::to_string(product.roundedPrice) + "do", product.roundedPrice);
    if (!product.analyticsItem) return;
    int gemsWithoutBonus = GemsWithoutBonus(product.pack);
    BuyItemSucessfully(product.analyticsItem, product.analyticsName ? product.analyticsName : product.id,
                       /*isPremium=*/true, product.analyticsPrice, /*offer=*/0,
                       gemsWithoutBonus > 0 ? gemsWithoutBonus : reward.gems);
}
}  // namespace

bool Purchases::IsDelivered(const std::string& transaction) {
    return std::ranges::count(Json::Parse(Storage().GetString(DeliveredKey)).Items(), Json(transaction)) > 0;
}

void Purchases::RecordOrder(const Product& product) {
    Storage().SetString(OrderKey(product), ContentsOf(product.pack).ToJson().Serialize());
}

Reward Purchases::Deliver(const Product& product, const std::string& transaction, PendingRewards& pending) {
    Reward reward = OrderedContents(product);
    // "PACk_" is a value for analytics, so its odd spelling stays.
    reward.reason = "BUY_IAP";
    reward.desc = "PACk_" + product.id;
    reward.transaction = transaction;
    Storage().Batch([&] {
        AddReward(reward, pending);
        RecordPurchase(product.id, reward);
        Storage().DeleteKey(OrderKey(product));
        MarkAsBought(product.pack);
        SetMoney(product.roundedPrice);
    });
    TrackPurchase(product, reward);
    NotificationCenter.PostNotification("PackBought", static_cast<int>(product.pack));
    return reward;
}

void Purchases::ClearHistory() {
    for (const char* key : {DeliveredKey, HistoryKey}) UserDataUtils::DeleteKey(key);
}

std::vector<Reward> Purchases::CarryOver(const std::string& history) {
    std::vector<Reward> missing;
    Storage().Batch([&] {
        for (const Json& purchase : Json::Parse(history).Items()) {
            Reward reward = Reward::FromJson(purchase["prize"]);
            if (IsDelivered(reward.transaction)) continue;
            const std::string id = purchase["product"].Text();
            PendingRewards pending;  // grants the reward at the end of the iteration
            AddReward(reward, pending);
            RecordPurchase(id, reward);
            const Product* product = FindProduct(id);
            // This saved game keeps its own piggy bank, which may still be for sale.
            if (product && product->pack != PACK_IAP::PIGGY_BANK) MarkAsBought(product->pack);
            missing.push_back(reward);
        }
    });
    return missing;
}
