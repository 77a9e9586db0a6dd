#include "worldmap/DueScreens.h"

#include <algorithm>
#include <string>

#include "app/Boosters.h"
#include "app/Packs.h"
#include "meta/Achievement.h"
#include "meta/PushMessage.h"
#include "platform/storage/KeyValueStore.h"
#include "shop/GroupRewardIAP.h"
#include "shop/PiggyBank.h"
#include "social/UserDataSyncBehavior.h"
#include "state/AppHooks.h"
#include "state/DailyGift.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/LimitedOffer.h"
#include "state/Missions.h"
#include "state/Restaurants.h"
#include "state/StorePrices.h"
#include "state/StoredKeys.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"
#include "worldmap/WorldProgress.h"
#include "worldmap/screens/Farewell.h"

namespace {
using enum DueScreen::Kind;
constexpr std::string_view QueuedRewardsScreen = "purchase-reward";
constexpr int ReplayTutorialLevel = 8, HelperPackLevel = 24, LimitedOfferLevel = 10;  // levels of world 1

// A key for each number of losses, so that a helper pack can be offered again after further losses.
std::string HelperPackKey() { return "Showhelper" + std::to_string(Storage().GetInt(LossCountKey)); }
void MarkSaveFailureShown() { Storage().MarkWriteErrorReported(); }
void MarkHelperPackShown() { UserDataUtils::SetString(HelperPackKey(), "Ok"); }
void MarkPiggyMinShown() { UserDataUtils::SetString(PiggyBank::MinOfferedKey, "Ok"); }
// After the offer for a full piggy bank, the earlier one for the minimum would be pointless.
void MarkPiggyMaxShown() {
    MarkPiggyMinShown();
    UserDataUtils::SetString(PiggyBank::MaxOfferedKey, "Ok");
}
// A push message opens its screen only once.
void ClearMessage() { pushMessageScreen = {}; }
void PrepareUpgrades() {
    ClearMessage();
    GameSetting.IDRestaurant = std::max(1, WorldProgress::Of(GameSetting.IDWorldMap).RestaurantToUpgrade());
}
// Begins a new count of wins until a guest offers a gift for watching an ad.
void ResetWinsSinceAdGuest() {
    GameSetting._NumberWinAds = 0;
    UserDataUtils::SetInt(WinsSinceAdGuestKey, 0);
}

// After the daily gift, the current level can open as if the player had just won the one before it.
void ContinueWithCurrentLevel() {
    GameSetting.LastPlayedLevel() = GameData.OnGetLevel() - 1;
    GameSetting.FromTitleOrResort() = false;
}

bool IsGiftDue(const MapVisit& v) {
    // The first gift of all is given in the first world.
    if (!v.lastGift) return v.world == 1 && v.currentLevel >= DailyGift::FirstLevel;
    return DailyGift::DaysThisYearSince(*v.lastGift, v.now) > 0;
}
// The pack is due while the number of losses is odd, as after the first one. If the player replays a lost level and
// wins, WinRecord.cpp makes the number even, because they no longer need help.
bool NeedsHelperPack(const MapVisit& v) {
    return !v.isLimitedOfferDue && v.losses % 2 == 1 && !v.wasHelpOffered;
}
// Offers for money wait until the app store has sent the prices.
bool LacksPrices(const MapVisit& v) { return !v.knowsPrices; }
bool IsTooEarlyForHelperPack(const MapVisit& v) {
    return LacksPrices(v) || (v.world == 1 && v.currentLevel < HelperPackLevel);
}
bool ShouldOfferPiggyBank(const MapVisit& v, int minGems) {
    return !v.isLimitedOfferDue && minGems > 0 && v.piggyGems >= minGems;
}

bool IsTutorialPending(int currentLevel) {
    auto isNew = [](const char* tutorial) { return !Storage().HasKey(tutorial); };
    bool isPending = (currentLevel == 2 && isNew(PlayTutorialKey)) ||
                     (currentLevel == GameSetting._openCupcake && isNew(CupcakeTutorialKey));
    for (int number : {1, 2, 3}) {
        const Booster& booster = GetBooster(number);
        isPending |= currentLevel == booster.UnlockedAtLevel() && !booster.IsIntroduced();
    }
    return isPending;
}

// Each level before the current one has at least one star. If there are more, the player has replayed a level
// and needs no tutorial about replaying.
bool HasSecondStar() {
    const auto progress = WorldProgress::Of(1);
    return progress.WonStars() >= progress.currentLevel;
}

// Problems with the saved game come first, then what was bought or won, gifts, tutorials and the screen that
// a push message asked for. Offers come last. The columns are screen, isDue, kind, onOpen, isBlocked, delaySeconds.
constexpr DueScreen Screens[] = {
    {"not-saved", [](const MapVisit& v) { return v.cannotSave; }, News, MarkSaveFailureShown},
    {"saved-elsewhere", [](const MapVisit& v) { return v.hasSaveConflict; }},
    {QueuedRewardsScreen, [](const MapVisit& v) { return v.hasQueuedRewards; }, Celebration},
    {"achievement-notice", [](const MapVisit& v) { return v.hasNewAchievement; }},
    {"new-restaurant", [](const MapVisit& v) { return v.mustOpenFirstRestaurant; }, Celebration},
    {"world-complete", [](const MapVisit& v) { return v.isWorldRewardDue; }, Celebration},
    {"letter", [](const MapVisit& v) { return v.isLetterPending && v.world == 1; }, Celebration},
    {"letter-2", [](const MapVisit& v) { return v.isLetterPending && v.world == 2; }, Celebration},
    {"farewell",
     [](const MapVisit& v) {
         return (v.hasAllStars && !v.wasAllStarsPartyShown) || (v.isLetterPending && v.world == 3);
     },
     Celebration},
    {"worlds", [](const MapVisit& v) { return v.canUnlockNextWorld; }, Celebration},
    {"daily-bonus", IsGiftDue, News, ContinueWithCurrentLevel},
    // A player who missed a tutorial gets it later. The resort's comes first: it leads away from the map, so
    // the others wait for the next visit.
    {"tutorial-resort",
     [](const MapVisit& v) { return v.currentLevel >= v.resortUnlockLevel && !v.knowsResort; }, Tutorial},
    {"tutorial-cupcakes",
     [](const MapVisit& v) { return v.currentLevel >= v.cupcakesUnlockLevel && !v.knowsCupcakes; }, Tutorial},
    {"tutorial-replay",
     [](const MapVisit& v) { return v.currentLevel >= ReplayTutorialLevel && !v.knowsReplay; }, Tutorial},
    {"shop", [](const MapVisit& v) { return v.requestedScreen == "shop"; }, News, ClearMessage},
    {"upgrade", [](const MapVisit& v) { return v.requestedScreen == "upgrade" && v.hasUpgradePictures; },
     News, PrepareUpgrades},
    {"guest-gift",
     [](const MapVisit& v) {
         return v.online && v.winsBetweenAdGuests > 0 && v.winsSinceAdGuest >= v.winsBetweenAdGuests;
     },
     Offer, ResetWinsSinceAdGuest},
    {"helper-pack", NeedsHelperPack, Offer, MarkHelperPackShown, IsTooEarlyForHelperPack},
    {"piggy-bank",
     [](const MapVisit& v) { return ShouldOfferPiggyBank(v, v.maxPiggyGems) && !v.sawMaxPiggyOffer; }, Offer,
     MarkPiggyMaxShown, LacksPrices},
    {"piggy-bank",
     [](const MapVisit& v) { return ShouldOfferPiggyBank(v, v.minPiggyGems) && !v.sawMinPiggyOffer; }, Offer,
     MarkPiggyMinShown, LacksPrices},
    {"limited-offer", [](const MapVisit& v) { return v.HasLimitedOffer(); }, Offer, LimitedOffer::Drop,
     LacksPrices, /*delaySeconds*/ 2},
};
}  // namespace

const std::span<const DueScreen> DueScreenTable = Screens;

bool MapVisit::HasLimitedOffer() const {
    // The offer contains boosters, which are useless when all stars are won.
    return isLimitedOfferDue && online && (world != 1 || currentLevel >= LimitedOfferLevel) && !hasAllStars;
}

bool MapVisit::HasUnfinishedTutorial() const {
    return isTutorialPending || (currentLevel == resortUnlockLevel && !hasWorkedAtResort);
}

MapVisit MapVisit::Current() {
    auto hasKey = [](const char* key) { return Storage().HasKey(key); };
    auto progress = WorldProgress::Of(GameSetting.IDWorldMap);
    const int nextWorld = progress.world + 1;
    const bool isDone = progress.HasAllKeys(), isRewarded = LevelProgress::IsWorldRewarded(progress.world);
    return {
        .world = GameSetting.IDWorldMap,
        .currentLevel = GameData.OnGetLevel(),
        .now = Now(),
        .lastGift = StoredTime(DailyGift::LastTakenKey),
        .online = GameConstan.HasInternet(),
        .knowsPrices = ArePricesKnown(),
        .cannotSave = Storage().HasUnreportedWriteError(),
        .hasSaveConflict = UserDataSyncBehavior::IsServerSaveOffered(),
        .hasNewAchievement = Achievement::NextUnannounced() > 0,
        .isTutorialPending = IsTutorialPending(GameData.OnGetLevel()),
        .mustOpenFirstRestaurant = progress.MustOpenFirstRestaurant(),
        .isWorldRewardDue = isDone && !isRewarded,
        .canUnlockNextWorld =
            isDone && isRewarded && FindWorld(nextWorld) && !LevelProgress::IsWorldUnlocked(nextWorld),
        .isLetterPending = Storage().HasKey(Letter::PendingKey(progress.world)),
        .hasAllStars = Farewell::HasAllStars(),
        .wasAllStarsPartyShown = Farewell::WasAllStarsPartyShown(),
        .canOpenGate = progress.currentLevel == progress.nextGate && progress.HasKeysForGate(),
        .requestedScreen = pushMessageScreen,
        .hasUpgradePictures =
            Packs::IsInstalled(FindRestaurant(std::max(1, progress.RestaurantToUpgrade()))->pack),
        .hasQueuedRewards = GroupRewardIAP::HasQueuedRewards(),
        .isLimitedOfferDue = LimitedOffer::IsDue(),
        .cupcakesUnlockLevel = GameSetting._openCupcake,
        .resortUnlockLevel = GameSetting.UnlockDecorate,
        .knowsCupcakes = hasKey(CupcakeTutorialKey),
        .knowsResort = hasKey(ResortTutorialKey),
        .knowsReplay = hasKey(ReplayTutorialKey) || HasSecondStar(),
        .hasWorkedAtResort = Missions::DoneJobCount() > 0,
        .winsSinceAdGuest = GameSetting._NumberWinAds,
        // Customerads_State is a number of wins. Without ads, 0 means that no guest offers a gift.
        .winsBetweenAdGuests = AppHooks.ShowRewardedVideo ? GameSetting.Customerads_State : 0,
        .losses = Storage().GetInt(LossCountKey),
        .wasHelpOffered = hasKey(HelperPackKey().c_str()),
        .piggyGems = PiggyBank::IsRunning() ? PiggyBank::Gems() : 0,
        .minPiggyGems = GameSetting.GemPiggyMin,
        .maxPiggyGems = GameSetting.GemPiggyMax,
        .sawMinPiggyOffer = hasKey(PiggyBank::MinOfferedKey),
        .sawMaxPiggyOffer = hasKey(PiggyBank::MaxOfferedKey),
    };
}

const DueScreen* DueScreens::Next(const MapVisit& visit) const {
    for (const DueScreen& due : Screens) {
        if (shownScreens.contains(due.screen) || !due.isDue(visit)) continue;
        const bool mayOpen =
            due.kind != Offer || (mayOffer && !visit.canOpenGate && !visit.HasUnfinishedTutorial());
        // If the first due screen can't open now, the rows after it wait, too.
        return mayOpen && !(due.isBlocked && due.isBlocked(visit)) ? &due : nullptr;
    }
    return nullptr;
}

void DueScreens::MarkShown(const DueScreen& due) {
    if (due.kind != News) mayOffer = false;
    const bool canRepeat = due.screen == QueuedRewardsScreen;  // the app store may deliver another purchase
    if (!canRepeat) shownScreens.insert(due.screen);
}
