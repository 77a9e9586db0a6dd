#include "state/Cupcakes.h"

#include <algorithm>
#include <cstdint>

#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/StoredKeys.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
constexpr int WaitSeconds = 2 * 60 * 60;
constexpr const char *StockKey = "cupcake_number", *LastTimeKey = "last_cupcake_receive_time";

int TruckLevel() { return std::clamp(GameSetting.CurrentUpgradeCupcake, 1, Cupcakes::MaxTruckLevel); }
}  // namespace

bool Cupcakes::AreUnlocked() {
    // CurrentLevel(1, 0) is 0 if the player has never entered world 1.
    return GameSetting.isUnlockAll || Storage().HasKey(CupcakeTutorialKey) ||
           LevelProgress::CurrentLevel(1, 0) >= GameSetting._openCupcake;
}

int Cupcakes::Count() { return std::clamp(Storage().GetInt(StockKey), 0, MaxCount); }
// IndextCup and PriceCup hold the batch size and the price of each truck level.
int Cupcakes::BatchSize() { return GameSetting.IndextCup[TruckLevel()]; }
int Cupcakes::UpgradedBatchSize() {
    return TruckLevel() < MaxTruckLevel ? GameSetting.IndextCup[TruckLevel() + 1] : 0;
}
int Cupcakes::UpgradePrice() {
    return TruckLevel() < MaxTruckLevel ? GameSetting.PriceCup[TruckLevel() + 1] : 0;
}

int Cupcakes::SecondsUntilNextBatch() {
    auto last = StoredTime(LastTimeKey);
    int64_t left = last ? *last + WaitSeconds - Now() : 0;
    return static_cast<int>(std::max<int64_t>(0, left));
}

// Less than half an hour costs the base price. Each full half hour adds it once more, up to four times in total.
int Cupcakes::SkipWaitPrice(int secondsLeft) {
    constexpr int HalfHour = 1800;
    return GameSetting.priceTimeCupcake * std::min(4, secondsLeft / HalfHour + 1);
}

void Cupcakes::CollectBatch() {
    Storage().Batch([] {  // stores all values in one write
        Add(BatchSize());
        UserDataUtils::SetString(LastTimeKey, Now().ToString());
        UserDataUtils::SetString(CupcakeTutorialKey, "Ok");  // completes the cupcake tutorial
    });
}

void Cupcakes::Add(int number) { UserDataUtils::SetInt(StockKey, std::clamp(Count() + number, 0, MaxCount)); }

// Without a stored time, the next batch is ready at once. The map calls this every second while a batch is ready, but
// only the first call has something to sync.
void Cupcakes::SkipWait() {
    if (Storage().HasKey(LastTimeKey)) UserDataUtils::DeleteKey(LastTimeKey);
}

void Cupcakes::UpgradeTruck() {
    GameSetting.CurrentUpgradeCupcake = std::min(MaxTruckLevel, TruckLevel() + 1);
    UserDataUtils::SetInt(TruckLevelKey, GameSetting.CurrentUpgradeCupcake);
}
