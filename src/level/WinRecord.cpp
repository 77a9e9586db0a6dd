#include "level/WinRecord.h"

#include <utility>

#include "level/LevelResult.h"
#include "platform/storage/KeyValueStore.h"
#include "shop/PiggyBank.h"
#include "shop/Products.h"
#include "state/Achievements.h"
#include "state/GameSetting.h"
#include "state/Hearts.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"

namespace {
// The map offers help while the number of losses is odd. If the player has replayed a lost level since the program
// started, a win makes the number even, so that the offer doesn't appear.
void SuppressHelpOffer() {
    if (!GameSetting.ReplayGame) return;
    GameSetting.GameLost = Storage().GetInt(LossCountKey);
    if (GameSetting.GameLost % 2) UserDataUtils::SetInt(LossCountKey, ++GameSetting.GameLost);
}

bool IsDue(int count, int every) { return every > 0 && count >= 1 && count % every == 0; }
}

void RecordWin() {
    GameSetting.LastPlayedLevel() = GameSetting.Num_Levels;
    ++GameSetting._showRate;  // wins since a request for a rating was last due
    ++GameSetting._showSP;    // wins since an offer was last due
    Storage().Batch([] {
        SuppressHelpOffer();
        UserDataUtils::SetInt(WinsSinceAdGuestKey, ++GameSetting._NumberWinAds);
        LevelProgress::RecordWin();
        const Restaurant* restaurant = FindRestaurant(GameSetting.IDRestaurant);
        // world 0: a restaurant for testers, which has no achievement
        if (restaurant && restaurant->world) AddScoreAchiment(restaurant->achievement);
        PiggyBank::RecordWin();
        // If this key stayed, the map would tell the player that they have lost a heart.
        Storage().DeleteKey(HeldHeartKey);
    });
}

Reward CoinRewardForWin(int coins, const std::string& detail) {
    return {.coins = coins,
            .reason = "ADD_COIN_WIN",
            .desc = "REST_" + std::to_string(GameSetting.IDRestaurant),
            .detail = detail};
}

void WinRewards::Record() {
    const int newCoins = LevelCoins(/*won=*/true) - coins;  // earned since the last call
    Storage().Batch([&] {
        if (!std::exchange(isRecorded, true)) {
            RecordWin();
            pending.Add({.gems = GameSetting.Bonus3Star, .reason = "BONUS_GAMEWIN"});
        }
        if (newCoins > 0) pending.Add(CoinRewardForWin(newCoins));
    });
    Storage().Flush();  // at once, because the program may be killed while the guests cheer
    coins += newCoins;
}

AfterWin ChooseScreenAfterWin(bool online) {
    if (online && IsDue(GameSetting._showRate, GameSetting.Rate_Num)) {
        GameSetting._showRate = 0;
        return Storage().HasKey(RatedKey) ? AfterWin::AlreadyRatedOrBought : AfterWin::Rating;
    }
    // SP: the starter pack or, once the player has bought it, the special offer. Both switches must be 1.
    if (GameSetting.SP_Res != 1 || GameSetting.SP_On != 1 || !IsDue(GameSetting._showSP, GameSetting.SP_Num))
        return AfterWin::Map;
    GameSetting._showSP = 0;
    if (!WasBought(PACK_IAP::STARTERPACK)) return AfterWin::StarterPack;
    return WasBought(PACK_IAP::SPECIAL_OFFER) ? AfterWin::AlreadyRatedOrBought : AfterWin::SpecialOffer;
}
