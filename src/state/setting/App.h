// Settings of the program: ads, the rating popup, versions, languages, the screen, tools for testers.
#pragma once
#include <map>
#include <string>
#include <vector>

struct AppSetting {
    int Ads_On = 1;         // whether there are ads between levels at all
    int Ads_Num = 3;        // levels without an ad between two ads
    int State_AdsWin = 0;   // whether there are ads after a win
    float TimeCallAds = 0;  // how many seconds before an ad an overlay announces it
    // Levels since the last ad between levels. Wins in levels 1 to 4 don't count, nor do losses that are replayed.
    int MaxAdsEndgameTemp = 0;
    int MaxWatchAds = 0;   // daily limit for the map's ad button
    int MaxWatchShop = 0;  // daily limit of rewarded ads in the shop
    // How many rewarded ads the player has ever watched. After the program starts, this is 0 until another one ends.
    int Count_Ads = 0;

    // After some wins, the game asks for a rating. After others, it makes an offer (SP): the starter pack or, if the
    // player has bought that, the special offer. _showRate and _showSP count the wins since the last request and the
    // last offer, but begin at 0 when the program starts.
    int Rate_Num = 5, _showRate = 0;  // Rate_Num: wins between two requests
    int SP_On = 1, SP_Res = 0;        // offers appear only if both are 1; SP_Res depends on the restaurant
    int SP_Num = 4, _showSP = 0;      // SP_Num: wins between two offers

    bool isCheckConnected = false;  // the configuration tables have been read
    std::string strVersion;         // the newest version of the game, not always the installed one
    // The request to update. It is shown if strState is "ON" and the installed version is older than strVersion, and
    // can't be put off if strForce is "YES".
    std::string strTitle, strContent, strForce, strState;
    std::vector<std::string> LstAppName, LstLinkGoodglePlay;  // names and links of our other games

    // The newest known version of each downloadable pack of pictures and music, see app/Packs.h. The key is
    // Pack::newestVersionKey, such as "Res4".
    std::map<std::string, std::string> versionBundle;

    // 1: the language is offered to the player. English always is.
    int Language_English = 0, Language_Vietnamese = 0, Language_French = 0, Language_Japanese = 0;
    int Language_German = 0, Language_Spanish = 0, Language_Italian = 0, Language_Korean = 0;
    int Language_Russian = 0, Language_Thai = 0, Language_Chinese = 0, Language_Indonesian = 0;

    int StateTestButton = 0;  // 1: a test device, which shows the tools for testers; 0: a player's device
    int levelUlockTestbutton = 0;  // the current level after a tap on "unlock" on the title screen
    bool isUnlockAll = false;      // a tester has used that button

    // Never read by the game.
    int State_AdsPause = 0, NumberAdsPause = 0, MaxAdsEndgame = 0, WatchAds = 0, Rate_On = 0;
    bool isShowadsBackmap = false, SHOW_ADS = true;
    bool isSceneIPAD = false, isIphoneX = false;  // a screen like a tablet's; a very long one, or one with a notch
    std::vector<std::string> LstLinkAppStore;
};
