#include "shop/PackCard.h"

#include "platform/scene/FieldList.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "popups/BoosterBadges.h"
#include "popups/Parts.h"
#include "popups/TimeText.h"
#include "shop/IAPItem.h"
#include "shop/TimedSale.h"
#include "state/NotificationCenter.h"
#include "state/StorePrices.h"

REGISTER_COMPONENT(PackCard);

namespace {
void ShowIfPresent(const Node& card, std::string_view part, bool isShown) {
    if (Node* node = card.Find(part)) node->SetActive(isShown);
}

// Fits the line that strikes through an old price or number of gems to the width of its text.
void FitStrikethrough(const Node& card, std::string_view groupName, std::string_view textName) {
    constexpr float DrawnLength = 60, Overhang = 10;  // DrawnLength: of the line at scale 1
    Node *group = card.Find(groupName), *text = group ? group->Find(textName) : nullptr;
    Node* line = group ? group->Find("price-strike") : nullptr;  // the line has this name in "gems-before", too
    Rect bounds;
    if (!line || !text->Get<Text>()->Bounds(bounds)) return;
    float length = bounds.size.x + Overhang;
    line->scale.x = length / DrawnLength;
    line->position.x = text->position.x - length / 2;  // the line's position is its left end
}

// Returns the x of the button "buy". If no old price is shown, the button is centred in the space for both.
float ButtonX(const Node& card, const Node& buy, float xBesideOldPrice) {
    const Node *oldPrice = card.Find("price-before"), *text = oldPrice ? oldPrice->Find("old-price") : nullptr;
    if (!text || oldPrice->IsSelfActive()) return xBesideOldPrice;
    return (oldPrice->position.x - text->size.x / 2 + xBesideOldPrice + buy.size.x / 2) / 2;
}
}  // namespace

void PackCard::OnCreate() {
    NotificationCenter.AddObserver(*this, "StorePrices", [this](const Json&) {
        if (IsActiveAndEnabled()) Fill();
    });
    if (Node* buy = node().Find("buy")) {
        buttonX = buy->position.x;
        if (!buy->Get<IAPItem>()) buy->Add<IAPItem>();
    }
    if (Node* row = node().Find("amounts"))
        for (Node* tile : row->Children()) amountTiles.emplace_back(tile, tile->position.x);
}

void PackCard::OnEnable() {
    Fill();
    if (node().Find("timer")) Every(RealSeconds(0.5f), "sale", [this] { UpdateSale(); });
}

void PackCard::Show(PACK_IAP newPack) {
    pack = newPack;
    if (IsActiveAndEnabled()) Fill();
}

void PackCard::SetTextIfPresent(std::string_view part, const std::string& text, bool isShown) {
    Node* textNode = node().Find(part);
    if (!textNode) return;
    textNode->SetActive(isShown);
    textNode->Get<Text>()->SetText(text);
}

void PackCard::Fill() {
    Reward reward = ContentsOf(pack);
    const PackInfo& info = PackInfoOf(pack);
    if (Node* name = node().Find("name")) name->Get<Text>()->SetTextKey(info.nameTextKey);
    if (Node* picture = node().Find("picture")) picture->Get<Image>()->SetPicture(info.picture);
    ShowAmounts(reward);
    if (Node* boosters = node().Find("boosters")) ShowBoosterBadges(*boosters, reward.boosters);
    UpdateSale();
}

void PackCard::ShowAmounts(const Reward& reward) {
    ShowIfPresent(node(), "coins-tile", reward.coins > 0);
    ShowIfPresent(node(), "gems-tile", reward.gems > 0);
    SetTextIfPresent("coins", std::to_string(reward.coins), reward.coins > 0);
    SetTextIfPresent("gems", std::to_string(reward.gems), reward.gems > 0);
    bool hasBoth = reward.coins > 0 && reward.gems > 0;
    for (auto [tile, xBesideOther] : amountTiles) tile->position.x = hasBoth ? xBesideOther : 0;
    int gemsWithoutBonus = GemsWithoutBonus(pack);
    ShowIfPresent(node(), "gems-before", gemsWithoutBonus > 0 && gemsWithoutBonus < reward.gems);
    SetTextIfPresent("old-gems", std::to_string(gemsWithoutBonus));
    FitStrikethrough(node(), "gems-before", "old-gems");
}

// Also starts the sale if it is due. During a sale, the badge shows the full price as a percentage of the reduced
// one ("250%" if a pack costs 4 instead of 10); otherwise it shows the bonus gems ("+20%").
void PackCard::UpdateSale() {
    const int secondsLeft = TimedSale::StartIfDueAndGetSecondsLeft(pack);
    int fullPricePercent = secondsLeft > 0 ? FullPricePercent(pack) : 0, bonusPercent = BonusPercent(pack);
    ShowIfPresent(node(), "timer", secondsLeft > 0);
    SetTextIfPresent("countdown", CountdownText(secondsLeft));
    ShowIfPresent(node(), "price-before", fullPricePercent > 0);
    SetTextIfPresent("old-price", getIAPPriceText(ProductOf(pack).id));
    FitStrikethrough(node(), "price-before", "old-price");
    if (Node* badge = node().Find("badge")) {
        badge->SetActive(fullPricePercent > 0 || bonusPercent > 0);
        std::string number =
            fullPricePercent > 0 ? std::to_string(fullPricePercent) : "+" + std::to_string(bonusPercent);
        SetTextIfPresent("badge-number", number + "%");
    }
    if (Node* buy = node().Find("buy")) {
        buy->position.x = ButtonX(node(), *buy, buttonX);
        buy->Get<IAPItem>()->SetProduct(ProductOf(pack, /*reduced=*/secondsLeft > 0));
    }
}

void PackCard::Fields(FieldList& f) { f("pack", pack); }
