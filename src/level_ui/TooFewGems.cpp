/*
 * Opens the shop for the missing gems if both the level's UI and the "gems-short" popup exist;
 * otherwise the screen shows the text.
 */
#include "level_ui/TooFewGems.h"

#include "level/UIGamePlayHandle.h"
#include "ui_fx/MiniTopbar.h"
#include "ui_fx/Parts.h"
#include "ui_fx/UIPopup.h"

void TooFewGems(const UIPopup& screen, std::string_view text, int missing) {
    if (auto wallet = MiniTopbar::Instance()) wallet->Refuse();
    auto hub = UIGamePlayHandle::Instance();
    if (hub && HasPopup("gems-short")) hub->showShopAI(missing);
    else SayTerm(screen, text, "TopUpTitle");
}
