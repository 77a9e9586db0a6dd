// The global state of the running game, which all scenes read and write directly, for example
// `GameSetting.IDRestaurant`. Many fields are filled from the configuration tables, some from the saved game.
// Changing a field doesn't save it. `GameSetting = {}` resets everything. Each base class below is a group that can
// be reset alone: `static_cast<ShiftSetting&>(GameSetting) = {}` resets the state of the running level.
// Where an established name misleads, a function beside the field gives it a true one: `GameSetting.SecondsLeft() = 1`.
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
                          ChosenBoosterSetting,
                          ShiftSetting,
                          BoosterSetting,
                          ShopSetting,
                          RewardSetting,
                          UpgradeSetting,
                          AppSetting {};

extern GameSettingState GameSetting;
