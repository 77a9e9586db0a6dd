#include "app/Pay.h"

#include <algorithm>

#include "app/MyFirebaseTracking.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Input.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"

namespace {
void OfferConversion(const Price& price, const std::function<void()>& grant) {
    // If the player agrees, the callback gets the coins and gems to pay in place of `price.coins`.
    AppHooks.OfferConversion(price.coins, [price, grant](int coins, int gems) {
        Price newPrice = price;
        newPrice.coins = coins;
        newPrice.gems = std::max(0, price.gems) + gems;
        Pay(newPrice, grant);
    });
}
}  // namespace

void Pay(const Price& price, const std::function<void()>& grant) {
    int coins = std::max(0, price.coins), gems = std::max(0, price.gems);
    if ((coins || gems) && TheInput().isStrayTap) return;
    // Without a price, nothing is missing, even if a damaged save has a negative balance.
    if (int missing = gems - GameConstan.GetGem(); gems > 0 && missing > 0)
        return AppHooks.OfferGems(missing);
    if (coins > 0 && coins > GameConstan.GetCoin()) return OfferConversion(price, grant);
    Storage().Batch([&] {
        // Despite their names, these functions also take the gems and coins. `false`: the wallets are redrawn below.
        if (gems || price.reportsZeroAmounts)
            MyFirebaseTracking::TrackGemChange(price.reason, price.desc, price.detail, -gems, false);
        if (coins || price.reportsZeroAmounts)
            MyFirebaseTracking::TrackCoinChange(price.reason, price.desc, price.detail, -coins, false);
        grant();
    });
    AppHooks.RedrawTopBarMap();
    AppHooks.RedrawMiniTopbar();
}
