#include "worldmap/MapButtons.h"

#include <algorithm>

#include "ads/MapAd.h"
#include "app/AudioManage.h"
#include "meta/Achievement.h"
#include "platform/scene/Stage.h"
#include "platform/services/SocialNetwork.h"
#include "popups/UIPopup.h"
#include "shop/IAPStarterKit.h"
#include "shop/PiggyBank.h"
#include "social/HeartMail.h"
#include "state/AdLimits.h"
#include "state/AppHooks.h"
#include "state/Cupcakes.h"
#include "state/DailyGift.h"
#include "state/FreeSpin.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/Missions.h"
#include "state/Restaurants.h"
#include "upgrades/ItemUpgrade.h"
#include "worldmap/UIMapHandle.h"
#include "worldmap/WorldProgress.h"

namespace {
// Unlike WorldProgress::RestaurantToUpgrade, also returns 0 if the player can't open the upgrade screen yet.
int RestaurantToUpgrade() {
    auto progress = WorldProgress::Of(GameSetting.IDWorldMap);
    int restaurant = progress.RestaurantToUpgrade();
    return AreUpgradesUnlocked(restaurant, progress.currentLevel) ? restaurant : 0;
}
bool HasPiggyBank() {
    PiggyBank::Update();  // starts a piggy bank if one is due, or ends an expired one
    return PiggyBank::IsRunning();
}
void ShowUpgrades(UIMapHandle& mapUI) { mapUI.OnClickUpgrade(RestaurantToUpgrade()); }
void ShowWorlds(UIMapHandle& mapUI) {
    AudioManage::PlayButtonNormalClick();
    mapUI.OnShowPopupWorldMap();
}

// Node, screen, unlock level, further condition, action: see MapButtons.h.
constexpr MapButton Buttons[] = {
    {"button-daily", "daily-bonus", DailyGift::FirstLevel},
    {"button-awards", "achievements", 3},
    {"button-outfits", "outfits", 4},
    {"button-spin", "spin-wheel", 3},
    {"button-video", "", 1, &MapAd::IsAvailable,
     [](UIMapHandle&) { MapAd::Watch(*TheStage().Find("button-video")); }},
    {"button-offers", "starter-kits", 6, &IAPStarterKit::IsAnyForSale},
    {"button-piggy", "piggy-bank", 1, HasPiggyBank},
    {"button-resort", "", 7, nullptr, [](UIMapHandle& mapUI) { mapUI.LoadingResortMap(); }},
    {"button-worlds", "worlds", 7, nullptr, ShowWorlds},
    {"tab-map", "places"},
    {"tab-upgrades", "upgrade", 1, [] { return RestaurantToUpgrade() > 0; }, ShowUpgrades},
    {"tab-shop", "shop"},
    {"tab-friends", "friends", 1, [] { return TheSocialNetwork() != nullptr; },
     [](UIMapHandle& mapUI) { mapUI.ShowPopupFriends(); }},
    {"tab-settings", "settings"},
    {"profile", "settings"},  // the player's account is there
    {"cupcake-truck", "cupcakes", 1, &Cupcakes::AreUnlocked},
};

// 1 if the player can afford the upgrade that the upgrades screen recommends.
int AffordableUpgradeCount() {
    const auto upgrades = UpgradesOf(RestaurantToUpgrade());
    const ItemUpgrade* next = RecommendedUpgrade(upgrades);
    return next && next->coins <= GameConstan.GetCoin() && next->gems <= GameConstan.GetGem() ? 1 : 0;
}

int AvailableJobCount() { return static_cast<int>(Missions::AvailableJobs().size()); }

// Those that the player has enough cards for.
int PayableJobCount() {
    auto isPayable = [](const Job& job) { return job.cards <= LevelProgress::CardCount(); };
    return static_cast<int>(std::ranges::count_if(Missions::AvailableJobs(), isPayable));
}

// 1 if the player has earned the next world, but not entered it yet.
int UnvisitedWorldCount() {
    const auto progress = WorldProgress::Of(GameSetting.IDWorldMap);
    const int next = progress.world + 1;
    return progress.HasAllKeys() && FindWorld(next) && !LevelProgress::HasEnteredWorld(next) ? 1 : 0;
}

// This world has no stars left to win, but another unlocked one has.
bool HasStarsElsewhere() {
    auto hasStarsLeft = [](const World& world) {
        return LevelProgress::IsWorldUnlocked(world.id) && !WorldProgress::Of(world.id).HasAllStars();
    };
    return WorldProgress::Of(GameSetting.IDWorldMap).HasAllStars() && std::ranges::any_of(Worlds, hasStarsLeft);
}

// 1 if the next gate is worth a tap: it can be opened, the reward for all keys of the world is due, the next world
// is waiting, or another world has stars left to win.
int ReadyGateCount() {
    const auto progress = WorldProgress::Of(GameSetting.IDWorldMap);
    const bool canOpen = progress.HasKeysForGate() && !LevelProgress::IsWorldRewarded(progress.world);
    return canOpen || UnvisitedWorldCount() > 0 || HasStarsElsewhere() ? 1 : 0;
}

constexpr MapBadge Badges[] = {
    {"daily-note", [] { return DailyGift::Current().isAvailable ? 1 : 0; }},
    {"awards-note", &Achievement::ClaimableCount},
    {"spin-note", [] { return IsSpinFree() ? 1 : 0; }},
    {"video-note", [] { return MapAdLimit.Remaining(); }},
    {"piggy-note", [] { return int{PiggyBank::CanBeBought()}; }},
    {"friends-note", [] { return HeartMail::Instance()->GiftCount() + HeartMail::Instance()->RequestCount(); }},
    {"missions-note", &AvailableJobCount},  // in the resort; "resort-note" is on the map
    {"upgrades-note", &AffordableUpgradeCount},
    {"resort-note", [] { return UIMapHandle::IsResortOpen() ? PayableJobCount() : 0; }},
    {"worlds-note", &UnvisitedWorldCount},
    // These two aren't badges, but they are shown and hidden in the same way.
    {"no-network", [] { return int{!GameConstan.HasInternet()}; }},
    {"lock-hand", &ReadyGateCount},
};
}  // namespace

std::span<const MapButton> MapButtons() { return Buttons; }
std::span<const MapBadge> MapBadges() { return Badges; }

bool MapButton::IsAvailable() const {
    bool isReached = GameSetting.IDWorldMap != 1 || GameData.OnGetLevel() >= unlockLevel;
    return isReached && (!isOffered || isOffered());
}

// True if the player has just won the level before `unlockLevel` for its first star.
bool MapButton::IsNew() const {
    return unlockLevel > 1 && GameSetting.IDWorldMap == 1 && GameSetting.RankLevel == 1 &&
           GameData.OnGetLevel() == unlockLevel && GameSetting.LastPlayedLevel() == unlockLevel - 1;
}

void MapButton::Open() const {
    auto mapUI = UIMapHandle::Instance();
    if (!mapUI) return;
    if (action) return action(*mapUI);
    AudioManage::PlayButtonNormalClick();
    OpenPopup(screen);
}
