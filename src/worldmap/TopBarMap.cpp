#include "worldmap/TopBarMap.h"

#include <algorithm>
#include <string>

#include "app/AudioManage.h"
#include "platform/device/Device.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "popups/TimeText.h"
#include "popups/Tooltip.h"
#include "popups/UIPopup.h"
#include "state/AppHooks.h"
#include "state/EventDispatcher.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Hearts.h"
#include "state/ImmortalHeart.h"
#include "state/LevelProgress.h"
#include "worldmap/UIMapHandle.h"
#include "worldmap/WorldProgress.h"

REGISTER_COMPONENT(TopBarMap);

void TopBarMap::OnEnable() {
    AppHooks.RedrawTopBarMap = [] {
        if (auto bar = TopBarMap::Instance()) bar->updateCoinGem();
    };
    // After a level, the bar starts with the amounts from before it.
    txtCoins.Show(GameSetting.FromTitleOrResort() ? GameConstan.GetCoin() : GameSetting.Current_Coins_Temp);
    txtGems.Show(GameSetting.FromTitleOrResort() ? GameConstan.GetGem() : GameSetting.Current_Gems_Temp);
    updateHeart();
    UpdateKey();
    UpdateCard();
    Every(RealSeconds(1), "hearts", [this] { updateHeart(); });
}

void TopBarMap::OnStart() {
    After(RealSeconds(0.5f), "wallet", [this] { UpdateCoinsGemEffect(); });
}

void TopBarMap::updateHeart() {
    int unlimitedSeconds = UnlimitedHeartSecondsLeft();
    HeartClock clock = AddRegeneratedHearts();
    infinityHeart->SetActive(unlimitedSeconds > 0);
    txtHeart->node().SetActive(unlimitedSeconds == 0);
    btnAddHeart->SetActive(unlimitedSeconds == 0 && clock.hearts < GameConstan.maxHeart);
    // Both countdowns show a second less than is left, so that they read 00:00 during the last second.
    if (unlimitedSeconds > 0) return txtTimeHeart->SetText(ClockText(unlimitedSeconds - 1));
    txtHeart->SetText(std::to_string(clock.hearts));
    if (clock.hearts == GameConstan.maxHeart) txtTimeHeart->SetTextKey("Full");
    else txtTimeHeart->SetText(ClockText(std::max(0, clock.SecondsToNext(Now()) - 1)));
}

// HeldHeartKey is still stored if closing the game in the middle of a level has cost a heart.
void TopBarMap::ReportLostHeart() {
    if (Storage().HasKey(HeldHeartKey)) Run(ShowLostHeartTooltip());
}

// Waits until the bar has slid in. HeldHeartKey stays stored until then, in case the player leaves the map first.
Task TopBarMap::ShowLostHeartTooltip() {
    co_await Until([this] {
        const bool isInView = node().CanvasPosition().y < TheDevice().canvasSize.y / 2;
        return isInView && !HasTweens(node()) && !IsAnyPopupOpen();
    });
    Storage().DeleteKey(HeldHeartKey);
    // No tooltip if all hearts have come back in the meantime.
    if (AddRegeneratedHearts().hearts < GameConstan.maxHeart) ShowTooltip(Translate("HeartLeft"), *imgHeart);
}

void TopBarMap::updateCoinGem() {
    txtCoins.Show(std::max(0, GameConstan.GetCoin()));
    txtGems.Show(std::max(0, GameConstan.GetGem()));
}

void TopBarMap::UpdateCoinsGemEffect() {
    txtCoins.CountTo(std::max(0, GameConstan.GetCoin()));
    txtGems.CountTo(std::max(0, GameConstan.GetGem()));
}

// A key or card that was just won (isShowKey, isShowCard) isn't counted until it has landed on the bar.
void TopBarMap::UpdateKey() {
    auto progress = WorldProgress::Of(GameSetting.IDWorldMap);
    int keys = std::max(0, progress.keyCount - (GameSetting.isShowKey ? 1 : 0));
    TxtKey->SetText(std::to_string(keys) + "/" + std::to_string(progress.levelCount));  // each level has one key
    txtStars->SetText(std::to_string(progress.WonStars()) + "/" + std::to_string(3 * progress.levelCount));
    txtLevel->SetText(std::to_string(progress.currentLevel));
}
void TopBarMap::UpdateCard() {
    textCard->SetText(std::to_string(std::max(0, LevelProgress::CardCount() - (GameSetting.isShowCard ? 1 : 0))));
}

void TopBarMap::Bounce(Ref<Node>& counter) {
    Animate(*counter).ScaleTo(1.15f).Over(0.12f).Next().ScaleTo(1).Over(0.25f).Ease(Ease::OutBack).RealTime();
}
void TopBarMap::PlayAnimationKey() {
    UpdateKey();
    Bounce(imgKey);
}
void TopBarMap::PlayAnimationCard() {
    UpdateCard();
    Bounce(imgCard);
}

void TopBarMap::BuyHeart() {
    AudioManage::PlayButtonClick();
    if (!CheckImmortalHeart() && GameConstan.GetHeart() < GameConstan.maxHeart)
        EventDispatcher.Dispatch(EventName::ClickBuyHeart);  // UIMapHandle opens the offer
}

void TopBarMap::BuyGems() {
    AudioManage::PlayButtonClick();
    if (auto mapUI = UIMapHandle::Instance()) mapUI->OnShowShop(TAB_IAP::GEM);
}

void TopBarMap::ShowTutKey() {
    AudioManage::PlayLvBtnClick();
    OpenPopup("keys-info");
}
void TopBarMap::ShowTutCard() {
    AudioManage::PlayLvBtnClick();
    OpenPopup("cards-info");
}

void TopBarMap::Fields(FieldList& f) {
    f("imgCoins", imgCoins);
    f("imgGems", imgGems);
    f("imgKey", imgKey);
    f("imgHeart", imgHeart);
    f("imgCard", imgCard);
    f("txtCoins", txtCoins.text);
    f("txtGems", txtGems.text);
    f("txtHeart", txtHeart);
    f("txtTimeHeart", txtTimeHeart);
    f("TxtKey", TxtKey);
    f("textCard", textCard);
    f("txtStars", txtStars);
    f("txtLevel", txtLevel);
    f("infinityHeart", infinityHeart);
    f("btnAddHeart", btnAddHeart);
    f.Action("BuyHeart", &TopBarMap::BuyHeart);
    f.Action("BuyGems", &TopBarMap::BuyGems);
    f.Action("ShowTutKey", &TopBarMap::ShowTutKey);
    f.Action("ShowTutCard", &TopBarMap::ShowTutCard);
}
