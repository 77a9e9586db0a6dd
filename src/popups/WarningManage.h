// Asks the player a question and calls back if they say yes:
//
//     WarningManage::Ask({.picture = booster.picture, .textKey = "WarnBuy", .values = {"3", name}, .gemPrice = 12},
//                        [self = Ref(this)] { if (self) self->Buy(); });
//
// Closing the popup in any other way means no.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "popups/UIPopup.h"

class WarningManage : public UIPopup {
  public:
    struct Question {
        std::string_view picture, textKey;
        std::vector<std::string> values{};                                   // inserted into the text
        std::string_view yesTextKey = "Collect", noTextKey = "UpdateLater";  // buttons "Collect", "Later"
        int gemPrice = 0;  // if above 0, the yes button shows this price instead of its text; `onYes` must charge it
        bool isDestructive = false;  // a yes can't be undone, so the large green button means no
    };
    static WarningManage* Ask(const Question& question, std::function<void()> onYes);

    void btnYesClick();

    void Fields(FieldList& f) override;

  private:
    std::function<void()> onYes;
};
