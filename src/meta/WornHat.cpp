#include "meta/WornHat.h"

#include <string>

#include "meta/Outfit.h"
#include "platform/widgets/Image.h"

REGISTER_COMPONENT(WornHat);

void WornHat::OnEnable() {
    ShowCurrentHat();
    // The player can change the chef's outfit while this portrait is visible.
    Every(RealSeconds(0.5f), "hat", [this] { ShowCurrentHat(); });
}

void WornHat::ShowCurrentHat() {
    Get<Image>()->SetPicture("hub/parts/outfit-" + std::to_string(Outfit::WornId()) + "-hat");
}
