/*
 * Does the errands between levels directly on the game's state and reports them to the shared log.
 * RunAll collects awards and island presents before it visits the truck and buys upgrades, so that
 * rewards received on the way can pay for them. Upgrades have priority over outfits, which
 * BuyUpgrades turns to only when nothing is recommended any more. The daily gifts are claimed by a
 * separate call.
 */
#include "Errands.h"

#include <string>
#include <utility>

#include "meta/Achievement.h"
#include "meta/Outfit.h"
#include "meta/SpinWheel.h"
#include "resort/Presents.h"
#include "start/Housekeeping.h"
#include "state/Cupcakes.h"
#include "state/DailyGift.h"
#include "state/FreeSpin.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Items.h"
#include "state/LevelProgress.h"
#include "state/UserDataUtils.h"
#include "upgrades/Gifts.h"
#include "upgrades/ItemUpgrade.h"

namespace {
constexpr int MinGemsLeft = 40;             // for boosters
constexpr auto NothingAfterBuying = [] {};  // for purchases that call a function when they are paid
}

void Errands::ClaimDailyGifts() const {
    RunHousekeeping();
    if (DailyGift gift = DailyGift::Current();
        gift.isAvailable && LevelProgress::CurrentLevel(1) >= DailyGift::FirstLevel) {
        // The day counts from 1 but the array from 0, so day 1 reads entry 0.
        const InfoDaily& info = GameSetting._infoDaily[gift.day - 1];
        Grant({.coins = info.Coin, .gems = info.Gem, .heartMinutes = info.Heart});
        gift.MarkTaken();
    }
    // The free spin doesn't depend on the gift above: it is also used when no gift was available.
    if (!IsSpinFree()) return;
    Grant(SpinWheel::RewardOf(SpinWheel::PickSlot()));
    MarkFreeSpinUsed();
}

void Errands::RunAll(int restaurant) const {
    ClaimAwards();
    RebuildIsland();
    VisitTruck();
    BuyUpgrades(restaurant);
}

// Catches up on all tiers reached since the last claim. With 1 tier claimed and 3 reached, it
// grants the gems at indexes 1 and 2 and stores first 2, then 3.
void Errands::ClaimAwards() const {
    for (const Achievement& achievement : Achievement::All())
        for (int tier = achievement.claimedTiers; tier < achievement.TiersReached(); ++tier) {
            // This key stores how many tiers have been claimed.
            UserDataUtils::SetInt("LevelDoneType" + std::to_string(achievement.number), tier + 1);
            Grant({.gems = achievement.gems[static_cast<size_t>(tier)]});
            log.LogNews("claims award " + std::to_string(achievement.number) + ", tier " +
                        std::to_string(tier + 1));
        }
}

void Errands::RebuildIsland() const {
    if (LevelProgress::CurrentLevel(1) < GameSetting.UnlockDecorate) return;
    // Completed jobs can make others available, so this repeats until nothing changes.
    for (bool hasProgress = true; std::exchange(hasProgress, false);) {
        // The loop condition reads the flag and clears it in one step, so another round follows
        // only if a job is completed in this one.
        for (const Job& job : Missions::AvailableJobs())
            if (Missions::CompleteJob(job.id)) {
                hasProgress = true;
                log.LogNews("completes job " + std::to_string(job.id) + " on the island");
            }
        if (Present present = Missions::NextPresent();
            present.IsReady() && Missions::ClaimPresent(present.number))
            Grant(RewardOf(present));
    }
}

void Errands::VisitTruck() const {
    if (!Cupcakes::AreUnlocked()) return;
    if (Cupcakes::SecondsUntilNextBatch() == 0) Cupcakes::CollectBatch();
    // At a price of 30 gems the player needs at least 70, because 40 must remain. Nothing is
    // bought either when there is no larger batch to upgrade to.
    if (!Cupcakes::UpgradedBatchSize() || GameConstan.GetGem() < Cupcakes::UpgradePrice() + MinGemsLeft)
        return;
    GameConstan.AddGem(-Cupcakes::UpgradePrice(), /*refresh=*/false);
    Cupcakes::UpgradeTruck();
    log.LogNews("upgrades the truck, which now brings " + std::to_string(Cupcakes::BatchSize()) + " cupcakes");
}

// Buys the recommended upgrades until one is too expensive. Spends coins on outfits only when no upgrade is left.
void Errands::BuyUpgrades(int restaurant) const {
    GameSetting.IDRestaurant = restaurant;  // UpgradesOf() refers to this restaurant
    for (;;) {
        // The list is fetched again in each round, since the last purchase has changed what is due
        // and what is recommended. Gifts are granted before the price check, so what they bring
        // counts towards the next upgrade.
        const auto upgrades = UpgradesOf();
        PendingRewards gifts;
        AddDueGifts(upgrades, gifts);
        gifts.Grant();
        const ItemUpgrade* next = RecommendedUpgrade(upgrades);
        if (!next) return BuyOutfits();
        if (next->coins > GameConstan.GetCoin() || next->gems > GameConstan.GetGem()) return;
        BuyUpgrade(*next, NothingAfterBuying);
        // LogNews drops repeated texts, so the level and the restaurant in the text keep several
        // upgrades of the same item apart.
        log.LogPurchase(next->englishName + ", level " + std::to_string(UpgradeLevel(next->item->number)) +
                        ", for " + std::to_string(next->coins) + " coins, restaurant " +
                        std::to_string(restaurant));
    }
}

void Errands::BuyOutfits() const {
    // Goes through the outfits by number and compares each price with the coins left by then. With
    // 500 coins and prices of 300, 250 and 200, it buys the first, skips the second and buys the
    // third, which the player then wears.
    for (int id = 1; id < Outfit::Count; ++id) {
        const Outfit outfit = Outfit::Of(id);
        if (outfit.IsOwned() || outfit.price > GameConstan.GetCoin() ||
            LevelProgress::CurrentLevel(1) < outfit.unlockLevel)
            continue;
        outfit.Buy(NothingAfterBuying);
        outfit.Wear();
        log.LogPurchase("outfit " + std::to_string(id) + " for " + std::to_string(outfit.price) + " coins");
    }
}
