/*
 * Shows the reward for winning all keys of the current world and pays it out when the button is
 * tapped. OnShow and ClickUnlock both get the reward from RewardForAllKeys, which goes through
 * shared fields of GameSetting. The tap first stores everything in one batch and then closes the
 * popup. Only after that do the reward popup and finally the map's letter follow, chained through
 * onClosed.
 */
#include "worldmap/screens/UnlockNewWorld.h"

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "app/AudioManage.h"
#include "app/Boosters.h"
#include "platform/scene/FieldList.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "popups/Parts.h"
#include "popups/RewardPopup.h"
#include "state/ConnectDB.h"
#include "state/GameSetting.h"
#include "state/ImmortalHeart.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "worldmap/ManageLevel.h"
#include "worldmap/WorldProgress.h"
#include "worldmap/screens/Letter.h"

REGISTER_COMPONENT(UnlockNewWorld);

Reward UnlockNewWorld::RewardForAllKeys(int world) {
    ConnectDB.LoadRewardWorld(world);  // fills the GameSetting fields used below
    Reward reward{.coins = GameSetting.World_RewardCoin,
                  .gems = GameSetting.World_RewardGem,
                  // At least as long as the period of unlimited hearts that is running now, if any.
                  .heartMinutes = HeartMinutesToGrant(GameSetting.World_RewardHeart),
                  .reason = "REWARD_WORLD"};
    // Zero marks an empty slot. A booster that is listed twice counts twice: 4, 4, 0 gives two of
    // booster 4.
    for (int booster : GameSetting.World_RewardBoost)
        if (booster > 0) ++reward.boosters[booster];
    return reward;
}

void UnlockNewWorld::OnShow() {
    const int world = GameSetting.IDWorldMap;
    const auto progress = WorldProgress::Of(world);
    AudioManage::PlayIapSound();
    // The nodes of the island and the landmarks are named after the samples in the drawing, which are from world 1.
    ShowPicture(*this, "isle-1", "hub/parts/isle-" + std::to_string(world));
    std::vector<Node*> landmarks;
    for (const char* name : {"landmark-donut", "landmark-breakfast", "landmark-burger"})
        landmarks.push_back(&Part(*this, name));
    // The restaurants of this world take the nodes in order. Any beyond the third are left out,
    // and with fewer than three the remaining nodes stay as they are.
    auto landmark = landmarks.begin();
    for (const Restaurant& restaurant : Restaurants)
        if (restaurant.world == world && landmark != landmarks.end())
            ShowPicture(*this, (*landmark++)->name, LandmarkPicture(restaurant));
    SetText(*this, "key-count/keys",
            std::to_string(progress.keyCount) + " / " + std::to_string(progress.levelCount));

    const Reward reward = RewardForAllKeys(world);
    SetText(*this, "tile/number", reward.coins);
    SetText(*this, "tile-2/number", reward.gems);
    SetText(*this, "tile-3/text-Min", std::to_string(reward.heartMinutes) + " " + Translate("Min"));
    constexpr const char* BoosterNodes[]{"boost-no-burn", "boost-speed", "boost-second-chance"};
    for (size_t i = 0; i < std::size(BoosterNodes); ++i)  // RewardForAllKeys has filled World_RewardBoost
        if (int booster = GameSetting.World_RewardBoost.values[i])
            FitPicture(*this, BoosterNodes[i], GetBooster(booster).Icon(),
                       Part(*this, BoosterNodes[i]).position, {64, 64});
}

void UnlockNewWorld::ClickUnlock() {
    // A second tap during closing would find the world already marked as rewarded and replace
    // onClosed, so the reward popup would not open.
    if (IsClosing()) return;
    AudioManage::PlayButtonClick();
    const int world = GameSetting.IDWorldMap;
    // Must be read before the batch below, which marks the world.
    const bool wasRewarded = LevelProgress::IsWorldRewarded(world);  // perhaps on another device
    const Reward reward = RewardForAllKeys(world);
    // Shared because the batch fills it now, while onClosed empties it after this method has
    // returned.
    auto pending = std::make_shared<PendingRewards>();
    // The mark and the pending reward belong together: the mark alone would lose the reward, and
    // the reward alone could be claimed again.
    Storage().Batch([&] {
        if (!wasRewarded) {
            LevelProgress::MarkWorldRewarded(world);
            pending->Add(reward);
        }
        // Also set if the reward was claimed before, so that the letter still comes.
        Storage().SetInt(Letter::PendingKey(world), 1);
    });
    onClosed = [wasRewarded, reward, pending] {
        auto showLetter = [] {  // the letter is due now, so the map opens it next
            if (auto map = ManageLevel::Instance()) map->ReUpdateUI();
        };
        // With a reward to show, the letter waits until that popup has closed too.
        if (wasRewarded) showLetter();
        else RewardPopup::Open(reward, std::move(*pending)).onClosed = showLetter;
    };
    HidePopup();
}

void UnlockNewWorld::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("ClickUnlock", &UnlockNewWorld::ClickUnlock);
}
