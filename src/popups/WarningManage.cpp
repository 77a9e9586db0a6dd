#include "popups/WarningManage.h"

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "popups/Parts.h"

REGISTER_COMPONENT(WarningManage);

namespace {
constexpr Vec2 Medal{0, 175}, RoomInIt{116, 104};
}

WarningManage* WarningManage::Ask(const Asked& what, std::function<void()> yes) {
    auto* popup = OpenPopup<WarningManage>(what.losesSomething ? "question-of-loss" : "question");
    if (!popup) return nullptr;
    popup->answered = std::move(yes);
    FitPicture(*popup, "message-picture", what.picture, Medal, RoomInIt, 1.3f);
    SayTerm(*popup, "message-text", what.term, what.values);
    ShowPart(*popup, "price-sign", what.gems > 0);
    if (what.gems > 0) Say(*popup, "words-yes", what.gems);
    else SayTerm(*popup, "words-yes", what.yes);
    SayTerm(*popup, "words-no", what.no);
    return popup;
}

void WarningManage::btnYesClick() {
    if (IsClosing()) return;
    AudioManage::PlayButtonClick();
    HidePopup();
    if (auto tell = std::exchange(answered, {})) tell();
}

void WarningManage::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("btnYesClick", &WarningManage::btnYesClick);
}
