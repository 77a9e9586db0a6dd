#include "meta/WornHat.h"

#include "meta/Outfit.h"
#include "platform/widgets/Image.h"
#include "state/GameData.h"

REGISTER_COMPONENT(WornHat);

void WornHat::OnEnable() {
    PutOn();
    Every(
        0.5f, "hat", [this] { PutOn(); }, Time::Real);
}

void WornHat::PutOn() {
    const int id = GameData.OnGetUseCharacter();
    Get<Image>()->Show("hub/parts/outfit-" + std::to_string(id < Outfit::Count ? id : 0) + "-hat");
}
