// Marks three map tutorials as seen, for tests that begin at a later level: how to replay a level, the cupcake
// truck, and the way to the resort.
#pragma once
#include "state/UserDataUtils.h"

inline void SkipMapTutorials() {
    for (const char* tutorial : {"TutorialMap7", "TutorialCupcakeMap", "TusDecorate"})
        UserDataUtils::SetString(tutorial, "Ok");
}
