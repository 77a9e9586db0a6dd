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
    SetText(*this, "price-before", 3 * booster.Price());
    SetText(*this, "saved", GameSetting._x3boost);  // the discount on three, in gems
    SetTextKey(*this, "buy-one/text-BuyBoost", "BuyBoost", {"1"});
    SetTextKey(*this, "buy-three/text-BuyBoost", "BuyBoost", {"3"});
}

void BoosterOffer::Buy(int count) {
    if (IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    const Booster& booster = OfferedBooster();
    int price = count == 1 ? booster.Price() : booster.PriceOfThree();
    auto [reason, desc] = Reason();
    // If the player has too few gems, Pay offers some instead of calling this function.
    Pay({.gems = price, .reason = reason, .desc = desc}, [&] {
        booster.Count() = booster.Count() + count;
        Use();
    });
}

void BoosterOffer::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("BuyOne", &BoosterOffer::BuyOne);
    f.Action("BuyThree", &BoosterOffer::BuyThree);
}
