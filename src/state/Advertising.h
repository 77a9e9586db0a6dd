// The film between two levels: shown if enough levels ended since the last one.
#pragma once
#include <string>

void showAdsGameWin(const std::string& adplace);
void ShowAdsGameLost();  // has no switch of its own
