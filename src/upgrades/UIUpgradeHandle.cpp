#include "upgrades/UIUpgradeHandle.h"

#include <algorithm>
#include <string>
#include <utility>

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/ScrollView.h"
#include "popups/Parts.h"
#include "popups/RewardPopup.h"
#include "state/AppHooks.h"
#include "state/GameSetting.h"
#include "state/Items.h"
#include "state/UserDataUtils.h"
#include "upgrades/Gifts.h"
#include "upgrades/InfoUpgrade.h"
#include "upgrades/ItemHandle.h"

REGISTER_COMPONENT(UIUpgradeHandle);

namespace {
constexpr int Columns = 4;
// FirstCard.x is measured from the centre of the list, FirstCard.y down from its top.
constexpr Vec2 FirstCard{-222, 91}, CardSpacing{148, 149};
constexpr float HeadingHeight = 28;          // of the heading above the decorations
constexpr float CardChangeDelay = 1.5f;      // seconds from a purchase until its card changes
constexpr float RecommendationDelay = 1.0f;  // seconds from then until the next item is recommended
}

void UIUpgradeHandle::OnShow() {
    SetTextKey(*this, "title", "ResName" + std::to_string(GameSetting.IDRestaurant));
    upgrades = UpgradesOf(GameSetting.IDRestaurant);
    AddCards();
    ShowNewlyUnlocked();
    CheckRecomend();
    Run(GiveMissedGifts());
}

void UIUpgradeHandle::AddCards() {
    Node& list = *_scroll->content;
    int count = static_cast<int>(upgrades.size()), rows = (count + Columns - 1) / Columns;
    list.size.y = std::max(_scroll->node().size.y,
                           static_cast<float>(rows) * CardSpacing.y + 2 * FirstCard.y - CardSpacing.y);
    for (int i = 0; i < count; ++i) {
        const ItemUpgrade& upgrade = upgrades[static_cast<size_t>(i)];
        Node& card = TheStage().Spawn("upgrade-card", list);
        card.name = "item-" + std::to_string(upgrade.item->number);
        card.position = {FirstCard.x + static_cast<float>(i % Columns) * CardSpacing.x,
                         list.size.y / 2 - FirstCard.y - static_cast<float>(i / Columns) * CardSpacing.y};
        // Only the donut shop has decorations. They have a row of their own, after two full rows.
        if (upgrade.item->kind == ItemKind::Decoration) card.position.y -= HeadingHeight;
        LstItemHandle.emplace_back(card.Get<ItemHandle>());
        LstItemHandle.back()->Show(upgrade);
    }
    ShowPart(*this, "heading-decoration", count && upgrades.back().item->kind == ItemKind::Decoration);
    _scroll->SetScrollFraction({0, 0});
}

void UIUpgradeHandle::ShowNewlyUnlocked() {
    Storage().Batch([this] {
        for (size_t i = 0; i < upgrades.size(); ++i) {
            std::string seenKey =
                "Unlocked: " + upgrades[i].englishName + std::to_string(GameSetting.IDRestaurant);
            if (upgrades[i].state != ItemUpgrade::State::Unlocked || Storage().HasKey(seenKey)) continue;
            UserDataUtils::SetString(seenKey, "OK");  // writes to Storage() and also syncs the key
            LstItemHandle[i]->playUnbox();
        }
    });
}

const ItemUpgrade* UIUpgradeHandle::Find(int itemNumber) const {
    auto found =
        std::ranges::find_if(upgrades, [=](auto& upgrade) { return upgrade.item->number == itemNumber; });
    return found == upgrades.end() ? nullptr : &*found;
}

void UIUpgradeHandle::CheckRecomend(int boughtItem) {
    const ItemUpgrade* selected = RecommendedUpgrade(upgrades);
    for (auto& card : LstItemHandle)
        card->SetRecommended(selected && selected->item->number == card->ItemNumber());
    auto firstPan =
        std::ranges::find_if(upgrades, [](auto& upgrade) { return upgrade.item->kind == ItemKind::Pan; });
    if (!selected && boughtItem) selected = Find(boughtItem);
    else if (!selected && firstPan != upgrades.end()) selected = &*firstPan;
    ShowPart(*this, "detail", selected);
    if (selected) SelectAndScrollTo(selected->item->number);
}

void UIUpgradeHandle::SelectAndScrollTo(int itemNumber) {
    Select(itemNumber);
    for (auto& card : LstItemHandle)
        if (card->ItemNumber() == itemNumber) _scroll->ScrollTo(card->node(), HasOpened() ? 0.5f : 0);
}

void UIUpgradeHandle::Select(int itemNumber) {
    for (auto& card : LstItemHandle) card->SetSelected(card->ItemNumber() == itemNumber);
    if (const ItemUpgrade* upgrade = Find(itemNumber)) info->Show(*upgrade);
}

void UIUpgradeHandle::OnCardTapped(int itemNumber) {
    const ItemUpgrade* upgrade = Find(itemNumber);
    if (!upgrade || IsClosing()) return;
    if (isUpgrading) nextItem = itemNumber;
    // While the result of a purchase is shown, only locked items can be selected, so no other purchase can start.
    if (isUpgrading && upgrade->state != ItemUpgrade::State::Locked) return;
    AudioManage::PlayButtonNormalClick();
    Select(itemNumber);
}

void UIUpgradeHandle::OnUpgradeBought(int itemNumber) {
    isUpgrading = true;
    // Not those of GameSetting.IDRestaurant: if the screen has opened by itself, a tap on the map may have changed it.
    upgrades = UpgradesOf(upgrades.front().item->restaurant);
    // In the same write as the purchase. After the last upgrade, the player may never open this screen again.
    RecordDueGifts();
    if (const ItemUpgrade* upgrade = Find(itemNumber)) info->OnUpdateProgress(*upgrade);
    Run(ShowPurchaseResult(itemNumber));
}

Task UIUpgradeHandle::ShowPurchaseResult(int itemNumber) {
    co_await RealSeconds(CardChangeDelay);
    for (auto& card : LstItemHandle) {
        card->SetRecommended(false);
        if (const ItemUpgrade* upgrade = Find(itemNumber); upgrade && card->ItemNumber() == itemNumber)
            card->OnUpgradeSuccess(*upgrade);
    }
    co_await RealSeconds(RecommendationDelay);
    isUpgrading = false;
    CheckRecomend(itemNumber);
    if (const int tapped = std::exchange(nextItem, 0)) SelectAndScrollTo(tapped);
    GiveDueGifts();
}

void UIUpgradeHandle::OnClose() { GiveDueGifts(); }  // the player may close the screen right after a purchase

// Earlier versions of the game recorded a gift only when they showed it, so the player may still be owed one.
Task UIUpgradeHandle::GiveMissedGifts() {
    while (!HasOpened()) co_await RealSeconds(0);
    GiveDueGifts();
}

void UIUpgradeHandle::RecordDueGifts() {
    if (gift.coins == 0) gift = AddDueGifts(upgrades, pendingGift);
}

void UIUpgradeHandle::GiveDueGifts() {
    RecordDueGifts();
    if (gift.coins > 0) RewardPopup::Open(std::exchange(gift, {}), std::move(pendingGift));
}

void UIUpgradeHandle::OnShowPopupIAP() {
    if (IsClosing()) return;
    AudioManage::PlayButtonClick();
    AppHooks.LogAppEvent("Click_Upgrade_ShowShop", 1);
    OpenPopup("shop");
}

void UIUpgradeHandle::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("info", info);
    f("_scroll", _scroll);
    f.Action("OnShowPopupIAP", &UIUpgradeHandle::OnShowPopupIAP);
}
