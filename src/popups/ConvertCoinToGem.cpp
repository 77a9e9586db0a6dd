#include "popups/ConvertCoinToGem.h"

#include <algorithm>
#include <string>
#include <utility>

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Input.h"
#include "popups/Parts.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"

REGISTER_COMPONENT(ConvertCoinToGem);

void ConvertCoinToGem::Offer(int price, AcceptCallback onAccept) {
    auto* popup = OpenPopup<ConvertCoinToGem>("coins-short");
    if (!popup) return;
    popup->price = price;
    popup->onAccepted = std::move(onAccept);
    popup->OnUpdate();  // shows the price at once
}

ConvertCoinToGem::Payment ConvertCoinToGem::PaymentFor(int price) {
    constexpr int DefaultCoinsPerGem = 20;  // if the setting is missing or invalid
    int coinsPerGem = GameConstan.GemConvert < 1 ? DefaultCoinsPerGem : GameConstan.GemConvert;
    int coins = std::clamp(GameConstan.GetCoin(), 0, std::max(0, price)),
        missingCoins = std::max(0, price) - coins;
    int gems = missingCoins / coinsPerGem + (missingCoins % coinsPerGem > 0 ? 1 : 0);  // rounded up
    return {coins, gems};
}

// The player may receive coins while the popup is open. The button must always show the price that it charges.
void ConvertCoinToGem::OnUpdate() {
    if (IsClosing()) return;  // the player has answered, so the numbers stay as they were
    Payment payment = PaymentFor(price);
    SetText(*this, "missing-coins", "+" + std::to_string(price - payment.coins));
    SetText(*this, "number", payment.gems);  // on the button
}

void ConvertCoinToGem::OnConvert() {
    if (IsClosing() || TheInput().isStrayTap) return;
    AudioManage::PlayButtonClick();
    auto [coins, gems] = PaymentFor(price);
    // Without enough gems, the player can buy some in a popup above this one, then try again here.
    if (int missingGems = gems - GameConstan.GetGem(); missingGems > 0)
        return AppHooks.OfferGems(missingGems);
    HidePopup();
    if (auto callback = std::exchange(onAccepted, {})) callback(coins, gems);
}

void ConvertCoinToGem::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("OnConvert", &ConvertCoinToGem::OnConvert);
}
