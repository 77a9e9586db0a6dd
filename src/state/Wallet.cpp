// The wallet of GameConstan: coins, gems and hearts.
#include "platform/base/ClampToInt.h"
#include "platform/storage/KeyValueStore.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/UserDataUtils.h"

namespace {
constexpr const char *Coins = "PlayerCoins", *Gems = "PlayerGems1", *Hearts = "PlayerHeart";

void Report(const char* key, int balance) { AppHooks.SetUserProperty(key, std::to_string(balance)); }

void Set(const char* key, int balance) {
    UserDataUtils::SetInt(key, balance);
    Report(key, balance);
    AppHooks.RedrawTopBarMap();
}

void Add(const char* key, int number) {
    int balance = ClampToInt(int64_t{Storage().GetInt(key)} + number);
    UserDataUtils::SetInt(key, balance);
    Report(key, balance);
}

void Redraw(bool refresh) {
    if (refresh) AppHooks.RedrawTopBarMap(), AppHooks.RedrawMiniTopbar();
}

void StoreHearts(int hearts) {
    hearts = std::clamp(hearts, 0, GameConstan.maxHeart);
    UserDataUtils::SetInt(Hearts, hearts);
    Report(Hearts, hearts);
}
}  // namespace

int GameConstanState::GetCoin() { return Storage().GetInt(Coins); }
int GameConstanState::GetGem() { return Storage().GetInt(Gems); }
void GameConstanState::SetCoin(int coin) { Set(Coins, coin); }
void GameConstanState::SetGem(int gem) { Set(Gems, gem); }

void GameConstanState::AddCoin(int number, bool refresh) {
    Storage().Batch([&] {
        Add(Coins, number);
        UserDataUtils::SetInt(Coins + std::to_string(GameSetting.IDWorldMap), GetCoin());
    });
    Redraw(refresh);
}

void GameConstanState::AddGem(int number, bool refresh) {
    Add(Gems, number);
    Redraw(refresh);
}

int GameConstanState::GetHeart() {
    int hearts = Storage().GetInt(Hearts, maxHeart);
    if (hearts < 0) UserDataUtils::SetInt(Hearts, 0);
    return std::clamp(hearts, 0, maxHeart);
}

void GameConstanState::SetHeart(int heart) {
    StoreHearts(heart);
    Storage().Flush();
}

void GameConstanState::AddHeart(int number) { StoreHearts(ClampToInt(int64_t{GetHeart()} + number)); }
