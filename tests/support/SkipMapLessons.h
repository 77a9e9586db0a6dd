// Marks the map's later lessons as seen. Otherwise they would start at once in tests that begin at a later level.
#pragma once
#include "state/UserDataUtils.h"

inline void SkipMapLessons() {
    for (const char* lesson : {"TutorialMap7", "TutorialCupcakeMap", "TusDecorate"})
        UserDataUtils::SetString(lesson, "Ok");
}
