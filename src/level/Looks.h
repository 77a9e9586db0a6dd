// The people who come to eat, by the names of their figures.
#pragma once
#include <string>
#include <vector>

const std::vector<std::string>& GuestLooks();
bool HasCamera(const std::string& look);  // photographs the plate before eating
