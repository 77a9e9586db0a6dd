#include "meta/UIGiftCodeHandle.h"

#include <string>
#include <utility>

#include "app/AudioManage.h"
#include "meta/GiftCode.h"
#include "platform/base/Utf8.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "platform/widgets/TextInput.h"
#include "popups/Parts.h"
#include "popups/RewardPopup.h"
#include "popups/SetButtonEnabled.h"
#include "popups/Tooltip.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"

REGISTER_COMPONENT(UIGiftCodeHandle);

namespace {
constexpr int MinCodeLength = 8;  // characters
}

void UIGiftCodeHandle::OnShow() {
    ShowPart(*this, "wrong", false);
    inputField->OnChange.Add([this] { ShowPart(*this, "wrong", false); });
    inputField->SetFocus(true);
}

void UIGiftCodeHandle::SetWaiting(bool waiting) {
    isWaiting = waiting;
    SetButtonEnabled(Part(*this, "button-claim"), !waiting);
    Node& box = Part(*this, "gift-closed");
    StopTweens(box);
    box.rotation = waiting ? -4.0f : 0;
    if (waiting) Animate(box).TurnTo(4).Over(0.15f).Loop(Forever, LoopKind::BackAndForth).RealTime();
}

void UIGiftCodeHandle::ShowCodeIsWrong() {
    AudioManage::PlayShowError();
    ShowPart(*this, "wrong", true);
    inputField->SetFocus(true);  // lets the player correct the code
    const std::string& code = inputField->Value();
    const bool hasOuterSpace = code.starts_with(' ') || code.ends_with(' ');  // the player can't see it
    ShowTooltip(Translate(hasOuterSpace ? "GiftCodeBlank" : "GiftCodeWrong"), inputField->node());
}

void UIGiftCodeHandle::OnClickClaimButton() {
    if (isWaiting || IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    if (!GameConstan.HasInternet()) return AppHooks.ShowNoInternet();
    const std::string& code = inputField->Value();
    if (code.empty()) return inputField->SetFocus(true);
    if (CharacterCount(code) < MinCodeLength) return ShowCodeIsWrong();
    SetWaiting(true);
    // Despite its name, DataAnanlytics isn't about analytics: this searches the online table of gift codes, in which
    // several rows may hold the same code.
    DataAnanlytics::OnGetGiftCode(code, *this, [this](auto& rows) {
        SetWaiting(false);
        if (IsClosing()) return;
        if (rows) RedeemFirstUsable(*rows);
        else AppHooks.ShowNoInternet();  // the request failed
    });
}

void UIGiftCodeHandle::RedeemFirstUsable(const std::vector<ModelGiftCode>& codes) {
    auto code = GiftCode::FirstUsable(codes);
    if (!code) return ShowCodeIsWrong();  // unknown, already used, or for another device
    Reward reward{.coins = code->amountCoin, .gems = code->amountGem, .reason = "ADD_GIFTCODE"};
    PendingRewards pending;
    // One write stores that the code is used and that its reward is pending.
    Storage().Batch([&] {
        GiftCode::MarkUsed(*code, *this);
        pending.Add(reward);
    });
    HidePopup();
    RewardPopup::Open(reward, std::move(pending));
}

void UIGiftCodeHandle::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("inputField", inputField);
    f.Action("OnClickClaimButton", &UIGiftCodeHandle::OnClickClaimButton);
}
