// The one record of the running game: `GameSetting.IDRestaurant`. Every scene reads and writes it directly,
// the configuration tables fill it, and nothing in it outlives the program. `GameSetting = {}` starts afresh;
// the groups can be reset alone: `static_cast<ShiftSetting&>(GameSetting) = {}`.
// What changes nothing in the game stands at the end of its group.
#pragma once
#include "state/setting/App.h"
#include "state/setting/Boosters.h"
#include "state/setting/Level.h"
#include "state/setting/Progress.h"
#include "state/setting/Rewards.h"
#include "state/setting/Shift.h"
#include "state/setting/Shop.h"
#include "state/setting/Upgrades.h"

struct GameSettingState : ProgressSetting,
                          LevelSetting,
                          ChosenSetting,
                          ShiftSetting,
                          BoosterSetting,
                          ShopSetting,
                          RewardSetting,
                          UpgradeSetting,
                          AppSetting {};

extern GameSettingState GameSetting;
