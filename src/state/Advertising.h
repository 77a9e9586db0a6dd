// The film between two levels.
#pragma once
#include <string>

void showAdsGameWin(const std::string& adplace);  // if enough levels ended since the last one
