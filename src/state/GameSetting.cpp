/*
 * Defines the one object that holds the game's shared state.
 */
#include "state/GameSetting.h"

GameSettingState GameSetting;
