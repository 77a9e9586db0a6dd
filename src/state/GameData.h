// What the player has reached and owns. Nothing is held here: everything is read from the stored values each
// time.
#pragma once

struct GameDataState {
    static int OnGetLevel();  // the newest open level of the current world
};

extern GameDataState GameData;
