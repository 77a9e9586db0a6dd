#include "meta/UIDecorateHandle.h"

#include "meta/CharacterBurger.h"

REGISTER_COMPONENT(UIDecorateHandle);

void UIDecorateHandle::HaveChosen() {
    constexpr float Admires = 1.6f;
    for (auto* card : node().GetAll<CharacterBurger>()) card->Show();
    auto close = [this] {
        if (TopPopup() == this) HidePopup();  // stays open while the player is buying another outfit
    };
    After(Admires, "close", close, Time::Real);
}
