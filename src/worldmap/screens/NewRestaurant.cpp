/*
 * Looks up the restaurant that is due to open, fills in its reward and starts a timed unlocking
 * animation that ends by bringing in the claim button. A tap on that button first stores the claim
 * and only then starts the flight to the wallet. The reward is granted after the flight, and the
 * map is updated once the popup has closed. The later steps all rely on the id and the reward that
 * were set when the popup opened.
 */
#include "worldmap/screens/NewRestaurant.h"

#include <algorithm>
#include <string>
#include <utility>

#include "app/AudioManage.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "popups/FlyToWallet.h"
#include "popups/Parts.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "worldmap/KeyGates.h"
#include "worldmap/ManageLevel.h"
#include "worldmap/TopBarMap.h"
#include "worldmap/WorldProgress.h"

REGISTER_COMPONENT(NewRestaurant);

void NewRestaurant::OnShow() {
    AudioManage::PlayIapSound();
    // An id of 0 counts as false: then no restaurant is due, and neither the labels nor the
    // animation are touched.
    if (int next = WorldProgress::Of(GameSetting.IDWorldMap).RestaurantToOpen()) ShowRestaurant(next);
}

void NewRestaurant::ShowRestaurant(int id) {
    IDRes = id;
    reward = RestaurantReward::Of(id);
    GameSetting.SP_Res = reward.offersStarterPack;
    txtCoins->SetText(std::to_string(reward.coins));
    txtGems->SetText(std::to_string(reward.gems));
    txtHeart->SetTextKey("Minutes", {std::to_string(reward.heartMinutes)});
    // A part that is 0 hides the label's parent, so whatever else sits under that parent
    // disappears with the number.
    txtCoins->node().Parent()->SetActive(reward.coins > 0);
    txtGems->node().Parent()->SetActive(reward.gems > 0);
    txtHeart->node().Parent()->SetActive(reward.heartMinutes > 0);
    Run(AnimateUnlocking());
}

// Shows the restaurant in grey first. Then an open lock appears and drops, and the colours appear under
// confetti.
Task NewRestaurant::AnimateUnlocking() {
    const Restaurant& restaurant = *FindRestaurant(IDRes);
    // Read before any tween starts, because the bounce below must end at exactly this scale.
    Vec2 scale = imgRes->node().scale;
    imgRes->SetPicture(LandmarkPicture(restaurant, /*isOpen=*/false));
    lock->SetActive(false);
    btnClaim->scale = {0, 0};
    co_await RealSeconds(0.9f);
    lock->SetActive(true);
    imgRes->SetPicture(LandmarkPicture(restaurant));
    for (float x : {-160.0f, 160.0f})
        Burst("confetti", node(), imgRes->node().CanvasPosition() + Vec2{x, 380}).node().scale = {2, 2};
    // The bounce takes 0.15 + 0.35 = 0.5 seconds, so it is over before the 0.6-second wait ends
    // and the button starts to grow.
    Animate(imgRes->node())
        .ScaleTo(scale * 1.08f)
        .Over(0.15f)
        .Next()
        .ScaleTo(scale)
        .Over(0.35f)
        .Ease(Ease::OutBack)
        .RealTime();
    Animate(*lock).MoveBy({0, -60}).FadeAllTo(0).Over(0.6f).Ease(Ease::InQuad).RealTime();
    co_await RealSeconds(0.6f);
    Animate(*btnClaim).ScaleTo(1).Over(0.4f).Ease(Ease::OutBack).RealTime();
}

void NewRestaurant::OnClickCloseButton() {
    // The button already accepts taps while it is growing from nothing.
    const bool isButtonVisible = btnClaim->scale.x > 0.5f;
    // The order matters: a tap that comes too early stops at the first test and leaves isClaimed
    // false, so a later tap still works. The first accepted tap sets the flag, and further taps
    // return here.
    if (!isButtonVisible || std::exchange(isClaimed, true)) return;
    AudioManage::PlayButtonNormalClick();
    Storage().Batch([&] {
        const bool hasOpenedNow = KeyGates::OpenRestaurant(IDRes);
        // The reward is added only if this call has opened the restaurant, so one that was already
        // open adds nothing.
        if (hasOpenedNow) pendingReward.Add(reward);
    });
    Run(GrantRewardAndClose());
}

Task NewRestaurant::GrantRewardAndClose() {
    ShrinkAway(*btnClaim);
    auto fly = [this](const Reward& part, const Text& label) {  // returns the seconds until it lands
        return FlyToWallet(part, label.node().Parent()->CanvasPosition(), node());
    };
    // Both flights start at once, so the longer one decides the wait: with 0.8 and 1.1 seconds, it
    // is 1.1.
    float flightSeconds =
        std::max(fly({.coins = reward.coins}, *txtCoins), fly({.gems = reward.gems}, *txtGems));
    fly({.heartMinutes = reward.heartMinutes}, *txtHeart);  // only shows a label, so there is no flight to wait for
    co_await RealSeconds(flightSeconds);
    pendingReward.Grant();
    co_await RealSeconds(1);
    // Copies the id instead of capturing the popup, because this runs when the popup closes. The
    // bar or the map may not exist by then, hence the checks.
    onClosed = [restaurant = IDRes] {
        if (auto bar = TopBarMap::Instance()) bar->updateHeart();
        if (auto map = ManageLevel::Instance()) map->EffectUnlock(restaurant);
    };
    HidePopup();
}

void NewRestaurant::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("imgRes", imgRes);
    f("lock", lock);
    f("btnClaim", btnClaim);
    f("txtCoins", txtCoins);
    f("txtGems", txtGems);
    f("txtHeart", txtHeart);
    f.Action("OnClickCloseButton", &NewRestaurant::OnClickCloseButton);
}
