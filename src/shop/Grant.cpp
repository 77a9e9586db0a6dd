/*
 * Turns a reported purchase into a prize owed to the player and remembers it in two stored lists:
 * transaction ids, which stop a second delivery, and products with their prizes, from which
 * another saved game can catch up. Deliver handles a new purchase, CarryOver the purchases of a
 * game being given up; both go through Owe and RecordPurchase. Callers of Deliver must ask IsDone
 * first, because Deliver does not check. Stored changes are batched, and Deliver posts PackBought
 * only after its batch.
 */
#include "shop/Grant.h"

#include <algorithm>
#include <charconv>

#include "app/MyFirebaseTracking.h"
#include "platform/base/Json.h"
#include "platform/device/Device.h"
#include "platform/storage/KeyValueStore.h"
#include "state/AppHooks.h"
#include "state/GameSetting.h"
#include "state/NotificationCenter.h"
#include "state/UserDataUtils.h"

namespace {
// The latest transactions that were delivered. The store repeats only unfinished purchases, so few of them are ever needed.
// The list belongs to the saved game: after a switch to an older game, the player gets the purchases that it lacks.
constexpr const char* DeliveredKey = "GivenPurchases";
constexpr size_t MaxTransactions = 1000;
// Must be fewer: a game that has forgotten a transaction would get its purchase again.
constexpr size_t MaxPurchases = 200;

void RecordTransaction(const std::string& transaction) {
    Json::List transactions = Json::Parse(Storage().GetString(DeliveredKey)).Items();
    transactions.emplace_back(transaction);
    if (transactions.size() > MaxTransactions) transactions.erase(transactions.begin());
    UserDataUtils::SetString(DeliveredKey, Json(transactions).Write());
}

void Owe(const Prize& prize, OwedPrizes& owed) {
    // The id and the debt belong in one batch: an id saved alone would make IsDone report a prize
    // that was never paid, and a debt saved alone would be owed again at the next report.
    Storage().Batch([&] {
        RecordTransaction(prize.transaction);
        owed.Owe(prize);
    });
}

void RecordPurchase(const std::string& product, const Prize& prize) {
    Json::List purchases = Json::Parse(Storage().GetString(Grant::BoughtKey)).Items();
    // The prize is stored as it was sold, together with its transaction, which CarryOver needs for
    // IsDone.
    purchases.emplace_back(Json::Object{{"product", product}, {"prize", prize.ToJson()}});
    if (purchases.size() > MaxPurchases) purchases.erase(purchases.begin());
    UserDataUtils::SetString(Grant::BoughtKey, Json(purchases).Write());
}

std::string ShortText(float number) {  // "5", "12.5"
    std::array<char, 32> text{};
    // to_chars writes no terminating null, so the end pointer it returns sets the length.
    return {text.data(), std::to_chars(text.data(), text.data() + text.size(), number).ptr};
}

void SetMoney(int price) {
    AppHooks.LogAppEvent("BuyIAP_" + TheDevice().AppVersion(), price);
    AppHooks.LogAppEvent("Total_revenue_" + GameSetting.strVersion, price);
    float spent = Storage().GetFloat("Money") + static_cast<float>(price);
    UserDataUtils::SetFloat("Money", spent);
    // Only a total of 0 gives the bare KM. With 4 already spent, a price of 5 gives PUR_9; another
    // 5 gives VIPC14.
    std::string buyer = spent == 0 ? "KM" : (spent < 10 ? "PUR_" : "VIPC") + ShortText(spent);
    UserDataUtils::SetString("VipUser", buyer);
    MyFirebaseTracking::SetUserProperties("VipUser", buyer);
    MyFirebaseTracking::SetUserProperties("Money", ShortText(spent));
}

void SetFlags(PACK_IAP pack) {
    UserDataUtils::SetString("NoAds", "OK");
    if (pack == PACK_IAP::STARTERPACK || pack == PACK_IAP::SPECIAL_OFFER)
        UserDataUtils::SetInt("Restored", 1);
    if (pack == PACK_IAP::BUNDLE1) UserDataUtils::SetInt("OpenOffer", 1);
    if (const char* key = KindOf(pack).boughtKey)
        UserDataUtils::SetString(key, pack == PACK_IAP::BUNDLE1 ? "Ok" : "OK");
}

void TrackPurchase(const Product& product, const Prize& prize) {
    using namespace MyFirebaseTracking;
    TrackBuyIAP("buy_success_" + std::to_string(product.ownPrice) + "do", product.ownPrice);
    // Products without an item are tracked by the event above only.
    if (!product.item) return;
    int gemsBefore = GemsBefore(product.pack);
    BuyItemSucessfully(product.item, product.itemName ? product.itemName : product.id, true,
                       product.itemPrice, 0, gemsBefore > 0 ? gemsBefore : prize.gems);
}
}  // namespace

bool Grant::IsDone(const std::string& transaction) {
    return std::ranges::count(Json::Parse(Storage().GetString(DeliveredKey)).Items(), Json(transaction)) > 0;
}

Prize Grant::Deliver(const Product& product, const std::string& transaction, OwedPrizes& owed) {
    Prize prize = ContentsOf(product.pack);
    // Owe records prize.transaction, so it must be set before the batch.
    prize.reason = "BUY_IAP", prize.desc = "PACk_" + product.id, prize.transaction = transaction;
    Storage().Batch([&] {
        Owe(prize, owed);
        RecordPurchase(product.id, prize);
        SetFlags(product.pack);
        SetMoney(product.ownPrice);
    });
    TrackPurchase(product, prize);
    NotificationCenter.PostNotification("PackBought", static_cast<int>(product.pack));
    return prize;
}

void Grant::ClearRecord() {
    // Both lists go together: leftover ids would make CarryOver skip purchases that the next game
    // never received.
    for (const char* key : {DeliveredKey, BoughtKey}) UserDataUtils::DeleteKey(key);
}

std::vector<Prize> Grant::CarryOver(const std::string& purchases) {
    std::vector<Prize> missing;
    Storage().Batch([&] {
        for (const Json& purchase : Json::Parse(purchases).Items()) {
            Prize prize = Prize::FromJson(purchase["prize"]);
            if (IsDone(prize.transaction)) continue;
            const std::string id = purchase["product"].Text();
            OwedPrizes owed;  // pays at the end of the iteration
            Owe(prize, owed);
            RecordPurchase(id, prize);
            // The prize comes from the record, so it is owed even if the product is no longer
            // known; only the flags need the product.
            const Product* product = FindProduct(id);
            if (product && product->pack != PACK_IAP::PIGGY_BANK)
                SetFlags(product->pack);  // this game keeps its own piggy bank
            missing.push_back(prize);
        }
    });
    return missing;
}
