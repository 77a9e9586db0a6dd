#include "level_ui/BoosterOffer.h"

#include "app/AudioManage.h"
#include "app/Pay.h"
#include "platform/scene/FieldList.h"
#include "popups/Parts.h"
#include "state/GameSetting.h"

void BoosterOffer::ShowPrices() {
    const Booster& kind = Kind();
    Say(*this, "price-one", kind.Price());
    Say(*this, "price-three", kind.PriceOfThree());
    Say(*this, "price-before", 3 * kind.Price());
    Say(*this, "saved", GameSetting._x3boost);
    SayTerm(*this, "buy-one/text-BuyBoost", "BuyBoost", {"1"});
    SayTerm(*this, "buy-three/text-BuyBoost", "BuyBoost", {"3"});
}

void BoosterOffer::Buy(int number) {
    if (IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    const Booster& kind = Kind();
    int price = number == 1 ? kind.Price() : kind.PriceOfThree();
    auto [reason, desc] = Reason();
    Pay({.gems = price, .reason = reason, .desc = desc}, [&] {
        kind.Held() = kind.Held() + number;
        Use();
    });
}

void BoosterOffer::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("BuyOne", &BoosterOffer::BuyOne);
    f.Action("BuyThree", &BoosterOffer::BuyThree);
}
