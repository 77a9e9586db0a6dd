#include "state/GameData.h"

#include "platform/store/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"

GameDataState GameData;

int GameDataState::OnGetLevel() {
    int level = Store().GetInt("Levels" + std::to_string(GameSetting.IDWorldMap), 1);
    const World* world = FindWorld(GameSetting.IDWorldMap);
    return world ? std::min(level, world->levels) : level;
}
