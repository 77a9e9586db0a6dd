#include "shop/TimedSale.h"

#include <algorithm>
#include <cstdint>
#include <string>

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/StorePrices.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
bool Always() { return true; }
bool Never() { return false; }
int DefaultHours() { return 75; }
template <int kit>
int KitHours() {
    return GameSetting.P[kit].TimeSale;
}
// Nothing writes the storage key "ControllSaleof_Pack…", so it always reads as 0. A kit can therefore go on sale
// again if its SaleOffer isn't 0.
template <int kit>
bool CanKitRestart() {
    return GameSetting.P[kit].SaleOffer != Storage().GetInt("ControllSaleof_Pack" + std::to_string(kit));
}

struct Sale {
    PACK_IAP pack;
    const char* endKey;    // storage key of the time when the sale ends
    int (*hours)();        // how long the sale lasts
    bool (*canRestart)();  // whether the pack goes on sale again after the sale has ended

    int64_t DurationSeconds() const { return int64_t{3600} * hours(); }
};
constexpr Sale Sales[]{
    {PACK_IAP::BUNDLE1, "COUNT_DOWN_TIMER_LIMIDTED_OFFER", DefaultHours, Always},
    {PACK_IAP::STARTERPACK, "COUNT_DOWN_TIMER_STARTERPACK", DefaultHours, Never},
    {PACK_IAP::SPECIAL_OFFER, "COUNT_DOWN_TIMER_SPECIAL_OFFER", DefaultHours, Never},
    {PACK_IAP::STARTERKIT1, "CountDownSPKit1", KitHours<1>, CanKitRestart<1>},
    {PACK_IAP::STARTERKIT2, "CountDownSPKit2", KitHours<2>, CanKitRestart<2>},
};

const Sale* FindSale(PACK_IAP pack) {  // null if the pack can't be on sale now
    auto sale = std::ranges::find(Sales, pack, &Sale::pack);
    return sale == std::end(Sales) || !ArePricesKnown() || WasBought(pack) ? nullptr : sale;
}
}  // namespace

int TimedSale::SecondsLeft(PACK_IAP pack) {
    const Sale* sale = FindSale(pack);
    return sale ? SecondsUntilEnd(sale->endKey, sale->DurationSeconds()) : 0;
}

int TimedSale::StartIfDueAndGetSecondsLeft(PACK_IAP pack) {
    const Sale* sale = FindSale(pack);
    if (!sale) return 0;
    bool hasStartedBefore = Storage().HasKey(sale->endKey);
    if (!hasStartedBefore || (SecondsLeft(pack) == 0 && sale->canRestart()))
        UserDataUtils::SetString(sale->endKey, (Now() + sale->DurationSeconds()).ToString());
    return SecondsLeft(pack);
}

int FullPricePercent(PACK_IAP pack) {
    float full = getIAPPriceInt(ProductOf(pack).id),
          reduced = getIAPPriceInt(ProductOf(pack, /*reduced=*/true).id);
    if (reduced <= 0 || full <= reduced) return 0;
    int percentOfReduced = static_cast<int>(full / reduced * 100);
    return (percentOfReduced + 4) / 5 * 5;  // rounded up to a multiple of 5
}
