/*
 * Fills the update popup and reacts to its two buttons. DataController opens it before the first
 * scene and passes the texts to ShowInfo. From here, only ClickLater leads on to the game, by
 * handing StartGame to onClosed.
 */
#include "start/CheckNewVersion.h"

#include <utility>

#include "app/AudioManage.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/scene/FieldList.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Text.h"
#include "start/DataController.h"
#include "start/UINoInternetHandle.h"
#include "state/GameConstan.h"

REGISTER_COMPONENT(CheckNewVersion);

void CheckNewVersion::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("Title", Title);
    f("txtContent", txtContent);
    f("btnOK", btnOK);
    f("btnLater", btnLater);
    f.Action("OnClick", &CheckNewVersion::OnClick);
    f.Action("ClickLater", &CheckNewVersion::ClickLater);
}

void CheckNewVersion::ShowInfo(const std::string& title, const std::string& content, const std::string& force) {
    for (auto [label, keyOrText] : {std::pair{Title.Get(), &title}, {txtContent.Get(), &content}})
        Texts().Has(*keyOrText) ? label->SetTextKey(*keyOrText) : label->SetText(*keyOrText);
    // Only the exact text "YES" forces the update; "yes" or an empty text keeps both buttons.
    const bool isUpdateForced = force == "YES";
    if (!isUpdateForced) return;
    btnLater->SetActive(false);
    btnOK->position.x = 0;  // centres the remaining button
}

void CheckNewVersion::OnClick() {
    AudioManage::PlayButtonClick();
    if (GameConstan.HasInternet()) TheDevice().OpenLink(TheSettings().storeLink);
    else UINoInternetHandle::Show();
}

void CheckNewVersion::ClickLater() {
    AudioManage::PlayButtonClose();
    // Set before HidePopup, so that the callback is in place when the popup closes.
    onClosed = [] {
        if (auto game = DataController::Instance()) game->StartGame();
    };
    HidePopup();
}
