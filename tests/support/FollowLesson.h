#pragma once
#include "support/Playthrough.h"

// Follows the running lesson to its end and returns the panels it has shown. Calls `before` ahead of each step.
std::vector<int> FollowLesson(Playthrough& play, const std::function<void()>& before = {});
