// The wallet functions of GameConstan: coins, gems and hearts. UserDataUtils::SetInt writes a value to Storage() and
// queues it for the next sync with the game server.
#include <algorithm>
#include <cstdint>
#include <string>

#include "platform/base/ClampToInt.h"
#include "platform/storage/KeyValueStore.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char* HeartsKey = "PlayerHeart";

void SendToAnalytics(const char* key, int balance) { AppHooks.SetUserProperty(key, std::to_string(balance)); }

// Unlike AddToBalance(), also redraws the top bar of the map.
void SetBalance(const char* key, int balance) {
    UserDataUtils::SetInt(key, balance);
    SendToAnalytics(key, balance);
    AppHooks.RedrawTopBarMap();
}

void AddToBalance(const char* key, int change) {
    int balance = ClampToInt(int64_t{Storage().GetInt(key)} + change);
    UserDataUtils::SetInt(key, balance);
    SendToAnalytics(key, balance);
}

// Redraws the top bar of the map and the small ones on popups.
void RedrawWallets() {
    AppHooks.RedrawTopBarMap();
    AppHooks.RedrawMiniTopbar();
}

void StoreHearts(int hearts) {
    hearts = std::clamp(hearts, 0, GameConstan.maxHeart);
    UserDataUtils::SetInt(HeartsKey, hearts);
    SendToAnalytics(HeartsKey, hearts);
}
}  // namespace

int GameConstanState::GetCoin() { return Storage().GetInt(CoinsKey); }
int GameConstanState::GetGem() { return Storage().GetInt(GemsKey); }
void GameConstanState::SetCoin(int coin) { SetBalance(CoinsKey, coin); }
void GameConstanState::SetGem(int gem) { SetBalance(GemsKey, gem); }

void GameConstanState::AddCoin(int number, bool refresh) {
    Storage().Batch([&] {
        AddToBalance(CoinsKey, number);
        // Also stores the balance under a key of the current world. The game never reads that key.
        UserDataUtils::SetInt(CoinsKey + std::to_string(GameSetting.IDWorldMap), GetCoin());
    });
    if (refresh) RedrawWallets();
}

void GameConstanState::AddGem(int number, bool refresh) {
    AddToBalance(GemsKey, number);
    if (refresh) RedrawWallets();
}

int GameConstanState::GetHeart() {
    int hearts = Storage().GetInt(HeartsKey, maxHeart);
    if (hearts < 0) UserDataUtils::SetInt(HeartsKey, 0);
    return std::clamp(hearts, 0, maxHeart);
}

void GameConstanState::SetHeart(int heart) {
    StoreHearts(heart);
    Storage().Flush();
}

void GameConstanState::AddHeart(int number) { StoreHearts(ClampToInt(int64_t{GetHeart()} + number)); }
