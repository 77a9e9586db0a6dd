/*
 * Fills in the price labels and sells one booster or three. The derived screen names the booster
 * and the analytics reason; once Pay runs the callback, the stock grows and the derived screen
 * uses one booster from it.
 */
#include "level_ui/BoosterOffer.h"

#include "app/AudioManage.h"
#include "app/Pay.h"
#include "platform/scene/FieldList.h"
#include "popups/Parts.h"
#include "state/GameSetting.h"

void BoosterOffer::ShowPrices() {
    const Booster& booster = OfferedBooster();
    SetText(*this, "price-one", booster.Price());
    SetText(*this, "price-three", booster.PriceOfThree());
    SetText(*this, "price-before", 3 * booster.Price());  // the price of three without the discount
    SetText(*this, "saved", GameSetting._x3boost);        // the discount in gems
    SetTextKey(*this, "buy-one/text-BuyBoost", "BuyBoost", {"1"});
    SetTextKey(*this, "buy-three/text-BuyBoost", "BuyBoost", {"3"});
}

void BoosterOffer::Buy(int count) {  // 1 or 3
    // A tap during the closing animation must not buy again.
    if (IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    const Booster& booster = OfferedBooster();
    int price = count == 1 ? booster.Price() : booster.PriceOfThree();
    auto [reason, desc] = AnalyticsReason();
    Pay({.gems = price, .reason = reason, .desc = desc}, [self = Ref(this), &booster, count] {
        booster.Count() = booster.Count() + count;  // the assignment stores the new number
        // The stock is raised first because UseBooster() spends from it: with none owned, buying
        // three leaves two. If the screen is gone by now, the boosters are still credited, just
        // not used.
        if (self) self->UseBooster();
    });
}

void BoosterOffer::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("BuyOne", &BoosterOffer::BuyOne);
    f.Action("BuyThree", &BoosterOffer::BuyThree);
}
