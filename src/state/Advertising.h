// Shows an ad between two levels, if enough levels have ended since the last ad.
#pragma once
#include <string>

void showAdsGameWin(const std::string& placement);  // `placement` says where, for analytics
void ShowAdsGameLost();
