/*
 * Fills a list with a card for each kind of booster for sale and sells packs of
 * GameSetting.QuantityBoot boosters. OnCreate builds the cards and connects their buttons, and
 * FillCard writes the current state into one card. A purchase runs from ClickBuyBoost, which asks
 * the player, through Buy to Pay(), whose callback adds the boosters. Both callbacks hold a Ref to
 * this component and check it, because it may be gone by then.
 */
#include "shop/BuyBosster.h"

#include <algorithm>
#include <cstdint>
#include <string>

#include "app/AudioManage.h"
#include "app/Boosters.h"
#include "app/MyFirebaseTracking.h"
#include "app/Pay.h"
#include "platform/base/ClampToInt.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Button.h"
#include "popups/Parts.h"
#include "popups/WarningManage.h"
#include "shop/UIPopupInfo.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/NotificationCenter.h"

REGISTER_COMPONENT(BuyBosster);

namespace {
// `typeBoost` starts at 0, but boosters are numbered from 1.
std::string CardPart(int typeBoost, const char* part = "") {
    // For typeBoost 0 and part "/price", this gives "booster-1/price", the path to a part of the
    // card that OnCreate names "booster-1".
    return "booster-" + std::to_string(typeBoost + 1) + part;
}

int PackPrice(const Booster& booster) {  // each card sells QuantityBoot boosters at once
    // Multiplied in 64 bits, so that a huge product is clamped to the range of int instead of
    // overflowing.
    return ClampToInt(int64_t{booster.Price()} * GameSetting.QuantityBoot);
}
}  // namespace

void BuyBosster::OnCreate() {
    Node& list = Part(*this, "content");
    for (int typeBoost = 0; typeBoost < BoosterKindCount; ++typeBoost) {
        if (!GetBooster(typeBoost + 1).IsForSale()) continue;
        Node& card = TheStage().Spawn("shop/booster", list);
        card.name = CardPart(typeBoost);
        // Indexed by kind, not by place in the list: a kind that isn't for sale is skipped above
        // and gets no entry here.
        PopupInfor->lstItem[typeBoost] = &card;  // the tooltip appears above this card
        card.Get<Button>()->OnClick.Set([this, typeBoost] { ShowInforBoost(typeBoost); });
        card.Find("buy")->Get<Button>()->OnClick.Set([this, typeBoost] { ClickBuyBoost(typeBoost); });
    }
}

// OnUpdateNumboost ignores calls while the shop is inactive, so the cards catch up here each time
// it is enabled.
void BuyBosster::OnEnable() {
    PopupInfor->node().SetActive(false);
    OnUpdateNumboost();
}

void BuyBosster::OnUpdateNumboost() {
    if (!IsActiveAndEnabled()) return;  // OnEnable fills the cards later
    for (int typeBoost = 0; typeBoost < BoosterKindCount; ++typeBoost)
        if (GetBooster(typeBoost + 1).IsForSale()) FillCard(typeBoost);
}

void BuyBosster::FillCard(int typeBoost) {
    const Booster& booster = GetBooster(typeBoost + 1);
    bool isUnlocked = booster.IsUnlockedInShop();
    SetTextKey(*this, CardPart(typeBoost, "/name"), booster.nameTextKey);
    ShowPicture(*this, CardPart(typeBoost, "/picture"), booster.Icon());
    ShowPart(*this, CardPart(typeBoost, "/locked"), !isUnlocked);
    ShowPart(*this, CardPart(typeBoost, "/open"), isUnlocked);
    if (!isUnlocked)
        return SetTextKey(*this, CardPart(typeBoost, "/level"), "Level1",
                          {std::to_string(booster.UnlockedAtLevel())});
    SetText(*this, CardPart(typeBoost, "/amount"), "x" + std::to_string(GameSetting.QuantityBoot));
    // A damaged saved game can contain a negative count.
    SetTextKey(*this, CardPart(typeBoost, "/stock"), "YouhaveBoost",
               {std::to_string(std::max(0, int{booster.Count()}))});
    SetText(*this, CardPart(typeBoost, "/price"), PackPrice(booster));
}

void BuyBosster::ClickBuyBoost(int typeBoost) {
    const Booster& booster = GetBooster(typeBoost + 1);
    // OnCreate connects the buy button on locked cards too, so the tap has to be checked here.
    if (!booster.IsForSale() || !booster.IsUnlockedInShop()) return;
    AudioManage::PlayButtonNormalClick();
    PopupInfor->node().SetActive(false);
    // Fixed before the question is asked, so the player pays the price and gets the quantity shown
    // there, even if QuantityBoot changes meanwhile.
    int quantity = GameSetting.QuantityBoot, price = PackPrice(booster);
    WarningManage::Ask({.picture = booster.picture,
                        .textKey = "WarnBuy",
                        .values = {std::to_string(quantity), Translate(booster.nameTextKey)},
                        .gemPrice = price},
                       [self = Ref<BuyBosster>(this), typeBoost, price, quantity] {
                           if (self) self->Buy(typeBoost, price, quantity);
                       });
}

void BuyBosster::Buy(int typeBoost, int price, int quantity) {
    const Booster& booster = GetBooster(typeBoost + 1);
    if (GameConstan.GetGem() < price && AppHooks.HasInternet())
        AppHooks.LogAppEvent("Buy_Boost_ShowShop", 1);  // Pay() then offers gem packs to the player
    // `booster` is captured by reference, so it must outlive the payment. The boosters are added
    // even if this component is gone; only refreshing the card needs it.
    Pay({.gems = price, .reason = booster.sale.reason}, [self = Ref(this), &booster, typeBoost, quantity] {
        // A damaged count of -2 is treated as 0, so a pack of 3 results in 3 boosters, not 1.
        booster.Count() = ClampToInt(std::max<int64_t>(0, booster.Count()) + quantity);
        MyFirebaseTracking::ClickBuyItem(booster.sale.item, booster.sale.name, /*isPremium=*/false);
        MyFirebaseTracking::UserBoost();
        NotificationCenter.PostNotification("BoostersChanged");
        if (self) self->FillCard(typeBoost);
    });
}

void BuyBosster::ShowInforBoost(int typeBoost) {
    constexpr float TooltipSeconds = 7;  // like the other tooltips on a map
    AudioManage::PlayButtonClick();
    PopupInfor->node().SetActive(false);  // so that the tooltip grows again if it was already open
    ShowPart(*this, "info", true);
    PopupInfor->ShowInforBoost(typeBoost);
    // Without this, the timer of an earlier tap would close the new tooltip: after taps at 0 and 5
    // seconds, it would close at 7 instead of 12.
    Cancel("hide tooltip");
    After(RealSeconds(TooltipSeconds), "hide tooltip", [this] { ShrinkAway(PopupInfor->node()); });
}

void BuyBosster::CloseInfor() {
    AudioManage::PlayButtonClose();
    ShrinkAway(PopupInfor->node());
}

void BuyBosster::Fields(FieldList& f) {
    f("PopupInfor", PopupInfor);
    f.Action("CloseInfor", &BuyBosster::CloseInfor);
}
