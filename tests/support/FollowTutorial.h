#pragma once
#include <functional>
#include <vector>

#include "support/Playthrough.h"

// Follows the running tutorial to its end, by taps. For each new panel that comes from the tutorial's script,
// calls `onPanel` and adds the panel's number to the result.
std::vector<int> FollowTutorial(Playthrough& play, const std::function<void()>& onPanel = {});
