#pragma once
#include "support/Playthrough.h"

// Follows the running tutorial to its end and returns the panels it has shown. Calls `before` ahead of each step.
std::vector<int> FollowTutorial(Playthrough& play, const std::function<void()>& before = {});
