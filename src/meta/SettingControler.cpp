#include "meta/SettingControler.h"

#include <algorithm>
#include <string>

#include "app/AudioManage.h"
#include "app/NotificationSwitch.h"
#include "meta/FeedbackMail.h"
#include "meta/GiftCode.h"
#include "meta/MorgameManage.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/scene/FieldList.h"
#include "platform/services/SocialNetwork.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Layout.h"
#include "popups/FlyToWallet.h"
#include "popups/Parts.h"
#include "popups/SetButtonEnabled.h"
#include "popups/Switches.h"
#include "popups/Tooltip.h"
#include "social/MyFacebookUtil.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"
#include "state/StoredKeys.h"
#include "state/UserDataSyncTask.h"
#include "state/UserDataUtils.h"

REGISTER_COMPONENT(SettingControler);

namespace {
constexpr int GemsForVisit = 3;  // for visiting the game's page in the social network
// On a desktop, the browser doesn't hide the game, so no event tells when the player returns from the page. The game
// waits for a fixed time instead.
constexpr float VisitSeconds = 3;

// Despite its name, isLikeFB is the key of a stored value.
bool HasVisitedPage() { return Storage().HasKey(GameConstan.isLikeFB); }

// Returns whether there is internet. If not, also shows the player a message.
bool CheckOnline() {
    if (GameConstan.HasInternet()) return true;
    AppHooks.ShowNoInternet();
    return false;
}
}  // namespace

void SettingControler::OnShow() {
    UpdateSwitches(*this);
    const std::string playerId = UserDataSyncTask.GetUserID(), version = TheDevice().AppVersion();
    // "0" means that the game server hasn't given the player an id yet.
    if (playerId == "0") SetTextKey(*this, "player-id", "SetVersion", {version});
    else SetTextKey(*this, "player-id", "SetPlayer", {playerId, version});
    OnUncovered();
}

// Called by OnShow, and when a popup above has closed: the player may have logged in or used the gift code there.
void SettingControler::OnUncovered() {
    UpdateButtons();
    DataAnanlytics::OnCheckGiftCode(TheDevice().Id(), *this, [this](auto& codes) {
        hasGiftCode = codes && GiftCode::FirstUsable(*codes);
        UpdateButtons();
    });
}

void SettingControler::UpdateButtons() {
    ShowPart(*this, "button-account", TheSocialNetwork() != nullptr);
    SetTextKey(*this, "text-SetAccount", MyFacebookUtil::IsLoginFB() ? "NavFriends" : "SetAccount");
    ShowPart(*this, "button-rate", !Storage().HasKey(RatedKey));
    ShowPart(*this, "button-more-games", MorgameManage::HasGames());
    ShowPart(*this, "button-gift-code", hasGiftCode);
    ShowPart(*this, "like-gift", !HasVisitedPage());
    SetButtonEnabled(Part(*this, "button-like"), !HasVisitedPage(), ButtonColour::Orange);

    Node& buttons = Part(*this, "buttons");
    auto shownCount = static_cast<int>(std::ranges::count_if(buttons.Children(), &Node::IsSelfActive));
    buttons.Get<Layout>()->columns = shownCount <= 3 ? shownCount : (shownCount + 1) / 2;  // one row, or two
}

// ---- Switches ----

void SettingControler::SettingSound() {
    AudioManage::PlayButtonNormalClick();
    AudioManage::SettingSound(!AudioManage::IsSoundOn());
    UpdateSwitches(*this);
}

void SettingControler::SettingMusic() {
    AudioManage::PlayButtonNormalClick();
    AudioManage::SettingMusic(!AudioManage::IsMusicOn());
    UpdateSwitches(*this);
}

void SettingControler::SettingNotifi() {
    AudioManage::PlayButtonNormalClick();
    ToggleNotifications();
    UpdateSwitches(*this);
}

// ---- Links ----

void SettingControler::OnSelectLanguage() {
    AudioManage::PlayButtonNormalClick();
    OpenPopup("language");
}

void SettingControler::OpenAccount() {
    AudioManage::PlayButtonClick();
    if (CheckOnline()) OpenPopup(MyFacebookUtil::FriendsPopupName());
}

void SettingControler::RateUs() {
    AudioManage::PlayButtonClick();
    if (!CheckOnline()) return;
    if (TheDevice().OpenLink(TheSettings().storeLink)) UserDataUtils::SetString(RatedKey, "OK");
    UpdateButtons();
}

void SettingControler::SendEmail() {
    AudioManage::PlayButtonClick();
    if (!CheckOnline() || TheDevice().OpenLink(FeedbackMailLink())) return;
    // Without a mail program, the player needs the address.
    ShowTooltip(TheSettings().supportAddress, Part(*this, "button-feedback"));
}

void SettingControler::LogoutFB() {
    if (IsClosing() || HasVisitedPage() || !CheckOnline()) return;
    AudioManage::PlayButtonNormalClick();
    if (!TheDevice().OpenLink(TheSettings().pageLink)) {
        ShowTooltip(Translate("Retry"), Part(*this, "button-like"));
        return;
    }
    Storage().Batch([this] {
        UserDataUtils::SetInt(GameConstan.isLikeFB, 1);
        visitReward.Add({.gems = GemsForVisit, .reason = "LIKE_PAGE"});
    });
    UpdateButtons();
    Run(RewardVisit());
}

Task SettingControler::RewardVisit() {
    co_await RealSeconds(VisitSeconds);
    ShowPart(*this, "mini-top-bar", true);
    co_await RealSeconds(0.5f);  // the wallet slides in
    float flightSeconds =
        FlyToWallet({.gems = GemsForVisit}, Part(*this, "button-like").CanvasPosition(), node());
    co_await RealSeconds(flightSeconds);
    visitReward.Grant();
}

void SettingControler::OpenPrivacyPolicy() {
    AudioManage::PlayButtonNormalClick();
    if (!TheDevice().OpenLink(TheSettings().privacyLink))
        ShowTooltip(Translate("Retry"), Part(*this, "privacy-link"));
}

void SettingControler::OnClickButtonGiftCode() {
    AudioManage::PlayButtonClick();
    if (CheckOnline()) OpenPopup("gift-code");
}

void SettingControler::ShowMorgame() {
    AudioManage::PlayButtonNormalClick();
    OpenPopup("more-games");
}

void SettingControler::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("SettingSound", &SettingControler::SettingSound);
    f.Action("SettingMusic", &SettingControler::SettingMusic);
    f.Action("SettingNotifi", &SettingControler::SettingNotifi);
    f.Action("OnSelectLanguage", &SettingControler::OnSelectLanguage);
    f.Action("OpenAccount", &SettingControler::OpenAccount);
    f.Action("RateUs", &SettingControler::RateUs);
    f.Action("SendEmail", &SettingControler::SendEmail);
    f.Action("LogoutFB", &SettingControler::LogoutFB);
    f.Action("OpenPrivacyPolicy", &SettingControler::OpenPrivacyPolicy);
    f.Action("OnClickButtonGiftCode", &SettingControler::OnClickButtonGiftCode);
    f.Action("ShowMorgame", &SettingControler::ShowMorgame);
}
