#include "worldmap/screens/Letter.h"

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "worldmap/UIMapHandle.h"

REGISTER_COMPONENT(Letter);

std::string Letter::PendingKey(int world) { return "LetterWaits" + std::to_string(world); }

void Letter::OnShow() {
    Storage().DeleteKey(PendingKey(GameSetting.IDWorldMap));
    onClosed = [] {
        // Enters the next world, or opens the list of worlds.
        if (auto mapUI = UIMapHandle::Instance()) mapUI->OnShowUnlockWorld();
    };
}
