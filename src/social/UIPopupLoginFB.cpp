#include "social/UIPopupLoginFB.h"

#include <string>

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/storage/KeyValueStore.h"
#include "popups/FlyToWallet.h"
#include "popups/Parts.h"
#include "popups/SetButtonEnabled.h"
#include "shop/LoadingIAP.h"
#include "social/MyFacebookUtil.h"
#include "social/SceneSyncDataController.h"
#include "social/UserDataSyncBehavior.h"
#include "state/AppHooks.h"
#include "state/ConnectDB.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"

REGISTER_COMPONENT(UIPopupLoginFB);

void UIPopupLoginFB::OnShow() {
    ConnectDB.LoadRewardLoginFB();  // sets FB_RewardGem and FB_RewardHeart
    // The texts are "{0} gems" and "{0} min of Endless Hearts".
    SetTextKey(*this, "text-F32", "F32", {std::to_string(GameSetting.FB_RewardGem)});
    SetTextKey(*this, "text-F33", "F33", {std::to_string(GameSetting.FB_RewardHeart)});
    // The key exists if the player has already had the gift.
    ShowPart(*this, "first-gift", !Storage().HasKey(MyFacebookUtil::GiftTakenKey));
}

void UIPopupLoginFB::OnClose() { LoadingIAP::Hide(); }

void UIPopupLoginFB::LoginFB() {
    if (isClickConnectFB || IsClosing()) return;  // already logging in, or done
    AudioManage::PlayButtonNormalClick();
    if (!GameConstan.HasInternet()) return AppHooks.ShowNoInternet();
    isClickConnectFB = true;
    MyFacebookUtil::Instance()->DoLoginFB([self = Ref(this)](bool succeeded) {
        // If FinishLogin() doesn't get to the gift, the next start of the game grants it.
        if (succeeded) MyFacebookUtil::MarkLoginGiftDue();
        if (!self) return;
        if (succeeded) self->Run(self->FinishLogin());
        else self->isClickConnectFB = false;
    });
}

// If the game server offers a saved game from another device, the player chooses first. The restart after the choice
// then grants the gift, unless the chosen game has already had it.
Task UIPopupLoginFB::FinishLogin() {
    constexpr float MaxWaitSeconds = 5;
    auto sync = UserDataSyncBehavior::Instance();
    SetButtonEnabled(Part(*this, "button-login"), false);
    // Despite its name, this progress bar is also for logins.
    LoadingIAP::Show();
    for (float waited = 0; waited < MaxWaitSeconds && sync && sync->IsRequestPending(); waited += 0.1f)
        co_await RealSeconds(0.1f);
    LoadingIAP::Hide();
    if (UserDataSyncBehavior::IsServerSaveOffered()) co_return SceneSyncDataController::Open();
    if (MyFacebookUtil::AddLoginGift(gift)) {
        float flightSeconds =
            FlyToWallet({.gems = GameSetting.FB_RewardGem}, Part(*this, "gift-gems").CanvasPosition(), node());
        co_await RealSeconds(flightSeconds);
        gift.Grant();
        co_await RealSeconds(0.4f);
    }
    HidePopup();
}

void UIPopupLoginFB::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("LoginFB", &UIPopupLoginFB::LoginFB);
}
