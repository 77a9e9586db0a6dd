// The looks of the guests. Each is the name of a figure for Skeleton::SetFigure.
#pragma once
#include <string>
#include <vector>

const std::vector<std::string>& GuestLooks();
bool TakesPhotos(const std::string& look);  // a camera clicks when this guest has been served
