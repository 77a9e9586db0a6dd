/*
 * Keeps the guests' figure names in one static vector, built on the first call and shared by
 * reference afterwards. The photo check compares names directly, without consulting that list.
 */
#include "level/Looks.h"

const std::vector<std::string>& GuestLooks() {
    static const std::vector<std::string> looks{"student",   "clerk",  "skater",  "granny",    "gardener",
                                                "girl",      "surfer", "artist",  "grandpa",   "runner",
                                                "schoolboy", "singer", "nurse",   "carpenter", "dancer",
                                                "professor", "fisher", "tourist", "cyclist",   "drummer"};
    return looks;
}

bool TakesPhotos(const std::string& look) { return look == "clerk" || look == "artist"; }
