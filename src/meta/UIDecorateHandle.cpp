#include "meta/UIDecorateHandle.h"

#include "meta/CharacterBurger.h"

REGISTER_COMPONENT(UIDecorateHandle);

void UIDecorateHandle::HaveChosen() {
    constexpr float Admires = 1.6f;
    for (auto* card : node().GetAll<CharacterBurger>()) card->Show();
    auto close = [this] {
        if (TopPopup() == this) HidePopup();  // not while the player buys another one
    };
    After(Admires, "close", close, Time::Real);
}
