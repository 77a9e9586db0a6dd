/*
 * Runs limited-time sales from a fixed table that gives each pack a storage key, a length and a
 * restart rule. Only the end time is stored, so the time left follows from the clock. Look writes
 * that time when a sale is due, while Now only reads it. Both treat a pack as not on sale while
 * prices are unknown or once it was bought.
 */
#include "shop/SaleWindow.h"

#include <algorithm>

#include "platform/store/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/StorePrices.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
bool Always() { return true; }
bool Never() { return false; }
int ThreeDays() { return 75; }
template <int kit>
int KitHours() {
    return GameSetting.P[kit].TimeSale;
}
template <int kit>
bool KitAgain() {
    return GameSetting.P[kit].SaleOffer != Store().GetInt("ControllSaleof_Pack" + std::to_string(kit));
}

struct Sale {
    PACK_IAP pack;
    const char* end;  // key of its end time
    int (*hours)();
    bool (*again)();  // whether it may start again after it has ended
};
constexpr Sale Sales[]{
    {PACK_IAP::BUNDLE1, "COUNT_DOWN_TIMER_LIMIDTED_OFFER", ThreeDays, Always},
    {PACK_IAP::STARTERPACK, "COUNT_DOWN_TIMER_STARTERPACK", ThreeDays, Never},
    {PACK_IAP::SPECIAL_OFFER, "COUNT_DOWN_TIMER_SPECIAL_OFFER", ThreeDays, Never},
    {PACK_IAP::STARTERKIT1, "CountDownSPKit1", KitHours<1>, KitAgain<1>},
    {PACK_IAP::STARTERKIT2, "CountDownSPKit2", KitHours<2>, KitAgain<2>},
};

const Sale* Find(PACK_IAP pack) {  // null if the pack can't be on sale now
    auto sale = std::ranges::find(Sales, pack, &Sale::pack);
    return sale == std::end(Sales) || !ArePricesKnown() || WasBought(pack) ? nullptr : sale;
}
}  // namespace

int SaleWindow::Now(PACK_IAP pack) {
    const Sale* sale = Find(pack);
    return sale ? SecondsToEnd(sale->end) : 0;
}

int SaleWindow::Look(PACK_IAP pack) {
    const Sale* sale = Find(pack);
    if (!sale) return 0;
    // For 75 hours, `lasts` is 270000 seconds.
    const int64_t left = SecondsToEnd(sale->end), lasts = int64_t{3600} * sale->hours();
    bool isTooLong = left > lasts;  // the clock was ahead when it began
    // The key remains after a sale ends, which is what keeps a pack with Never from starting a
    // second one.
    if (!Store().HasKey(sale->end) || isTooLong || (left == 0 && sale->again()))
        UserDataUtils::SetString(sale->end, (::Now() + lasts).Text());
    return Now(pack);
}

int ValuePercent(PACK_IAP pack) {
    float full = getIAPPriceInt(ProductOf(pack).id), reduced = getIAPPriceInt(ProductOf(pack, true).id);
    // Also keeps the division below from dividing by zero.
    if (reduced <= 0 || full <= reduced) return 0;
    int percent = static_cast<int>(full / reduced * 100);
    // Rounds up to a multiple of 5: prices 10 and 3 give 333, then 337 / 5 = 67, so 335.
    return (percent + 4) / 5 * 5;
}
