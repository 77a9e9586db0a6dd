// The analytics events of the game. MyFirebase sends them. At present, the game never calls LevelQuit,
// LevelStartShowTarget, SkipLevel, StoreOpened, ShowStarterPack or ScreenVisit.
#pragma once
#include <string>

#include "platform/base/Json.h"

namespace MyFirebaseTracking {
// Despite their names, these two functions change the player's coins or gems. They also report the change. They
// don't check whether the player can afford it, so only Pay and PendingRewards may call them. `changeType` is the
// reason ("UPGRADE"); `desc` and `detail` may say more ("REST_1"). A negative `value_change` takes coins or gems.
// `refresh` redraws the wallets on screen.
void TrackCoinChange(const std::string& changeType, const std::string& desc, const std::string& detail,
                     int value_change, bool refresh);
void TrackGemChange(const std::string& changeType, const std::string& desc, const std::string& detail,
                    int value_change, bool refresh);

// Events of a level. `more` holds further parameters. They can't replace the usual ones, such as "level".
void LevelStart(Json more = {});
void EndLevel(Json more = {});  // after a win or a loss, which also have events of their own below
void LevelQuit(Json more = {});
void LevelStartShowTarget(Json more = {});  // "target" is the goal of the level
void TrackLevelGamewin(int coinByFood, int coinByCombo, int coinByTip);
void TrackLevelGameLost(const std::string& lose_by);  // the broken rule or missed goal, such as "ItemFire_"
void SetLastLevelWin();   // stores the current level in the player's analytics profile, as the last one won
void SetLastLevelLose();  // the same for the last one lost
void SkipLevel();

void CompleteTutorial(const std::string& name);
void UseBoost(int id);                               // a booster's number in BoosterTable.h
void UserBoost();                                    // reports how many of each booster the player has
void UseCharactor(int id, const std::string& name);  // the chef puts on another outfit

// The shop and ads. `isPremium`: for real money.
void StoreOpened(const std::string& storeName, bool isPremium);
void ClickBuyItem(const std::string& id, const std::string& name, bool isPremium);
// `offer` is sent as "isOffer"; at present, it is always 0. `gems` is how many gems the item contains, without a
// bonus.
void BuyItemSucessfully(const std::string& id, const std::string& name, bool isPremium, double price,
                        int offer, int gems);
// Reports a purchase for money. `eventName` contains the price, too: "buy_success_5do" for a price of 5. Some
// products are also reported with BuyItemSucessfully().
void TrackBuyIAP(const std::string& eventName, int price);
void ShowStarterPack();
// Reports any event of a rewarded ad, not only clicks. `name` is the event followed by the place where the player
// chose the ad: "Reward_TopBarMap".
void ClickViewRewardAds(const std::string& name);
void CoundAds();  // adds one to the number of ads watched and reports it

// Downloads of packs. `location` is Pack::analyticsSource or the place where the player asked for them.
void TrackClickDownload(const std::string& location, Json more = {});
void TrackDownloading(const std::string& location, Json more = {});
void TrackDownloadDone(const std::string& location, Json more = {});
void TrackDownloadFail(const std::string& location, const std::string& detail, Json more = {});
void TrackCloseDownload(const std::string& location, const std::string& detail, Json more = {});
// The download has started, but no data has arrived for some seconds.
void TrackFreezeDownload(const std::string& location, const std::string& detail, Json more = {});

void ScreenVisit(int scene);
void SetUserProperties(const std::string& name, const std::string& value);
void SetStartVersion();  // reports the installed version, but only once: as the player's first
}  // namespace MyFirebaseTracking
