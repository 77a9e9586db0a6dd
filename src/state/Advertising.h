// Ads between two levels. They appear if enough levels have ended since the last one.
#pragma once
#include <string>

void showAdsGameWin(const std::string& placement);  // `placement` says where, for analytics
void ShowAdsGameLost();
bool GetsAdsBetweenLevels();  // whether the player has seen such an ad, and will see more until they buy something
