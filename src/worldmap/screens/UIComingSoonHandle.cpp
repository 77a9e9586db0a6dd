/*
 * Checks an e-mail address and the player's consent, sends the address with some player data, and
 * hands out a gift for subscribing. Nothing is sent or stored until both checks pass and there is
 * a connection. The subscription and the pending gift are then saved together, and the reward
 * popup takes over the gift once this one has closed. The other button leads to a web page and
 * skips all of this.
 */
#include "worldmap/screens/UIComingSoonHandle.h"

#include <memory>
#include <regex>
#include <string>
#include <utility>

#include "app/AudioManage.h"
#include "app/DataAnanlytics.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/scene/FieldList.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/TextInput.h"
#include "platform/widgets/Toggle.h"
#include "popups/Parts.h"
#include "popups/RewardPopup.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/StoredKeys.h"

REGISTER_COMPONENT(UIComingSoonHandle);

namespace {
// The whole text must match, though spaces around the address are allowed. The part after the last
// dot needs two to five word characters: "com" passes, "c" doesn't. The pattern is static because
// building a regex is slow.
bool IsValidEmail(const std::string& text) {
    static const std::regex pattern(R"(\s*[\w-]+(\.[\w-]+)*@([\w-]+\.)+\w{2,5}\s*)");
    return std::regex_match(text, pattern);
}
}  // namespace

void UIComingSoonHandle::OnShow() { inputField->SetValue(GameData.UserFacebookEmail()); }

void UIComingSoonHandle::ValidateEmail() {
    ShowPart(*this, "mark-cross", !IsValidEmail(inputField->Value()));
}

// The gems are granted only once, because this screen doesn't open for subscribers.
void UIComingSoonHandle::OnClickSubscribe() {
    // Without this check, a second tap during closing would send the data and add the gift again.
    if (IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    // Both crosses are updated before the function returns, so the player sees both problems after
    // one tap.
    ValidateEmail();
    ShowPart(*this, "consent-cross", !toggleAccept->IsOn());
    if (!IsValidEmail(inputField->Value()) || !toggleAccept->IsOn()) return;
    // Stops before anything is sent or saved, so the player can simply tap again once online.
    if (!GameConstan.HasInternet()) return AppHooks.ShowNoInternet();
    DataAnanlytics::OnSaveUserData({.email = inputField->Value(),
                                    .level = GameData.OnGetLevel(),
                                    .coins = GameConstan.GetCoin(),
                                    .gems = GameConstan.GetGem(),
                                    .device = TheDevice().SystemInfo(),
                                    // The default, "KM", stands for players who have bought nothing.
                                    .typeUser = Storage().GetString(BuyerGroupKey, "KM")},
                                   *this);
    const Reward gift{.gems = 5, .reason = "COMING_SOON"};
    // Shared, because the gift must outlive this function until onClosed runs. The closure can
    // still be copied, and it can move the reward out without being mutable, since only the object
    // behind the pointer changes.
    auto pending = std::make_shared<PendingRewards>();
    // One write for both, so that a subscription can't be stored without its gift, or the gift
    // without the subscription.
    Storage().Batch([&] {
        GameData.SubscribeToNewsletter();
        pending->Add(gift);
    });
    onClosed = [gift, pending] { RewardPopup::Open(gift, std::move(*pending)); };
    HidePopup();
}

// Unlike OnClickSubscribe, only opens the newsletter's page in the browser.
void UIComingSoonHandle::OnClickSubscribeButton() {
    AudioManage::PlayButtonNormalClick();
    TheDevice().OpenLink(TheSettings().newsletterLink);
    HidePopup();
}

void UIComingSoonHandle::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("inputField", inputField);
    f("toggleAccept", toggleAccept);
    f.Action("ValidateEmail", &UIComingSoonHandle::ValidateEmail);
    f.Action("OnClickSubscribe", &UIComingSoonHandle::OnClickSubscribe);
    f.Action("OnClickSubscribeButton", &UIComingSoonHandle::OnClickSubscribeButton);
}
