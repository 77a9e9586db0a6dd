#include "Errands.h"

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
constexpr int GemsToKeep = 40;  // for boosters
}

void Errands::TakeDailyGifts() const {
    RunHousekeeping();
    if (DailyGift gift = DailyGift::Current();
        gift.isDue && LevelProgress::CurrentLevel(1) >= DailyGift::FirstLevel) {
        const InfoDaily& info = GameSetting._infoDaily[gift.day - 1];
        Take({.coins = info.Coin, .gems = info.Gem, .heartMinutes = info.Heart});
        gift.Take();
    }
    if (!IsSpinFree()) return;
    Take(SpinWheel::RewardOf(SpinWheel::PickSlot()));
    MarkFreeSpinUsed();
}

void Errands::Do(int restaurant) const {
    TakeAwards();
    RebuildIsland();
    VisitTruck();
    Shop(restaurant);
}

void Errands::TakeAwards() const {
    for (const Achievement& achievement : Achievement::All())
        for (int tier = achievement.taken; tier < achievement.TiersReached(); ++tier) {
            UserDataUtils::SetInt("LevelDoneType" + std::to_string(achievement.number), tier + 1);
            Take({.gems = achievement.gems[static_cast<size_t>(tier)]});
            diary.News("award " + std::to_string(achievement.number) + ", mark " + std::to_string(tier + 1));
        }
}

void Errands::RebuildIsland() const {
    if (LevelProgress::CurrentLevel(1) < GameSetting.UnlockDecorate) return;
    for (bool hasProgress = true; std::exchange(hasProgress, false);) {
        for (const Job& job : Missions::OpenJobs())
            if (Missions::CompleteJob(job.id))
                hasProgress = true, diary.News("island, job " + std::to_string(job.id));
        if (Milestone milestone = Missions::CurrentMilestone();
            milestone.IsReady() && Missions::ClaimMilestone(milestone.number))
            Take(RewardOf(milestone));
    }
}

void Errands::VisitTruck() const {
    if (!Cupcakes::AreOffered()) return;
    if (Cupcakes::SecondsToWait() == 0) Cupcakes::Take();
    if (!Cupcakes::NextBatch() || GameConstan.GetGem() < Cupcakes::PriceOfUpgrade() + GemsToKeep) return;
    GameConstan.AddGem(-Cupcakes::PriceOfUpgrade(), false);
    Cupcakes::Upgrade();
    diary.News("the truck brings " + std::to_string(Cupcakes::Batch()));
}

void Errands::Shop(int restaurant) const {
    GameSetting.IDRestaurant = restaurant;
    for (;;) {
        const auto upgrades = UpgradesOf();
        PendingRewards gifts;
        AddDueGifts(upgrades, gifts);
        gifts.Grant();
        const ItemUpgrade* next = RecommendedUpgrade(upgrades);
        if (!next) return BuyOutfits();
        if (next->coins > GameConstan.GetCoin() || next->gems > GameConstan.GetGem()) return;
        BuyUpgrade(*next, [] {});
        diary.Bought(next->name + ", level " + std::to_string(UpgradeLevel(next->item->product)) + ", for " +
                     std::to_string(next->coins) + " coins, restaurant " + std::to_string(restaurant));
    }
}

void Errands::BuyOutfits() const {
    for (int id = 1; id < Outfit::Count; ++id) {
        const Outfit outfit = Outfit::Of(id);
        if (outfit.IsOwned() || outfit.price > GameConstan.GetCoin() ||
            LevelProgress::CurrentLevel(1) < outfit.fromLevel)
            continue;
        outfit.Buy([] {});
        outfit.Wear();
        diary.Bought("outfit " + std::to_string(id) + " for " + std::to_string(outfit.price) + " coins");
    }
}
