#include "state/Cupcakes.h"

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
constexpr int WaitSeconds = 2 * 60 * 60;
constexpr const char *StockKey = "cupcake_number", *LastTimeKey = "last_cupcake_receive_time",
                     *TruckLevelKey = "CurrentUpgradeCupcake", *TutorialKey = "TutorialCupcakeMap";

int TruckLevel() { return std::clamp(GameSetting.CurrentUpgradeCupcake, 1, Cupcakes::Levels); }
}  // namespace

bool Cupcakes::AreOffered() {
    return GameSetting.isUnlockAll || Storage().HasKey(TutorialKey) ||
           LevelProgress::CurrentLevel(1, 0) >= GameSetting._openCupcake;
}

int Cupcakes::Held() { return std::clamp(Storage().GetInt(StockKey), 0, Max); }
int Cupcakes::Batch() { return GameSetting.IndextCup[TruckLevel()]; }
int Cupcakes::NextBatch() { return TruckLevel() < Levels ? GameSetting.IndextCup[TruckLevel() + 1] : 0; }
int Cupcakes::PriceOfUpgrade() { return TruckLevel() < Levels ? GameSetting.PriceCup[TruckLevel() + 1] : 0; }

int Cupcakes::SecondsToWait() {
    auto last = StoredTime(LastTimeKey);
    int64_t left = last ? *last + WaitSeconds - Now() : 0;
    return static_cast<int>(std::max<int64_t>(0, left));
}

// The base price buys the last half hour. Each earlier half hour adds it once more, up to four times in total.
int Cupcakes::PriceOfWait(int secondsLeft) {
    constexpr int HalfHour = 1800;
    return GameSetting.priceTimeCupcake * std::min(4, secondsLeft / HalfHour + 1);
}

void Cupcakes::Take() {
    Storage().Batch([] {
        Add(Batch());
        UserDataUtils::SetString(LastTimeKey, Now().ToString());
        UserDataUtils::SetString(TutorialKey, "Ok");  // completes the cupcake tutorial
    });
}

void Cupcakes::EndWait() { Storage().DeleteKey(LastTimeKey); }

void Cupcakes::Upgrade() {
    GameSetting.CurrentUpgradeCupcake = std::min(Levels, TruckLevel() + 1);
    UserDataUtils::SetInt(TruckLevelKey, GameSetting.CurrentUpgradeCupcake);
}

void Cupcakes::Add(int number) { UserDataUtils::SetInt(StockKey, std::clamp(Held() + number, 0, Max)); }
