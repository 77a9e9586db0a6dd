#include "meta/UIDecorateHandle.h"

#include "meta/CharacterBurger.h"

REGISTER_COMPONENT(UIDecorateHandle);

void UIDecorateHandle::OnOutfitChosen() {
    constexpr float CloseDelay = 1.6f;  // seconds for a look at the new outfit
    for (auto* card : node().GetAll<CharacterBurger>()) card->Refresh();
    auto close = [this] {
        if (TopPopup() == this) HidePopup();  // stays open while the player is buying another outfit
    };
    After(CloseDelay, "close", close, Clock::Real);
}
