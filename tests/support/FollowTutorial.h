#pragma once
#include "support/Playthrough.h"

// Follows the running tutorial to its end, by taps. Returns the numbers of the panels it has shown. `onPanel` is
// called after each new panel has appeared.
std::vector<int> FollowTutorial(Playthrough& play, const std::function<void()>& onPanel = {});
