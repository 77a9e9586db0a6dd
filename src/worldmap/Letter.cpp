/*
 * Shows the popup at the end of a world, with a postcard of the next world if there is one.
 * Closing it hands over to the map to unlock that world.
 */
#include "worldmap/Letter.h"

#include "platform/store/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "ui_fx/Parts.h"
#include "worldmap/UIMapHandle.h"

REGISTER_COMPONENT(Letter);

std::string Letter::Waits(int world) { return "LetterWaits" + std::to_string(world); }

void Letter::Open() { OpenPopup(FindWorld(GameSetting.IDWorldMap + 1) ? "letter" : "farewell"); }

void Letter::OnShow() {
    const int world = GameSetting.IDWorldMap;
    Store().DeleteKey(Waits(world));
    if (FindWorld(world + 1))
        ShowPicture(*this, "next-world", "hub/parts/postcard-" + std::to_string(world + 1));
    onClosed = [] {
        // Looked up only on closing, because the map may be gone by then.
        if (auto map = UIMapHandle::Instance()) map->OnShowUnlockWorld();
    };
}
