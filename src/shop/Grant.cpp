#include "shop/Grant.h"

#include <algorithm>
#include <charconv>

#include "app/MyFirebaseTracking.h"
#include "platform/base/Json.h"
#include "platform/device/Device.h"
#include "platform/store/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/NotificationCenter.h"
#include "state/Outside.h"
#include "state/UserDataUtils.h"

namespace {
// The latest transactions that were delivered. The store repeats only unfinished purchases, so few of them are ever needed.
// The list belongs to the saved game: after a switch to an older game, the player gets the purchases that it lacks.
constexpr const char* Given = "GivenPurchases";
constexpr size_t Remembered = 1000;
// Must be fewer: a game that has forgotten a transaction would get its purchase again.
constexpr size_t BroughtAlong = 200;

void Note(const std::string& transaction) {
    Json::List all = Json::Parse(Store().GetString(Given)).Items();
    all.emplace_back(transaction);
    if (all.size() > Remembered) all.erase(all.begin());
    UserDataUtils::SetString(Given, Json(all).Write());
}

void Owe(const Prize& prize, OwedPrizes& owed) {
    Store().Batch([&] {
        Note(prize.transaction);
        owed.Owe(prize);
    });
}

void NoteContents(const std::string& product, const Prize& prize) {
    Json::List all = Json::Parse(Store().GetString(Grant::Bought)).Items();
    all.emplace_back(Json::Object{{"product", product}, {"prize", prize.Noted()}});
    if (all.size() > BroughtAlong) all.erase(all.begin());
    UserDataUtils::SetString(Grant::Bought, Json(all).Write());
}

std::string Shortest(float number) {  // "5", "12.5"
    std::array<char, 32> text{};
    return {text.data(), std::to_chars(text.data(), text.data() + text.size(), number).ptr};
}

void SetMoney(int price) {
    Outside.LogAppEvent("BuyIAP_" + TheDevice().AppVersion(), price);
    Outside.LogAppEvent("Total_revenue_" + GameSetting.strVersion, price);
    float spent = Store().GetFloat("Money") + static_cast<float>(price);
    UserDataUtils::SetFloat("Money", spent);
    std::string buyer = spent == 0 ? "KM" : (spent < 10 ? "PUR_" : "VIPC") + Shortest(spent);
    UserDataUtils::SetString("VipUser", buyer);
    MyFirebaseTracking::SetUserProperties("VipUser", buyer);
    MyFirebaseTracking::SetUserProperties("Money", Shortest(spent));
}

void SetMarks(PACK_IAP pack) {
    UserDataUtils::SetString("NoAds", "OK");
    if (pack == PACK_IAP::STARTERPACK || pack == PACK_IAP::SPECIAL_OFFER)
        UserDataUtils::SetInt("Restored", 1);
    if (pack == PACK_IAP::BUNDLE1) UserDataUtils::SetInt("OpenOffer", 1);
    if (const char* bought = KindOf(pack).bought)
        UserDataUtils::SetString(bought, pack == PACK_IAP::BUNDLE1 ? "Ok" : "OK");
}

void Tell(const Product& product, const Prize& prize) {
    using namespace MyFirebaseTracking;
    TrackBuyIAP("buy_success_" + std::to_string(product.ownPrice) + "do", product.ownPrice);
    if (!product.item) return;
    int before = GemsBefore(product.pack);
    BuyItemSucessfully(product.item, product.itemName ? product.itemName : product.id, true,
                       product.itemPrice, 0, before > 0 ? before : prize.gems);
}
}  // namespace

bool Grant::IsDone(const std::string& transaction) {
    return std::ranges::count(Json::Parse(Store().GetString(Given)).Items(), Json(transaction)) > 0;
}

Prize Grant::Do(const Product& product, const std::string& transaction, OwedPrizes& owed) {
    Prize prize = ContentsOf(product.pack);
    prize.reason = "BUY_IAP", prize.desc = "PACk_" + product.id, prize.transaction = transaction;
    Store().Batch([&] {
        Owe(prize, owed);
        NoteContents(product.id, prize);
        SetMarks(product.pack);
        SetMoney(product.ownPrice);
    });
    Tell(product, prize);
    NotificationCenter.PostNotification("PackBought", static_cast<int>(product.pack));
    return prize;
}

void Grant::Forget() {
    for (const char* key : {Given, Bought}) UserDataUtils::DeleteKey(key);
}

std::vector<Prize> Grant::BringAlong(const std::string& bought) {
    std::vector<Prize> missing;
    Store().Batch([&] {
        for (const Json& one : Json::Parse(bought).Items()) {
            Prize prize = Prize::Read(one["prize"]);
            if (IsDone(prize.transaction)) continue;
            const std::string id = one["product"].Text();
            OwedPrizes owed;  // pays at the end of the iteration
            Owe(prize, owed);
            NoteContents(id, prize);
            const Product* product = FindProduct(id);
            if (product && product->pack != PACK_IAP::PIGGY_BANK)
                SetMarks(product->pack);  // this game keeps its own piggy bank
            missing.push_back(prize);
        }
    });
    return missing;
}
