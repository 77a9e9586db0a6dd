/*
 * Fills one of two question templates from a Question and holds the callback until the yes button
 * is pressed. That button closes the popup and then runs the callback.
 */
#include "popups/WarningManage.h"

#include <utility>

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Input.h"
#include "popups/Parts.h"

REGISTER_COMPONENT(WarningManage);

namespace {
constexpr Vec2 PictureCentre{0, 175}, MaxPictureSize{116, 104};
constexpr float MaxPictureScale = 1.3f;
}

WarningManage* WarningManage::Ask(const Question& question, std::function<void()> onYes) {
    // In "question-of-loss", the large green button means no, so that players don't lose anything by accident.
    auto* popup = OpenPopup<WarningManage>(question.isDestructive ? "question-of-loss" : "question");
    if (!popup) return nullptr;
    // If this template is already open, OpenPopup() returns that popup, so the new question
    // replaces the old one and its callback.
    popup->onYes = std::move(onYes);
    FitPicture(*popup, "message-picture", question.picture, PictureCentre, MaxPictureSize, MaxPictureScale);
    SetTextKey(*popup, "message-text", question.textKey, question.values);
    ShowPart(*popup, "price-sign", question.gemPrice > 0);
    if (question.gemPrice > 0) SetText(*popup, "words-yes", question.gemPrice);
    else SetTextKey(*popup, "words-yes", question.yesTextKey);
    SetTextKey(*popup, "words-no", question.noTextKey);
    return popup;
}

void WarningManage::btnYesClick() {
    if (IsClosing() || TheInput().isStrayTap) return;
    AudioManage::PlayButtonClick();
    HidePopup();
    // Runs after HidePopup(), so a callback that asks again gets a new popup, since OpenPopup()
    // passes over closing ones.
    if (auto callback = std::exchange(onYes, {})) callback();
}

void WarningManage::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("btnYesClick", &WarningManage::btnYesClick);
}
