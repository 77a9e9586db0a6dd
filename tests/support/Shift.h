// A level of the donut shop. The goal was shown, the kitchen has just opened.
#pragma once
#include "platform/scene/Stage.h"
#include "restaurants/LevelSetup.h"
#include "state/ConnectDB.h"
#include "state/GameSetting.h"
#include "support/Playthrough.h"

struct Shift : Playthrough {
    explicit Shift(int level, int rank = 1, unsigned seed = 1, const std::function<void()>& before = {})
        : Playthrough({.scene = "", .seed = seed}) {
        GameSetting = {};
        GameSetting.IDWorldMap = 1;
        if (ConnectDB.tables.Empty()) ConnectDB.Connect();
        ConnectDB.LoadDataGame();
        if (before) before();
        if (!PrepareAttempt(1, level, rank)) throw std::runtime_error("no such level");
        TheStage().Open("Donut");
        AdvanceUntil([] { return GameSetting.isStartGame; }, 10s);
    }
};
