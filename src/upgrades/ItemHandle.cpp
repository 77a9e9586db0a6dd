#include "upgrades/ItemHandle.h"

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
constexpr Vec2 LockCorner{44, 44};  // place of the lock on a locked card, where it hides nothing
constexpr Color Open{1, 1, 1, 1}, Closed{1, 1, 1, 0.6f};  // locked items are paler
}

void ItemHandle::OnCreate() {
    const Node& lock = Part(*this, "card-lock");
    lockPosition = lock.position, lockSize = lock.scale;
}

void ItemHandle::Show(const ItemUpgrade& upgrade) {
    id = upgrade.item->product;
    bool isLocked = upgrade.state == ItemUpgrade::State::Locked,
         isFull = upgrade.state == ItemUpgrade::State::Full;
    StopTasks();
    Node &lock = Part(*this, "card-lock"), &picture = Part(*this, "card-picture");
    StopTweens(lock), StopTweens(picture);
    lock.position = isLocked ? LockCorner : lockPosition, lock.scale = lockSize * (isLocked ? 0.6f : 1.0f);
    lock.opacity = 1, lock.rotation = 0;
    picture.colour = isLocked ? Closed : Open;
    ShowPicture(*this, "card-lock", "hub/parts/lock-closed");
    FitPicture(*this, "card-picture", upgrade.picture, {0, 16}, {116, 84}, 1.7f);
    Get<Image>()->Show(isLocked ? "hub/parts/tile-locked"
                       : isFull ? "screens/parts/tile-gold"
                                : "screens/parts/tile");
    for (const char* part : {"card-star-1", "card-star-2"}) ShowPart(*this, part, !isLocked);
    ShowPart(*this, "card-star-1/star-on", upgrade.level > 1);
    ShowPart(*this, "card-star-2/star-on", isFull);
    ShowPart(*this, "mark-best", isFull);
    lock.SetActive(isLocked);
    ShowPart(*this, "card-level", isLocked);
    SetTextKey(*this, "card-level", "Level1", {std::to_string(upgrade.unlockLevel)});
}

void ItemHandle::Mark(bool chosen) const { ShowPart(*this, "card-select", chosen); }
void ItemHandle::Recommend(bool advised) const { ShowPart(*this, "card-recommend", advised); }

void ItemHandle::playUnbox() { Run(Unbox()); }

// The lock shakes, opens and falls off, and the item grows to its size.
Task ItemHandle::Unbox() {
    Node &lock = Part(*this, "card-lock"), &picture = Part(*this, "card-picture");
    Vec2 rest = std::exchange(picture.scale, Vec2{0, 0});
    lock.SetActive(true);
    co_await RealSeconds(0.7f);
    Tween shake = Animate(lock);
    for (float degrees : {12.0f, -12.0f, 10.0f, 0.0f}) shake.TurnTo(degrees).Over(0.1f).Next();
    shake.TurnTo(0).Over(0).RealTime();
    co_await RealSeconds(0.4f);
    ShowPicture(*this, "card-lock", "hub/parts/lock-open");
    Animate(lock).MoveBy({0, -50}).FadeAllTo(0).Over(0.4f).Delay(0.1f).Ease(Ease::InQuad).RealTime();
    co_await RealSeconds(0.2f);
    Animate(picture).ScaleTo(rest * 1.15f).Over(0.5f).Next().ScaleTo(rest).Over(0.2f).RealTime();
    co_await RealSeconds(0.7f);
    lock.SetActive(false);
}

void ItemHandle::OnUpgradeSuccess(const ItemUpgrade& now) {
    AudioManage::PlayUpgrade();
    Show(now);
    InfoUpgrade::OnPlayEffect(Part(*this, "card-picture"));
    Node& star =
        Part(*this, now.state == ItemUpgrade::State::Full ? "card-star-2/star-on" : "card-star-1/star-on");
    Vec2 rest = star.scale;
    star.scale = rest * 2.2f;
    Animate(star).ScaleTo(rest).Over(0.35f).Ease(Ease::OutBack).RealTime();
    Burst("glint", node(), star.CanvasPosition());
}

void ItemHandle::OnClickUpgradeButton() {
    if (auto* screen = node().GetInParents<UIUpgradeHandle>()) screen->Choose(id);
}

void ItemHandle::Fields(FieldList& f) { f.Action("OnClickUpgradeButton", &ItemHandle::OnClickUpgradeButton); }
