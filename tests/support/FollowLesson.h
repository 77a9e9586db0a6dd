#pragma once
#include "support/Playthrough.h"

// Does what the running lesson shows until it is over, and tells its panels; before each step it may do something else.
std::vector<int> FollowLesson(Playthrough& play, const std::function<void()>& before = {});
