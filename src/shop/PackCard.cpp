#include "shop/PackCard.h"

#include "platform/scene/FieldList.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "popups/HelperBadges.h"
#include "popups/Parts.h"
#include "popups/TimeText.h"
#include "shop/IAPItem.h"
#include "shop/SaleWindow.h"
#include "state/NotificationCenter.h"
#include "state/StorePrices.h"

REGISTER_COMPONENT(PackCard);

namespace {
void ShowIf(const Node& card, std::string_view part, bool isNeeded) {
    if (Node* its = card.Find(part)) its->SetActive(isNeeded);
}

// Fits the line through an old number to the current width of that number.
void Strike(const Node& card, std::string_view group, std::string_view number) {
    constexpr float Drawn = 60, Beyond = 10;
    Node *its = card.Find(group), *words = its ? its->Find(number) : nullptr;
    Node* line = its ? its->Find("price-strike") : nullptr;
    Rect room;
    if (!line || !words->Get<Text>()->Bounds(room)) return;
    float length = room.size.x + Beyond;
    line->scale.x = length / Drawn;
    line->at.x = words->at.x - length / 2;
}

// Without an old price beside it, the button moves to the middle of the space for both.
float ButtonPlace(const Node& card, const Node& buy, float drawn) {
    const Node *before = card.Find("price-before"), *words = before ? before->Find("old-price") : nullptr;
    if (!words || before->IsSwitchedOn()) return drawn;
    return (before->at.x - words->size.x / 2 + drawn + buy.size.x / 2) / 2;
}
}  // namespace

void PackCard::OnCreate() {
    NotificationCenter.AddObserver(*this, "StorePrices", [this](const Json&) {
        if (IsRunning()) Fill();
    });
    if (Node* buy = node().Find("buy")) {
        buyAt = buy->at.x;
        if (!buy->Get<IAPItem>()) buy->Add<IAPItem>();
    }
    if (Node* row = node().Find("amounts"))
        for (Node* tile : row->Children()) amounts.emplace_back(tile, tile->at.x);
}

void PackCard::OnEnable() {
    Fill();
    if (node().Find("timer"))
        Every(
            0.5f, "sale", [this] { ShowSale(); }, Time::Real);
}

void PackCard::Show(PACK_IAP its) {
    pack = its;
    if (IsRunning()) Fill();
}

void PackCard::Say(std::string_view part, const std::string& words, bool isNeeded) {
    Node* its = node().Find(part);
    if (!its) return;
    its->SetActive(isNeeded);
    its->Get<Text>()->Say(words);
}

void PackCard::Fill() {
    Prize prize = ContentsOf(pack);
    const PackKind& kind = KindOf(pack);
    if (Node* name = node().Find("name")) name->Get<Text>()->SayTerm(kind.name);
    if (Node* picture = node().Find("picture")) picture->Get<Image>()->Show(kind.picture);
    ShowAmounts(prize);
    if (Node* room = node().Find("helpers")) ShowHelpers(*room, prize.boosters);
    ShowSale();
}

void PackCard::ShowAmounts(const Prize& prize) {
    ShowIf(node(), "coins-tile", prize.coins > 0);
    ShowIf(node(), "gems-tile", prize.gems > 0);
    Say("coins", std::to_string(prize.coins), prize.coins > 0);
    Say("gems", std::to_string(prize.gems), prize.gems > 0);
    bool isAlone = prize.coins <= 0 || prize.gems <= 0;
    for (auto [tile, place] : amounts) tile->at.x = isAlone ? 0 : place;
    int before = GemsBefore(pack);
    ShowIf(node(), "gems-before", before > 0 && before < prize.gems);
    Say("old-gems", std::to_string(before), true);
    Strike(node(), "gems-before", "old-gems");
}

// During a sale the badge shows what the reduced price is worth; otherwise, how many gems come on top. Both in percent.
void PackCard::ShowSale() {
    const int left = SaleWindow::Look(pack);
    int value = left > 0 ? ValuePercent(pack) : 0, extra = ExtraPercent(pack);
    ShowIf(node(), "timer", left > 0);
    Say("countdown", CountdownText(left), true);
    ShowIf(node(), "price-before", value > 0);
    Say("old-price", getIAPPriceText(ProductOf(pack).id), true);
    Strike(node(), "price-before", "old-price");
    if (Node* badge = node().Find("badge")) {
        badge->SetActive(value > 0 || extra > 0);
        Say("badge-number", (value > 0 ? std::to_string(value) : "+" + std::to_string(extra)) + "%", true);
    }
    if (Node* buy = node().Find("buy")) {
        buy->at.x = ButtonPlace(node(), *buy, buyAt);
        buy->Get<IAPItem>()->Sell(ProductOf(pack, left > 0));
    }
}

void PackCard::Fields(FieldList& f) { f("pack", pack); }
