#include "meta/UIDecorateHandle.h"

#include "meta/CharacterBurger.h"

REGISTER_COMPONENT(UIDecorateHandle);

void UIDecorateHandle::OnOutfitChosen() {
    constexpr float AdmireSeconds = 1.6f;
    for (auto* card : node().GetAll<CharacterBurger>()) card->Show();
    auto close = [this] {
        if (TopPopup() == this) HidePopup();  // stays open while the player is buying another outfit
    };
    After(AdmireSeconds, "close", close, Time::Real);
}
