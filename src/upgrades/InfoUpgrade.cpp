/*
 * Fills the detail panel for the selected item and starts its purchase. Show() keeps a copy of the
 * upgrade and sets the parts from it, and the button later buys that same copy. When the payment
 * succeeds, control goes to the enclosing screen rather than straight back to this panel.
 * OnUpdateProgress() then presents the bought item with the sale switched off.
 */
#include "upgrades/InfoUpgrade.h"

#include <string>
#include <tuple>
#include <utility>

#include "app/AudioManage.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/ProgressBar.h"
#include "popups/Parts.h"
#include "state/GameConstan.h"
#include "state/Items.h"
#include "upgrades/UIUpgradeHandle.h"

REGISTER_COMPONENT(InfoUpgrade);

namespace {
constexpr float NextValueX = 173, SingleValueX = 121;  // x of the new value: beside the old one, and alone
constexpr float PriceY = 6, RowOffset = 17;  // y of the price on the button; if there are two, coins are on top
constexpr Vec2 PictureCentre{0, 106}, MaxPictureSize{220, 118}, IconCentre{-177, 0}, MaxIconSize{46, 46};
constexpr float MaxPictureScale = 2.2f;
}

void InfoUpgrade::Show(const ItemUpgrade& newUpgrade) {
    upgrade = newUpgrade;
    bool isLocked = upgrade.state == ItemUpgrade::State::Locked,
         isFullyUpgraded = upgrade.state == ItemUpgrade::State::FullyUpgraded;
    // A pop from OnPlayEffect() may still be running and would go on changing the scale after the
    // new picture is fitted.
    StopTweens(Part(*this, "item-picture"));
    SetTextKey(*this, "item-name", upgrade.item->nameTextKey);
    SetTextKey(*this, "item-locked", "Up51", {std::to_string(upgrade.unlockLevel)});
    FitPicture(*this, "item-picture", upgrade.picture, PictureCentre, MaxPictureSize, MaxPictureScale);
    for (const char* part : {"item-lock", "item-locked"}) ShowPart(*this, part, isLocked);
    for (const char* part : {"item-picture", "item-star-1", "item-star-2"}) ShowPart(*this, part, !isLocked);
    ShowPart(*this, "item-star-1/star-on", upgrade.level > 1);  // an item without upgrades has level 1
    // At level 2 only the first star is lit, at level 3 both.
    ShowPart(*this, "item-star-2/star-on", isFullyUpgraded);
    ShowPart(*this, "item-best", isFullyUpgraded);
    for (int line : {1, 2}) ShowStat(line, isFullyUpgraded);
    ShowPart(*this, "button-upgrade", upgrade.forSale);
    if (upgrade.forSale) ShowPrice();
}

void InfoUpgrade::ShowStat(int line, bool isFullyUpgraded) {
    std::string row = "stat-" + std::to_string(line);
    bool isShown =
        upgrade.state != ItemUpgrade::State::Locked && line <= static_cast<int>(upgrade.changes.size());
    ShowPart(*this, row, isShown);
    if (!isShown) return;
    const StatChange& change = upgrade.changes[static_cast<size_t>(line) - 1];
    // If there is nothing to compare, only the "next" text is shown.
    const bool showsOneValue = isFullyUpgraded || change.now == change.next;
    SetTextKey(*this, row + "-title", change.textKey);
    FitPicture(*this, row + "-sign", change.icon, IconCentre, MaxIconSize);
    SetText(*this, row + "-now", change.now);
    if (change.isTime) SetTextKey(*this, row + "-next", "Seconds", {std::to_string(change.next)});
    else SetText(*this, row + "-next", change.next);
    ShowPart(*this, row + "-now", !showsOneValue);
    ShowPart(*this, row + "-arrow", !showsOneValue);
    Part(*this, row + "-next").position.x = showsOneValue ? SingleValueX : NextValueX;
    // With a MaxUpgrade of 3, level 1 gives 0 and level 2 gives 0.5; without the casts, 1 / 2
    // would be 0. A line with a single value gets a full bar instead.
    float progress = static_cast<float>(upgrade.level - 1) / static_cast<float>(GameConstan.MaxUpgrade - 1);
    Part(*this, row + "/bar-slim").Get<ProgressBar>()->SetValue(showsOneValue ? 1 : progress);
}

void InfoUpgrade::ShowPrice() {
    bool costsBoth = upgrade.coins > 0 && upgrade.gems > 0;
    for (auto [kind, price, offset] :
         {std::tuple{"coins", upgrade.coins, RowOffset}, {"gems", upgrade.gems, -RowOffset}}) {
        Node& priceNode = Part(*this, std::string("price-") + kind);
        priceNode.SetActive(price > 0);
        // With both prices, coins stand at 6 + 17 = 23 and gems at 6 - 17 = -11, both smaller so
        // that they fit on one button. A single price stays at 6 in full size.
        priceNode.position.y = PriceY + (costsBoth ? offset : 0);
        priceNode.scale = costsBoth ? Vec2{0.66f, 0.66f} : Vec2{1, 1};
        SetText(*this, kind, price);
    }
    const bool isFree = upgrade.coins == 0 && upgrade.gems == 0;
    ShowPart(*this, "upgrade-free", isFree);
    ShowPart(*this, "text-Upgrade", !isFree);
}

void InfoUpgrade::OnClickUpgradeButton() {
    AudioManage::PlayButtonNormalClick();
    auto* screen = node().GetInParents<UIUpgradeHandle>();
    // A click that still arrives while the screen closes must not start a payment.
    if (!screen || screen->IsClosing()) return;
    // The payment may finish after the screen has gone or while the panel shows another item. So
    // the callback holds a Ref to the screen and the number of the item bought, not this panel.
    // The purchase is recorded before the callback runs, so a missing screen only skips the
    // display.
    BuyUpgrade(upgrade, [screen = Ref<UIUpgradeHandle>(screen), itemNumber = upgrade.item->number] {
        if (screen) screen->OnUpgradeBought(itemNumber);
    });
}

void InfoUpgrade::OnUpdateProgress(ItemUpgrade newUpgrade) {
    ShrinkAway(Part(*this, "button-upgrade"));
    newUpgrade.forSale = false;  // until the next Show(); BuyUpgrade then does nothing
    Show(newUpgrade);
    // Until the next Show(), the podium holds what the player has bought, not the upgrade after it.
    FitPicture(*this, "item-picture", PictureOf(*upgrade.item, upgrade.level), PictureCentre, MaxPictureSize,
               MaxPictureScale);
    // Must follow the fitting above, because the pop ends at the scale that the picture has at
    // this moment.
    OnPlayEffect(Part(*this, "item-picture"));
    Vec2 centre = Part(*this, "podium").CanvasPosition();
    for (Vec2 offset : {Vec2{-90, 70}, {0, 110}, {90, 60}}) Burst("glint", node(), centre + offset);
}

// Takes the current scale as the rest size, so an earlier pop must have been stopped and the
// picture fitted again; the callers run their Show() first. The picture grows from 0 to 1.2 times
// that size, dips to 0.9 and settles at 1.
void InfoUpgrade::OnPlayEffect(Node& picture) {
    Vec2 restScale = std::exchange(picture.scale, Vec2{0, 0});
    Tween pop = Animate(picture);
    for (auto [scale, seconds] : {std::pair{1.2f, 0.5f}, {0.9f, 0.2f}, {1.0f, 0.2f}})
        pop.ScaleTo(restScale * scale).Over(seconds).Next();
    pop.ScaleTo(restScale).Over(0.2f).RealTime();  // the last Next() began one more segment; it changes nothing
}

void InfoUpgrade::Fields(FieldList& f) {
    f.Action("OnClickUpgradeButton", &InfoUpgrade::OnClickUpgradeButton);
}
