#include "meta/WornHat.h"

#include "meta/Outfit.h"
#include "platform/widgets/Image.h"

REGISTER_COMPONENT(WornHat);

void WornHat::OnEnable() {
    PutOn();
    Every(
        0.5f, "hat", [this] { PutOn(); }, Time::Real);
}

void WornHat::PutOn() { Get<Image>()->Show("hub/parts/outfit-" + std::to_string(Outfit::Worn()) + "-hat"); }
