#include "meta/UIDecorateHandle.h"

#include "meta/CharacterBurger.h"

REGISTER_COMPONENT(UIDecorateHandle);

void UIDecorateHandle::HaveChosen() {
    constexpr float Admires = 1.6f;
    for (auto* card : node().GetAll<CharacterBurger>()) card->Show();
    After(
        Admires, "close", [this] { HidePopup(); }, Time::Real);
}
