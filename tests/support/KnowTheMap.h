// The player has seen what the map shows from some level on. On a map of a test that begins later it would be shown at once.
#pragma once
#include "state/UserDataUtils.h"

inline void KnowTheMap() {
    for (const char* lesson : {"TutorialMap7", "TutorialCupcakeMap", "TusDecorate"})
        UserDataUtils::SetString(lesson, "Ok");
}
