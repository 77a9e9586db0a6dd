#include "kitchen/Station.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "kitchen/Dishes.h"
#include "kitchen/DrinkMachine.h"
#include "kitchen/Foods.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Image.h"
#include "popups/Tooltip.h"
#include "state/GameSetting.h"
#include "state/Items.h"
#include "ui_fx/ScaleAnimation.h"

REGISTER_COMPONENT(Station);

void Station::Fields(FieldList& f) {
    f("family", family);
    f("rig", rig);
    f("positions", positions);
    f("item", item);
    f("food", food);
    f("textKey", textKey);
    f("revealDelay", revealDelay);
    f("minLevel", minLevel);
    f("contentFamily", contentFamily);
    f("contentItem", contentItem);
    f("rawPicture", rawPicture);
    f("donePicture", donePicture);
    f("burntPicture", burntPicture);
    f("dryPicture", dryPicture);
    f("restingHalf", otherHalfPicture);
    f("front", front);
}

int Station::Level() const { return item ? UpgradeLevel(item) : 1; }
bool Station::ShowsItem(int number) const {
    const auto* machine = node().Get<DrinkMachine>();
    return item == number || (machine && machine->drinkItem == number);
}
bool Station::IsUnlocked() const { return Level() >= minLevel && (food == 0 || IsFoodUnlocked(food)); }
bool Station::IsOpen() const { return look != Look::Locked && IsUnlocked(); }
bool Station::IsHidden() const { return look == Look::Locked && BodyPicture().empty(); }

void Station::OnCreate() {
    body = node().Get<Skeleton>();
    if (!body) body = node().Add<Skeleton>();
    body->SetFigure(rig);
    // For the clip "fx-unlock".
    if (Picture locked = Picture::TryFind(LockedPicture())) body->SwapPicture("locked", locked);
    if (Picture open = Picture::TryFind(family + "-open")) body->SwapPicture("bin-open", open);
}

void Station::OnEnable() {
    if (!positions.empty())
        node().position = positions[std::min(static_cast<size_t>(Level()), positions.size()) - 1];
    look = IsUnlocked() ? Look::Idle : Look::Locked;
    Refresh();
}

void Station::Show(Look next) {
    const Look before = std::exchange(look, next);
    const bool isAtRest = next == Look::Idle || next == Look::Locked;
    // Without pictures for this look, the station looks idle.
    if (!isAtRest && ContentPicture(look, dish).empty() && BodyPicture() == PictureAtLevel(family, Level()))
        look = Look::Idle;
    const bool staysIdle = before == Look::Idle && look == Look::Idle;
    if (!staysIdle) Refresh();
}

void Station::SetDish(int newDish) {
    dish = newDish;
    if (look == Look::Idle) Refresh();  // otherwise the next look shows it
}

// In the order of Look. Food that is about to burn still looks done.
static constexpr const char* LookSuffixes[]{"-locked", "", "-working", "-done", "-done", "-burnt"};

// Boxes without a locked picture of their own share one.
std::string Station::LockedPicture() const {
    if (Picture::TryFind(family + "-locked")) return family + "-locked";
    return rig == "box" ? "level/parts/box-locked" : "";
}

std::string Station::BodyPicture() const {
    if (look == Look::Locked) return LockedPicture();
    const std::string picture = family + "-lv" + std::to_string(Level()) + LookSuffixes[static_cast<int>(look)];
    return Picture::TryFind(picture) ? picture : PictureAtLevel(family, Level());
}

std::string Station::ContentPicture(Look state, int dishId) const {
    if (state == Look::Locked || (state == Look::Idle && !dishId)) return "";
    const std::string& statePicture = state == Look::Working ? rawPicture
                                      : state == Look::Burnt ? burntPicture
                                                             : donePicture;
    const int level = contentItem ? UpgradeLevel(contentItem) : 1;
    if (!statePicture.empty() && state != Look::Idle) return PictureAtLevel(statePicture, level);
    std::string name = contentFamily.empty() ? family : contentFamily;
    if (dishId) name += "-" + std::to_string(std::abs(dishId));  // ids of half-made dishes are below 0
    name = PictureAtLevel(name + LookSuffixes[static_cast<int>(state)], level);
    if (!name.empty() || !dishId || state == Look::Working || state == Look::Burnt) return name;
    // The station has no picture of its own for this dish, so it shows the dish's usual picture. If that consists of
    // several layers, it shows only the rearmost.
    auto layers = PicturesOfDish(GameSetting.IDRestaurant, dishId);
    return layers.empty() ? "" : layers.front().picture;
}

std::string Station::CookedPicture(int dishId) const {
    if (!dryPicture.empty()) return PictureAtLevel(dryPicture, contentItem ? UpgradeLevel(contentItem) : 1);
    return ContentPicture(Look::Done, dishId);
}

void Station::Refresh() {
    const std::string bodyPicture = BodyPicture(), contentPicture = ContentPicture(look, dish);
    body->SwapPicture("body", bodyPicture.empty() ? Picture{} : Picture::Find(bodyPicture));
    // Only one half of a grill can be in use. While this half is, a picture covers the other.
    if (otherHalfPicture) otherHalfPicture->SetActive(look != Look::Locked && look != Look::Idle);
    const Picture content = contentPicture.empty() ? Picture{} : Picture::Find(contentPicture);
    if (front) front->Get<Image>()->picture = content;
    else body->SwapPicture("food", content);
    static constexpr const char* clips[]{"idle", "idle",    "working",
                                         "done", "burning", "burnt"};  // in the order of Look
    // A hidden station has no clip, because upgraded ones glint in theirs.
    if (!IsHidden()) PlayLoop(clips[static_cast<int>(look)]);
    if (look == Look::Done) PlayOnce("fx-done");
    if (look == Look::Burnt) PlayOnce("fx-burnt");
}

std::string Station::ClipAtLevel(const std::string& clip) const {
    return "lv" + std::to_string(Level()) + "-" + clip;
}
void Station::PlayLoop(const std::string& clip) {
    if (const std::string name = ClipAtLevel(clip); body->HasClip(name)) body->Play(name);
}
void Station::PlayOnce(const std::string& clip) {
    if (const std::string name = ClipAtLevel(clip); body->HasClip(name)) body->PlayAction(name);
}

// The glasses, cakes and doors of a machine are nodes of their own, which clips of its body wouldn't move.
static bool HoldsNodes(const Station& station) { return station.rig == "machine"; }
void Station::PlayTap() {
    // If the chef is already here, she takes something right after the tap. Together, both would squash it too far.
    constexpr double SameTapSeconds = 0.2;
    const double now = TheStage().realTime;
    if (now - lastTapTime < SameTapSeconds) return;
    lastTapTime = now;
    if (HoldsNodes(*this)) Squash(node());
    else PlayOnce("fx-tap");
}
void Station::Shake() {
    if (HoldsNodes(*this)) ::Shake(node());
    else PlayOnce("fx-refuse");
}
void Station::ExplainLock() {
    Shake();
    if (IsUnlocked()) return;  // it is about to be revealed
    const int unlockLevel = food ? GameSetting.UnlockFood[food] : 0;
    ShowTooltip(unlockLevel > GameSetting.Num_Levels ? Translate("Unlockatlevel1", {std::to_string(unlockLevel)})
                                                     : Translate("OpensByUpgrade"),
                node());
}
void Station::SpringUpWithStars() {
    if (HoldsNodes(*this)) SpringUp(node());
    // Halves of a grill and the ladle of a soup pot lie in front of the whole, which their glow would cover.
    const bool isPart = BodyPicture().empty() || (HoldsNodes(*this) && !node().Get<DrinkMachine>());
    if (!isPart) PlayOnce("fx-upgrade");  // for machines, this clip has only the effects
}
void Station::PlayUpgrade() {
    Refresh();
    SpringUpWithStars();
}
void Station::Reveal() {
    const bool hadPadlock = !IsHidden();
    Show(Look::Idle);
    if (hadPadlock) PlayOnce("fx-unlock");
    else SpringUpWithStars();
}
void Station::PlayBinEating() { body->PlayAction("bin-eat"); }
void Station::SetFrozen(bool frozen) {
    // Burnt food keeps smoking, and the bin closes its lid even if throwing food away has broken the level's rule.
    const bool keepsMoving = look == Look::Burnt || rig == "bin";
    if (body) body->frozen = frozen && !keepsMoving;
}
