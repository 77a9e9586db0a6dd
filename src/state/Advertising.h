// Shows the ad between two levels, if enough levels have ended since the last one.
#pragma once
#include <string>

void showAdsGameWin(const std::string& placement);
void ShowAdsGameLost();  // not switched off by GameSetting.State_AdsWin
