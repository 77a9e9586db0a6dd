// The looks of the guests, by the names of their figures.
#pragma once
#include <string>
#include <vector>

const std::vector<std::string>& GuestLooks();
bool HasCamera(const std::string& look);  // takes a photo of the plate before eating
