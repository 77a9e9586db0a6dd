#include "shop/BuyBosster.h"

#include "app/AudioManage.h"
#include "app/Boosters.h"
#include "app/MyFirebaseTracking.h"
#include "app/Pay.h"
#include "platform/base/NearestInt.h"
#include "platform/scene/FieldList.h"
#include "platform/text/Language.h"
#include "state/GameSetting.h"
#include "state/NotificationCenter.h"
#include "ui_fx/Parts.h"
#include "ui_fx/UIPopupInfo.h"
#include "ui_fx/WarningManage.h"

REGISTER_COMPONENT(BuyBosster);

namespace {
struct Row {  // for the statistics
    const char *reason, *item, *name;
};
constexpr Row Rows[]{
    {"BUY_NOFIRE", "boost_pack_0", "booster_no_fire"},
    {"BUY_bstTIMER", "boost_pack_1", "booster_timer"},
    {"BUY_bstPrice", "boost_pack_2", "booster_price"},
    {"BUY_bstSpeed", "boost_pack_6", "booster_gameplay1"},
    {"BUY_bstPatience", "boost_pack_5", "booster_gameplay2"},
    {"BUY_bstFastCook", "boost_pack_7", "booster_gameplay3"},
    {"BUY_bstNMC", "boost_pack_3", "booster_customer"},
    {"BUY_bstNMT", "boost_pack_4", "booster_30s"},
};
constexpr int Kinds = static_cast<int>(std::size(Rows));

std::string Card(int typeBoost, const char* part = "") {
    return "booster-" + std::to_string(typeBoost + 1) + part;
}

int PriceOfSome(const Booster& kind) { return NearestInt(int64_t{kind.Price()} * GameSetting.QuantityBoot); }
}  // namespace

void BuyBosster::OnEnable() {
    PopupInfor->node().SetActive(false);
    OnUpdateNumboost();
}

void BuyBosster::OnUpdateNumboost() {
    for (int type = 0; type < Kinds; ++type) Fill(type);
}

void BuyBosster::Fill(int typeBoost) {
    const Booster& kind = BoosterNumber(typeBoost + 1);
    bool open = kind.IsOpenInShop();
    SayTerm(*this, Card(typeBoost, "/name"), kind.name);
    ShowPart(*this, Card(typeBoost, "/locked"), !open);
    ShowPart(*this, Card(typeBoost, "/open"), open);
    if (!open)
        return SayTerm(*this, Card(typeBoost, "/level"), "Level1",
                       {std::to_string(GameSetting.*kind.unlockLevel)});
    Say(*this, Card(typeBoost, "/amount"), "x" + std::to_string(GameSetting.QuantityBoot));
    SayTerm(*this, Card(typeBoost, "/stock"), "YouhaveBoost", {std::to_string(std::max(0, int{kind.Held()}))});
    Say(*this, Card(typeBoost, "/price"), PriceOfSome(kind));
}

void BuyBosster::ClickBuyBoost(int typeBoost) {
    const Booster& kind = BoosterNumber(typeBoost + 1);
    if (typeBoost < 0 || typeBoost >= Kinds || !kind.IsOpenInShop()) return;
    AudioManage::PlayButtonNormalClick();
    PopupInfor->node().SetActive(false);
    int number = GameSetting.QuantityBoot, price = PriceOfSome(kind);
    WarningManage::Ask({.picture = kind.picture,
                        .term = "WarnBuy",
                        .values = {std::to_string(number), Translate(kind.name)},
                        .yes = "Buy"},
                       [self = Ref<BuyBosster>(this), typeBoost, price, number] {
                           if (self) self->Buy(typeBoost, price, number);
                       });
}

void BuyBosster::Buy(int typeBoost, int price, int number) {
    const Booster& kind = BoosterNumber(typeBoost + 1);
    const Row& row = Rows[typeBoost];
    Pay({.gems = price, .reason = row.reason}, [&] {
        kind.Held() = NearestInt(std::max<int64_t>(0, kind.Held()) + number);
        MyFirebaseTracking::ClickBuyItem(row.item, row.name, false);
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

void BuyBosster::Fields(FieldList& f) {
    f("PopupInfor", PopupInfor);
    f.Action("ClickBuyBoost", &BuyBosster::ClickBuyBoost);
    f.Action("ShowInforBoost", &BuyBosster::ShowInforBoost);
}
