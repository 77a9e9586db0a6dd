#include "state/GameConstan.h"

GameConstanState GameConstan;
