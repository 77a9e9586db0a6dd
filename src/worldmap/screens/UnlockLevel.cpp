#include "worldmap/screens/UnlockLevel.h"

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "popups/Parts.h"
#include "state/GameSetting.h"
#include "worldmap/KeyGates.h"
#include "worldmap/ManageLevel.h"
#include "worldmap/WorldProgress.h"

REGISTER_COMPONENT(UnlockLevel);

// A gate has the number of the first level behind it, and needs one key for each level before it.
static constexpr int FirstGate = LevelsBetweenGates + 1;

void UnlockLevel::OnShow() {
    auto progress = WorldProgress::Of(GameSetting.IDWorldMap);
    ShowKeys(progress.keyCount, progress.nextGate - 1);
    // At the first gate, a hand points at the button.
    ShowPart(*this, "hand", progress.nextGate == FirstGate);
}

void UnlockLevel::ClickUnlock() {
    if (IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    int world = GameSetting.IDWorldMap;
    // If there is a new restaurant behind the gate, the player unlocks both together on the screen "new-restaurant".
    if (WorldProgress::Of(world).RestaurantToOpen()) onClosed = [] { OpenPopup("new-restaurant"); };
    else if (KeyGates::UnlockLevels(world))
        onClosed = [] {
            if (auto map = ManageLevel::Instance()) map->EffectUnlock();
        };
    HidePopup();
}

void UnlockLevel::Fields(FieldList& f) {
    KeysPopup::Fields(f);
    f.Action("ClickUnlock", &UnlockLevel::ClickUnlock);
}
