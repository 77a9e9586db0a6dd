// Shows the ad between two levels, if enough levels have ended since the last one.
#pragma once
#include <string>

void showAdsGameWin(const std::string& adplace);
void ShowAdsGameLost();  // unlike the one after a win, this ad has no switch of its own
