// For the eyes of a developer: with LOOK=FOLDER in the environment a test leaves pictures of what it played there, as a
// window of LOOK_SIZE=1600x720 shows it.
#pragma once
#include <string>

void Look(const std::string& called);  // numbered in their order
