// For the eyes of a developer: with LOOK=FOLDER in the environment a test leaves pictures of what it played there.
#pragma once
#include <string>

void Look(const std::string& called);  // numbered in their order
