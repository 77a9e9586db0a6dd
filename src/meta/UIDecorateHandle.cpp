#include "meta/UIDecorateHandle.h"

#include "meta/CharacterBurger.h"

REGISTER_COMPONENT(UIDecorateHandle);

void UIDecorateHandle::OnOutfitChosen() {
    constexpr float CloseDelay = 1.6f;  // seconds for a look at the new outfit
    for (auto* outfitCard : node().GetAll<CharacterBurger>()) outfitCard->Refresh();
    auto close = [this] {
        if (TopPopup() == this) HidePopup();  // not if another popup, such as the shop, is open above it
    };
    After(RealSeconds(CloseDelay), "close", close);
}
