// Two popups that offer an ad: one in the shop, and one after the shop has closed.
#include <string>

#include "ads/AdOffer.h"
#include "ads/AllAdsController.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Input.h"
#include "popups/Parts.h"
#include "popups/SetButtonEnabled.h"
#include "popups/StrayTaps.h"
#include "state/AdLimits.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"

namespace {
std::string WithPlus(int number) { return "+" + std::to_string(number); }
}  // namespace

// Opened by a button in the shop. The player chooses whether the ad gives gems or coins.
class WarningAds : public AdOffer {
    void OnShow() override {
        SetText(*this, "reward-gem/number", WithPlus(GameSetting.GemsWatchShop));
        SetText(*this, "reward-coin/number", WithPlus(GameSetting.CoinsWatchShop));
        if (ShopAdLimit.Remaining() > 0) return;
        SetTextKey(*this, "text-WatchContent", "WatchLimit");
        for (const char* button : {"watch-gem", "watch-coin"}) SetButtonEnabled(Part(*this, button), false);
    }
};
REGISTER_COMPONENT(WarningAds);

// Opens by itself after the shop has closed. Despite its name, it sells nothing.
class IAPAds : public AdOffer {
    void OnShow() override { SetText(*this, "reward-gem/number", WithPlus(GameSetting.IAPAds_Gem)); }
};
REGISTER_COMPONENT(IAPAds);

// Players close the shop because they want to do something else. So the offer waits a moment, and longer while a
// finger is on the screen. It is dropped if the player is busy by then.
class DelayedAdOffer : public Component {
    void OnStart() override { Run(Offer()); }

    Task Offer() {
        constexpr float IdleSeconds = 1.5f;
        do {
            co_await RealSeconds(IdleSeconds);
        } while (TheInput().IsDown());
        // If a tap opens another popup while the offer is still opening, the offer closes.
        if (!AllAdsController::IsPlayerBusy())
            PassTapsWhileOpening(OpenPopup("ad-after-shop"), OutsideTap::Closes);
        node().Remove();
    }
};

void OfferAdAfterShop() {
    if (AfterShopAdLimit::Remaining() > 0 && IsPlayerOnMap())
        TheStage().Root().AddChild("after-shop").Add<DelayedAdOffer>();
}
