/*
 * Draws one card of the upgrade screen and animates it when its item is unlocked or upgraded.
 * Show() puts the lock and the picture into a known state, whatever was running before, and both
 * animations start from that state. So playUnbox() needs a Show() with the unlocked item first,
 * while OnUpgradeSuccess() calls Show() itself. A tap is only passed on to the enclosing screen,
 * with the item's number.
 */
#include "upgrades/ItemHandle.h"

#include <string>
#include <utility>

#include "app/AudioManage.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Image.h"
#include "popups/Parts.h"
#include "state/Items.h"
#include "upgrades/InfoUpgrade.h"
#include "upgrades/ItemUpgrade.h"
#include "upgrades/UIUpgradeHandle.h"

REGISTER_COMPONENT(ItemHandle);

namespace {
constexpr Vec2 LockCorner{44, 44};  // position of the lock on a locked card
constexpr Vec2 PictureCentre{0, 15}, MaxPictureSize{104, 80};
constexpr float MaxPictureScale = 1.7f;
constexpr Color UnlockedColour{1, 1, 1, 1}, LockedColour{1, 1, 1, 0.6f};
}

void ItemHandle::OnCreate() {
    // Read before the first Show() moves and shrinks the lock. Show() works from these stored
    // values, so showing a locked card repeatedly doesn't shrink its lock further.
    const Node& lock = Part(*this, "card-lock");
    layoutLockPosition = lock.position;
    layoutLockScale = lock.scale;
}

void ItemHandle::Show(const ItemUpgrade& upgrade) {
    itemNumber = upgrade.item->number;
    bool isLocked = upgrade.state == ItemUpgrade::State::Locked,
         isFullyUpgraded = upgrade.state == ItemUpgrade::State::FullyUpgraded;
    // A waiting AnimateUnlock() would otherwise resume later and open the lock of the item shown
    // now. The tweens it has started are stopped separately below.
    StopTasks();
    Node &lock = Part(*this, "card-lock"), &picture = Part(*this, "card-picture");
    StopTweens(lock);
    StopTweens(picture);
    // For an unlocked item, the lock is as in the layout, ready for AnimateUnlock().
    lock.position = isLocked ? LockCorner : layoutLockPosition;
    lock.scale = layoutLockScale * (isLocked ? 0.6f : 1.0f);
    // AnimateUnlock() fades the lock to 0 and, if cut short during the shake, leaves it tilted.
    lock.opacity = 1;
    lock.rotation = 0;
    picture.colour = isLocked ? LockedColour : UnlockedColour;
    // Puts the closed lock back after AnimateUnlock() has swapped in the open one.
    ShowPicture(*this, "card-lock", "hub/parts/lock-closed");
    FitPicture(*this, "card-picture", upgrade.picture, PictureCentre, MaxPictureSize, MaxPictureScale);
    Get<Image>()->SetPicture(isLocked          ? "hub/parts/tile-locked"
                             : isFullyUpgraded ? "screens/parts/tile-gold"
                                               : "hub/parts/tile-picture");
    for (const char* part : {"card-star-1", "card-star-2"}) ShowPart(*this, part, !isLocked);
    ShowPart(*this, "card-star-1/star-on", upgrade.level > 1);  // level 1: not upgraded yet
    ShowPart(*this, "card-star-2/star-on", isFullyUpgraded);
    ShowPart(*this, "mark-best", isFullyUpgraded);
    lock.SetActive(isLocked);
    ShowPart(*this, "card-level", isLocked);
    // "Level1" is the key of the text "Level {0}".
    SetTextKey(*this, "card-level", "Level1", {std::to_string(upgrade.unlockLevel)});
}

void ItemHandle::SetSelected(bool selected) const { ShowPart(*this, "card-select", selected); }
void ItemHandle::SetRecommended(bool recommended) const { ShowPart(*this, "card-recommend", recommended); }

void ItemHandle::playUnbox() { Run(AnimateUnlock()); }

// The lock shakes, opens and falls off, and the picture of the item pops up.
Task ItemHandle::AnimateUnlock() {
    Node &lock = Part(*this, "card-lock"), &picture = Part(*this, "card-picture");
    // Hides the picture while the lock is still closed, and keeps the fitted size for the pop at
    // the end.
    Vec2 restScale = std::exchange(picture.scale, Vec2{0, 0});
    lock.SetActive(true);
    // Waits and tweens all run in real time, so they stay in step even if game time stands still.
    co_await RealSeconds(0.7f);
    Tween shake = Animate(lock);
    for (float degrees : {12.0f, -12.0f, 10.0f, 0.0f}) shake.TurnTo(degrees).Over(0.1f).Next();
    shake.TurnTo(0).Over(0).RealTime();  // the last Next() began one more segment; it changes nothing
    // As long as the shake: four turns of 0.1 seconds.
    co_await RealSeconds(0.4f);
    ShowPicture(*this, "card-lock", "hub/parts/lock-open");
    // Delay and fall take 0.5 seconds together. The two waits after this add up to 0.9, so the
    // lock has faded out before it is switched off.
    Animate(lock).MoveBy({0, -50}).FadeAllTo(0).Over(0.4f).Delay(0.1f).Ease(Ease::InQuad).RealTime();
    co_await RealSeconds(0.2f);
    Animate(picture).ScaleTo(restScale * 1.15f).Over(0.5f).Next().ScaleTo(restScale).Over(0.2f).RealTime();
    co_await RealSeconds(0.7f);
    lock.SetActive(false);
}

void ItemHandle::OnUpgradeSuccess(const ItemUpgrade& upgrade) {
    AudioManage::PlayUpgrade();
    // Comes before the effects, because it fits the picture and lights the stars; the sizes found
    // then are the ones that the animations return to.
    Show(upgrade);
    InfoUpgrade::OnPlayEffect(Part(*this, "card-picture"));  // the picture pops up
    // A decoration jumps from level 1 to 3, which lights both stars at once; only the second is
    // animated then.
    Node& star = Part(*this, upgrade.state == ItemUpgrade::State::FullyUpgraded ? "card-star-2/star-on"
                                                                                : "card-star-1/star-on");
    Vec2 restScale = star.scale;
    star.scale = restScale * 2.2f;
    Animate(star).ScaleTo(restScale).Over(0.35f).Ease(Ease::OutBack).RealTime();
    Burst("glint", node(), star.CanvasPosition());
}

void ItemHandle::OnClickUpgradeButton() {
    if (auto* screen = node().GetInParents<UIUpgradeHandle>()) screen->OnCardTapped(itemNumber);
}

void ItemHandle::Fields(FieldList& f) { f.Action("OnClickUpgradeButton", &ItemHandle::OnClickUpgradeButton); }
