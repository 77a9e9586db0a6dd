#pragma once
#include "support/Playthrough.h"

// Follows the running tutorial to its end and returns the numbers of the panels it has shown. Calls `onPanel` when
// a new panel has appeared, before the tap that it asks for.
std::vector<int> FollowTutorial(Playthrough& play, const std::function<void()>& onPanel = {});
