#include "state/Cupcakes.h"

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
constexpr int Wait = 2 * 60 * 60;
constexpr const char *StockKey = "cupcake_number", *LastTimeKey = "last_cupcake_receive_time",
                     *TruckLevelKey = "CurrentUpgradeCupcake", *TutorialKey = "TutorialCupcakeMap";

int Level() { return std::clamp(GameSetting.CurrentUpgradeCupcake, 1, Cupcakes::Levels); }
}  // namespace

bool Cupcakes::AreOffered() {
    return GameSetting.isUnlockAll || Storage().HasKey(TutorialKey) ||
           LevelProgress::CurrentLevel(1, 0) >= GameSetting._openCupcake;
}

int Cupcakes::Held() { return std::clamp(Storage().GetInt(StockKey), 0, Max); }
int Cupcakes::Batch() { return GameSetting.IndextCup[Level()]; }
int Cupcakes::NextBatch() { return Level() < Levels ? GameSetting.IndextCup[Level() + 1] : 0; }
int Cupcakes::PriceOfUpgrade() { return Level() < Levels ? GameSetting.PriceCup[Level() + 1] : 0; }

int Cupcakes::SecondsToWait() {
    auto last = StoredTime(LastTimeKey);
    int64_t left = last ? *last + Wait - Now() : 0;
    return static_cast<int>(std::max<int64_t>(0, left));
}

// One unit in the last half hour, one more for each half hour before it, at most four.
int Cupcakes::PriceOfWait(int secondsLeft) {
    constexpr int HalfHour = 1800;
    return GameSetting.priceTimeCupcake * std::min(4, secondsLeft / HalfHour + 1);
}

void Cupcakes::Take() {
    Storage().Batch([] {
        Add(Batch());
        UserDataUtils::SetString(LastTimeKey, Now().Text());
        UserDataUtils::SetString(TutorialKey, "Ok");  // he no longer needs the tutorial about it
    });
}

void Cupcakes::EndWait() { Storage().DeleteKey(LastTimeKey); }

void Cupcakes::Upgrade() {
    GameSetting.CurrentUpgradeCupcake = std::min(Levels, Level() + 1);
    UserDataUtils::SetInt(TruckLevelKey, GameSetting.CurrentUpgradeCupcake);
}

void Cupcakes::Add(int number) { UserDataUtils::SetInt(StockKey, std::clamp(Held() + number, 0, Max)); }
