#include "shop/BuyBosster.h"

#include "app/AudioManage.h"
#include "app/Boosters.h"
#include "app/MyFirebaseTracking.h"
#include "app/Pay.h"
#include "platform/base/NearestInt.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/text/Language.h"
#include "platform/widgets/Button.h"
#include "popups/Parts.h"
#include "popups/WarningManage.h"
#include "shop/UIPopupInfo.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/NotificationCenter.h"
#include "state/Outside.h"

REGISTER_COMPONENT(BuyBosster);

namespace {
std::string Card(int typeBoost, const char* part = "") {
    return "booster-" + std::to_string(typeBoost + 1) + part;
}

int PriceOfSome(const Booster& kind) { return NearestInt(int64_t{kind.Price()} * GameSetting.QuantityBoot); }
}  // namespace

void BuyBosster::OnCreate() {
    Node& list = Part(*this, "content");
    for (int type = 0; type < BoosterKinds; ++type) {
        if (!BoosterNumber(type + 1).IsSold()) continue;
        Node& card = TheStage().Spawn("shop/booster", list);
        card.name = Card(type);
        PopupInfor->lstItem[type] = &card;
        card.Get<Button>()->OnClick.Set([this, type] { ShowInforBoost(type); });
        card.Find("buy")->Get<Button>()->OnClick.Set([this, type] { ClickBuyBoost(type); });
    }
}

void BuyBosster::OnEnable() {
    PopupInfor->node().SetActive(false);
    OnUpdateNumboost();
}

void BuyBosster::OnUpdateNumboost() {
    if (!IsRunning()) return;  // OnEnable fills the cards later
    for (int type = 0; type < BoosterKinds; ++type)
        if (BoosterNumber(type + 1).IsSold()) Fill(type);
}

void BuyBosster::Fill(int typeBoost) {
    const Booster& kind = BoosterNumber(typeBoost + 1);
    bool open = kind.IsOpenInShop();
    SayTerm(*this, Card(typeBoost, "/name"), kind.name);
    ShowPicture(*this, Card(typeBoost, "/picture"), kind.Badge());
    ShowPart(*this, Card(typeBoost, "/locked"), !open);
    ShowPart(*this, Card(typeBoost, "/open"), open);
    if (!open) return SayTerm(*this, Card(typeBoost, "/level"), "Level1", {std::to_string(kind.OpensAt())});
    Say(*this, Card(typeBoost, "/amount"), "x" + std::to_string(GameSetting.QuantityBoot));
    SayTerm(*this, Card(typeBoost, "/stock"), "YouhaveBoost", {std::to_string(std::max(0, int{kind.Held()}))});
    Say(*this, Card(typeBoost, "/price"), PriceOfSome(kind));
}

void BuyBosster::ClickBuyBoost(int typeBoost) {
    const Booster& kind = BoosterNumber(typeBoost + 1);
    if (!kind.IsSold() || !kind.IsOpenInShop()) return;
    AudioManage::PlayButtonNormalClick();
    PopupInfor->node().SetActive(false);
    int number = GameSetting.QuantityBoot, price = PriceOfSome(kind);
    WarningManage::Ask({.picture = kind.picture,
                        .term = "WarnBuy",
                        .values = {std::to_string(number), Translate(kind.name)},
                        .gems = price},
                       [self = Ref<BuyBosster>(this), typeBoost, price, number] {
                           if (self) self->Buy(typeBoost, price, number);
                       });
}

void BuyBosster::Buy(int typeBoost, int price, int number) {
    const Booster& kind = BoosterNumber(typeBoost + 1);
    if (GameConstan.GetGem() < price && Outside.HasInternet()) Outside.LogAppEvent("Buy_Boost_ShowShop", 1);
    Pay({.gems = price, .reason = kind.sale.reason}, [&] {
        kind.Held() = NearestInt(std::max<int64_t>(0, kind.Held()) + number);
        MyFirebaseTracking::ClickBuyItem(kind.sale.item, kind.sale.name, false);
        MyFirebaseTracking::UserBoost();
        NotificationCenter.PostNotification("BoostersChanged");
        Fill(typeBoost);
    });
}

void BuyBosster::ShowInforBoost(int typeBoost) {
    constexpr float Read = 3;
    AudioManage::PlayButtonClick();
    PopupInfor->node().SetActive(false);
    PopupInfor->node().SetActive(true);
    PopupInfor->ShowInforBoost(typeBoost);
    After(
        Read, "read", [this] { PopupInfor->node().SetActive(false); }, Time::Real);
}

void BuyBosster::Fields(FieldList& f) { f("PopupInfor", PopupInfor); }
