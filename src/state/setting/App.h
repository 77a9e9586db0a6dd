// Settings of the program: ads, rating, versions, languages, screen, tests.
#pragma once
#include <map>
#include <string>
#include <vector>

struct AppSetting {
    int Ads_On = 1;   // whether there are ads between levels at all
    int Ads_Num = 3;  // levels that end without an ad before the next one
    int State_AdsWin = 0;
    float TimeCallAds = 0;      // seconds that an overlay announces an ad
    int MaxAdsEndgameTemp = 0;  // levels that have ended since the last ad
    int MaxWatchAds = 0;        // videos per day on the map
    int MaxWatchShop = 0;       // videos per day in the shop
    int Count_Ads = 0;

    int Rate_Num = 5, _showRate = 0;
    int SP_On = 1, SP_Num = 4, SP_Res = 0, _showSP = 0;  // the starter pack after a win

    bool isCheckConnected = false;  // the configuration tables have been read
    std::string strVersion, strTitle, strContent, strForce, strState;  // the notice of a newer version
    std::vector<std::string> LstAppName, LstLinkGoodglePlay;           // more games

    // The newest version of each pack, by suffix: versionBundleRes4 is versionBundle["Res4"].
    std::map<std::string, std::string> versionBundle;

    // 1: the language is offered to the player.
    int Language_English = 0, Language_Vietnamese = 0, Language_French = 0, Language_Japanese = 0;
    int Language_German = 0, Language_Spanish = 0, Language_Italian = 0, Language_Korean = 0;
    int Language_Russian = 0, Language_Thai = 0, Language_Chinese = 0, Language_Indonesian = 0;

    int StateTestButton = 0, levelUlockTestbutton = 0;  // tools on test devices
    bool isUnlockAll = false;

    // Never read by the game.
    int State_AdsPause = 0, NumberAdsPause = 0, MaxAdsEndgame = 0, WatchAds = 0, Rate_On = 0;
    bool isShowadsBackmap = false, SHOW_ADS = true;
    bool isSceneIPAD = false, isIphoneX = false;  // a nearly square screen; a very long one, or one with a notch
    std::vector<std::string> LstLinkAppStore;
};
