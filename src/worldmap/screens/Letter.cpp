#include "worldmap/screens/Letter.h"

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "worldmap/UIMapHandle.h"

REGISTER_COMPONENT(Letter);

std::string Letter::PendingKey(int world) { return "LetterWaits" + std::to_string(world); }

void Letter::OnShow() {
    onClosed = [] {
        // Enters the next world, or opens the list of worlds.
        if (auto mapUI = UIMapHandle::Instance()) mapUI->OnShowUnlockWorld();
    };
}

// Not earlier: if the game stops while the player is reading, the letter opens again.
void Letter::OnClose() { Storage().DeleteKey(PendingKey(GameSetting.IDWorldMap)); }
