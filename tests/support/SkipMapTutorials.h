// Marks the map's later tutorials as seen, for tests that begin at a later level. "TusDecorate" is the one
// that shows the way to the resort.
#pragma once
#include "state/UserDataUtils.h"

inline void SkipMapTutorials() {
    for (const char* tutorial : {"TutorialMap7", "TutorialCupcakeMap", "TusDecorate"})
        UserDataUtils::SetString(tutorial, "Ok");
}
