// The global state of the running game: `GameSetting.IDRestaurant`. Every scene reads and writes it directly, the
// configuration tables fill it, and nothing in it outlives the program. `GameSetting = {}` resets everything,
// `static_cast<ShiftSetting&>(GameSetting) = {}` a single group. Fields without any effect are at the end of a group.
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
