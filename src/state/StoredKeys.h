// Keys of stored values that several files use. Storage() treats a mistyped key like one without a value, but a mistyped
// constant doesn't compile. The texts must never change, or players would lose what is stored under them; tests repeat the
// texts to notice that. Keys that belong to one part of the game are declared there, such as those of UserDataSyncTask.h.
#pragma once

inline constexpr const char* CurrentWorldKey = "WorldMap";  // the world whose map the player opened last
inline constexpr const char* BestLevelKey = "MAX_LEVEL";  // how far the player has got, see social/BestLevel.h
inline constexpr const char* CoinsKey = "PlayerCoins";
inline constexpr const char* GemsKey = "PlayerGems1";
inline constexpr const char* PlayerNameKey = "NamePlayer";     // as the player typed it
inline constexpr const char* PlayCountKey = "CountPlayLevel";  // how many levels the player has started
inline constexpr const char* LossCountKey = "GameLost";        // see GameSetting.GameLost
inline constexpr const char* HelperPackKindKey = "Helper";     // a HelperPack, see LevelRules.h
inline constexpr const char* BuyerGroupKey = "VipUser";        // by the money that the player has spent
inline constexpr const char* FullScreenKey = "FullScreen";     // 1 if the game was closed in full screen
inline constexpr const char* ThankedVersionKey = "ThanksVersion";  // the player began with it or was thanked for it
// These exist once the player has accepted the privacy policy and rated the game.
inline constexpr const char* PolicyAcceptedKey = "FirstInteraction";
inline constexpr const char* RatedKey = "Rate";

// Ads.
inline constexpr const char* NoAdsKey = "NoAds";  // exists once the player has bought something
inline constexpr const char* LevelsSinceAdKey = "MaxAdsEndgameTemp";
inline constexpr const char* WinsSinceAdGuestKey = "_NumberWinAds";  // since a guest last offered a gift for an ad

// Tutorials. Each key exists once the player no longer needs the tutorial.
inline constexpr const char* PlayTutorialKey = "TutorialMap";  // about starting levels
inline constexpr const char* ReplayTutorialKey = "TutorialMap7";
inline constexpr const char* UpgradeTutorialKey = "TutorialUpgrade";
inline constexpr const char* CupcakeTutorialKey = "TutorialCupcakeMap";
inline constexpr const char* MoreGuestsTutorialKey = "TutorialNMC";  // about the booster for more guests
inline constexpr const char* ResortTutorialKey = "TusDecorate";
