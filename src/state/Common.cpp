/*
 * Defines the one shared instance; speeds and bonuses start at 0.
 */
#include "state/Common.h"

CommonState Common;
