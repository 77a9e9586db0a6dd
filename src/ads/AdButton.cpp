/*
 * Turns a tap on this node into the ad named by the scene, or into a tooltip once the limit is
 * used up.
 */
#include "ads/AdButton.h"

#include "ads/AdOffer.h"
#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Button.h"
#include "popups/Tooltip.h"
#include "state/AdLimits.h"

REGISTER_COMPONENT(AdButton);

void AdButton::Fields(FieldList& f) { f("offer", offer); }

void AdButton::OnCreate() {
    // A misspelt `offer` goes unnoticed until a tap, when WatchRewardedAd() throws.
    node().Add<Button>().OnClick.Set([this] {
        AudioManage::PlayButtonClick();
        // Scenes use this button only for the shop's offers.
        if (ShopAdLimit.Remaining() > 0) WatchRewardedAd(offer);
        else ShowTooltip(Translate("WatchLimit"), node());
    });
}
