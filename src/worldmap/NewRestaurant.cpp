/*
 * Presents a newly opened restaurant and hands out its reward. OnShow asks the world's progress
 * for the restaurant, Fill shows the amounts and starts Unveil, which ends by bringing in the
 * claim button. OnClickCloseButton records the opening and the reward owed before Claim runs its
 * animation, pays the prizes and hides the popup. The map's own effects wait until the popup has
 * closed.
 */
#include "worldmap/NewRestaurant.h"

#include "app/AudioManage.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/store/KeyValueStore.h"
#include "platform/text/Language.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "ui_fx/FlyingRewards.h"
#include "ui_fx/MiniTopbar.h"
#include "worldmap/KeyLocks.h"
#include "worldmap/ManageLevel.h"
#include "worldmap/TopBarMap.h"
#include "worldmap/WorldProgress.h"

REGISTER_COMPONENT(NewRestaurant);

void NewRestaurant::OnShow() {
    AudioManage::PlayIapSound();
    // A result of 0 means that no restaurant is due, and then nothing is filled in or unveiled.
    if (int next = WorldProgress::Of(GameSetting.IDWorldMap).RestaurantToOpen()) Fill(next);
}

void NewRestaurant::Fill(int restaurant) {
    IDRes = restaurant;
    reward = RestaurantReward::Of(restaurant);
    GameSetting.SP_Res = reward.starterPack;
    txtCoins->Say(std::to_string(reward.coins));
    txtGems->Say(std::to_string(reward.gems));
    txtHeart->Say(std::to_string(reward.heartMinutes) + " " + Translate("Min"));
    // Hides the whole row of a reward whose amount is 0, picture included, because the text's
    // parent is the row.
    txtCoins->node().Parent()->SetActive(reward.coins > 0);
    txtGems->node().Parent()->SetActive(reward.gems > 0);
    txtHeart->node().Parent()->SetActive(reward.heartMinutes > 0);
    Run(Unveil());
}

// Grey first; the lock opens and drops, a flash, and the colours are there.
Task NewRestaurant::Unveil() {
    const Restaurant& its = *FindRestaurant(IDRes);
    std::string landmark = "map" + std::to_string(its.world) + "/parts/landmark-" + std::string(its.theme);
    // Remembered before the animation, which grows the picture to 108 % and must return it to
    // exactly this scale.
    Vec2 size = imgRes->node().scale;
    imgRes->Show(landmark + "-locked");
    lock->SetActive(false);
    // The button is scaled to nothing until the end. It starts to grow after 0.9 + 0.6 = 1.5
    // seconds and has its full size 0.4 seconds later.
    btnClaim->scale = {0, 0};
    co_await RealSeconds(0.9f);
    lock->SetActive(true);
    imgRes->Show(landmark);
    for (float side : {-160.0f, 160.0f})
        Burst("confetti", node(), imgRes->node().PlaceOnCanvas() + Vec2{side, 380}).node().scale = {2, 2};
    Animate(imgRes->node())
        .ScaleTo(size * 1.08f)
        .Over(0.15f)
        .Next()
        .ScaleTo(size)
        .Over(0.35f)
        .Ease(Ease::OutBack)
        .RealTime();
    Animate(*lock).MoveBy({0, -60}).FadeAllTo(0).Over(0.6f).Ease(Ease::InQuad).RealTime();
    co_await RealSeconds(0.6f);
    Animate(*btnClaim).ScaleTo(1).Over(0.4f).Ease(Ease::OutBack).RealTime();
}

void NewRestaurant::OnClickCloseButton() {
    // Lets only the first tap through, since the popup stays open while the rewards fly.
    if (std::exchange(clicked, true)) return;
    AudioManage::PlayButtonNormalClick();
    // The opening and the debt belong in one batch, so that they are stored together. The reward
    // is owed only if OpenRestaurant reports success.
    Store().Batch([&] {
        if (KeyLocks::OpenRestaurant(IDRes))
            prizes.Owe({.coins = reward.coins,
                        .gems = reward.gems,
                        .heartMinutes = reward.heartMinutes,
                        .reason = "REWARD_NEW_REST"});
    });
    Run(Claim());
}

Task NewRestaurant::Claim() {
    btnClaim->SetActive(false);
    AudioManage::PlayClickCoin();
    float takes = 0;
    auto fly = [&](const char* picture, Text& row, const char* wallet, int amount) {
        // At most 8 pictures fly, whatever the amount: 500 coins send 8, while 3 gems send 3.
        // `takes` keeps the longest flight, and stays 0 if nothing flies, so the payment then
        // isn't held up.
        if (auto bar = MiniTopbar::Instance(); bar && amount > 0)
            takes = std::max(takes, FlyRewards({picture, row.node().Parent()->PlaceOnCanvas(),
                                                bar->PlaceOf(wallet), std::min(amount, 8), 0.8f}));
    };
    fly("screens/parts/coin", *txtCoins, "wallet-coins", reward.coins);
    fly("screens/parts/gem", *txtGems, "wallet-gems", reward.gems);
    if (reward.heartMinutes > 0) {
        Node& badge = TheStage().Spawn("map/heart-reward", node());
        badge.SetPlaceOnCanvas(txtHeart->node().PlaceOnCanvas());
        badge.GetAll<Text>().front()->Say(std::to_string(reward.heartMinutes) + "m");
    }
    co_await RealSeconds(takes);
    prizes.Pay();
    co_await RealSeconds(1);
    // Captures the restaurant's number by value, so the callback doesn't depend on this popup
    // after it has closed. It must be set before HidePopup.
    onClosed = [restaurant = IDRes] {
        if (auto bar = TopBarMap::Instance()) bar->updateHeart();
        if (auto path = ManageLevel::Instance()) path->EffectUnlock(restaurant);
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
