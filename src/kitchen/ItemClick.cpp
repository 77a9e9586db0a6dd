#include "kitchen/ItemClick.h"

#include <algorithm>
#include <string>

#include "app/AudioManage.h"
#include "kitchen/ClockManage.h"
#include "kitchen/DishView.h"
#include "kitchen/DrinkMachine.h"
#include "kitchen/Station.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "popups/Parts.h"
#include "popups/Tooltip.h"
#include "state/GameSetting.h"
#include "state/LevelEvents.h"
#include "state/LevelRules.h"
#include "ui_fx/ScaleAnimation.h"

REGISTER_COMPONENT(ItemClick);

// Desktops let slow hands take almost a second for a double click.
constexpr float DoubleTapSeconds = 0.5f, SlowDoubleTapSeconds = 1;
constexpr int PlainClick = -1;  // a value of clickSound; any other below 0 is silent

std::span<const std::string_view> NamesOf(PlaceAction) {
    static constexpr std::string_view names[]{"Nothing", "Serve", "StartPan", "Take", "Add",
                                              "Drink",   "Tray",  "Trash",    "Bake"};
    return names;
}

void ItemClick::Fields(FieldList& f) {
    f("TypePos", TypePos);
    f("index", index);
    f("action", action);
    f("recipes", recipes);
    f("fallbackRecipes", fallbackRecipes);
    f("sound", sound);
    f("clickSound", clickSound);
    f("pans", pans);
    f("dishForPans", dishForPans);
    f("boards", boards);
    f("otherHalf", otherHalf);
    f("_clock", _clock);
    f("station", station);
    f("machine", machine);
    f("trayDish", trayDish);
    TouchTarget::Fields(f);
}

void ItemClick::OnCreate() {
    normalRecipeCount = recipes.size();
    recipes.insert(recipes.end(), fallbackRecipes.begin(), fallbackRecipes.end());
    // Defaults for fields that the scene file doesn't set.
    if (!_clock && !node().GetAll<ClockManage>().empty()) _clock = node().GetAll<ClockManage>().front();
    if (!station) station = node().Get<Station>();
    if (!machine) machine = node().Get<DrinkMachine>();
    if (!trayDish && !node().GetAll<DishView>().empty()) trayDish = node().GetAll<DishView>().front();
}

bool ItemClick::IsOpen() const { return !station || station->IsOpen(); }

// The two halves of a grill can't be in use at the same time.
bool ItemClick::IsFree() const {
    auto isInUse = [](const ItemClick& half) { return half._clock && !half._clock->IsFree(); };
    return _clock && IsOpen() && !isInUse(*this) && !(otherHalf && isInUse(*otherHalf));
}

bool ItemClick::IsBurnt() const { return _clock && _clock->IsBurnt(); }

static ItemClick* FirstPan(const std::vector<Ref<ItemClick>>& pans, bool (ItemClick::*condition)() const) {
    auto found = std::ranges::find_if(pans, [condition](auto& pan) { return pan && ((*pan).*condition)(); });
    return found == pans.end() ? nullptr : found->Get();
}
ItemClick* ItemClick::FreePan() const { return FirstPan(pans, &ItemClick::IsFree); }

// Burnt food on one half of a grill also blocks the other half.
ItemClick* ItemClick::BurntPan() const {
    if (ItemClick* burnt = FirstPan(pans, &ItemClick::IsBurnt)) return burnt;
    for (const auto& pan : pans)
        if (pan && pan->otherHalf && pan->otherHalf->IsBurnt()) return pan->otherHalf.Get();
    return nullptr;
}

void ItemClick::SetDish(int dish) {
    idFood = dish;
    if (trayDish) trayDish->Show(dish);
    if (station) station->SetDish(dish);
}

static bool IsDrawnAt(const Component* drawing, Vec2 canvasPosition) {
    Rect area;
    return drawing && drawing->Bounds(area) &&
           area.Contains(drawing->node().ToCanvas().Inverse() * canvasPosition);
}

// Drawings that reach beyond the touch area count, too: a tall machine, or the cups in front of it.
bool ItemClick::HitTest(Vec2 canvasPosition) const {
    if (station && station->IsHidden()) return false;
    if (IsInert() && IsOpen()) return false;  // while its station is locked, a tap shows what unlocks it
    if (TouchTarget::HitTest(canvasPosition) || IsDrawnAt(node().Get<Skeleton>(), canvasPosition))
        return true;
    // `machine` may be on another node: a cup's place refers to the machine that fills the cup.
    const auto* ownMachine = node().Get<DrinkMachine>();
    return ownMachine && std::ranges::any_of(ownMachine->cups, [&](const Ref<Node>& cup) {
               return cup && cup->IsActive() && IsDrawnAt(cup->Get<Image>(), canvasPosition);
           });
}

// A tap on a machine that fills a separate tray counts as a tap on the tray.
void ItemClick::OnTapped(const Pointer&) {
    auto* tray = machine && machine->tray ? machine->tray->Get<ItemClick>() : nullptr;
    (tray ? tray : this)->StartMoveCharacter();
}

// Whether a double tap throws away the dish on this board. It doesn't if the dish is only half made or if
// waste would lose the level. If a pan is free for the dish or a guest is waiting for it, the second tap was
// probably just impatience.
static bool CanThrowAwayFrom(const ItemClick& board) {
    return board.idFood > 0 && !board.FreePan() && !HasRule(LEVEL_TYPE::NO_RECYLE) &&
           std::ranges::none_of(TheStage().Root().GetAll<ItemClick>(), [&board](auto* place) {
               return place->Wants({.dishes = {board.idFood, 0}});
           });
}

// Whether this tap and the last one mean that the food here should be thrown away.
bool ItemClick::IsDoubleTap(double now) const {
    const double pause = now - lastTapTime;
    const bool isQuick = pause <= DoubleTapSeconds;
    if (!IsBurnt()) return isQuick;
    // Where waste loses the level, quick taps that began before the player could see that the food had burnt don't
    // count: they were meant to save it.
    if (HasRule(LEVEL_TYPE::NO_RECYLE))
        return isQuick && quickTapsBegan >= _clock->burntAt + DoubleTapSeconds;
    // Elsewhere, two slow taps on burnt food can't mean anything else. The tutorial that asks for them stops the level,
    // so it accepts a second tap at any time.
    const bool isSlowDoubleTap = pause <= SlowDoubleTapSeconds || GameSetting.isInTutorial;
    return isQuick || (isSlowDoubleTap && lastTapTime > _clock->burntAt);
}

void ItemClick::StartMoveCharacter() {
    if (clickSound >= 0) AudioManage::PlaySound(SoundList::SoundGamePlay1, clickSound);
    else if (clickSound == PlainClick) AudioManage::PlayButtonNormalClick();
    if (!IsOpen()) return station->ExplainLock();

    double now = TheStage().realTime;
    if (now - lastTapTime > DoubleTapSeconds) quickTapsBegan = now;
    const bool isBoard = action == PlaceAction::Bake;
    const bool canThrowAway = IsBurnt() || (isBoard && CanThrowAwayFrom(*this));
    if (canThrowAway && IsDoubleTap(now)) {
        lastTapTime = -10;  // a third tap isn't the second of another double tap
        ThrowAway();
    } else {
        lastTapTime = now;
    }
    ShowTapFeedback();
    // Also after food was thrown away: the chef walks here all the same, and the hints react to the event.
    Emit(LevelEvent::PlaceTapped, {.place = this});
}

void ItemClick::ShowTapFeedback() {
    if (station) station->PlayTap();
    else Squash(node());  // trays and ice-cream cones have no station
    if (_clock) Pop(_clock->node());
    // The mark shows that the chef will come. On a board, that is too early: a second tap may throw the food away.
    if (action == PlaceAction::Bake) return;
    if (!tapMark) tapMark = TheStage().Spawn("tap-noted", node());
    Run(ShowFor(0.7f, tapMark));
}

void ItemClick::Clear() {
    if (tooltip) tooltip->Remove();
    if (_clock) _clock->GetFood();
    SetDish(0);
}

// Only pans and boards can be empty. A pan has a clock and the action Take, a board has the action Bake.
bool ItemClick::IsEmpty() const {
    return action == PlaceAction::Take ? _clock && _clock->IsFree() : action == PlaceAction::Bake && idFood == 0;
}

void ItemClick::ExplainBurnt() {
    // A tutorial explains it, and so does the sign for a broken rule, which pauses the level.
    const bool isExplainedElsewhere = GameSetting.isInTutorial || GameSetting.isOnPause;
    if (tooltip || isExplainedElsewhere || !IsBurnt()) return;
    // "Tus17" asks for a double tap, which throws the food away. NO_RECYLE forbids that.
    tooltip = &ShowTooltip(Translate(HasRule(LEVEL_TYPE::NO_RECYLE) ? "BurntStays" : "Tus17"), node());
}

// Waits first, because a player who taps a second time needs no explanation.
static void ExplainBurntLater(ItemClick& place) {
    ItemClick* burnt = place.IsBurnt() ? &place : place.BurntPan();
    if (!burnt) return;
    burnt->Cancel("explain burnt");
    burnt->After(DoubleTapSeconds, "explain burnt", [burnt] { burnt->ExplainBurnt(); });
}

void ItemClick::Refuse() {
    constexpr int ThudSlot = 33;
    constexpr float TrayShake = 13;  // harder than usual, because a tray is small
    AudioManage::PlaySound(SoundList::SoundGamePlay1, ThudSlot);
    // An empty tray refuses only half-made dishes.
    if (action == PlaceAction::Tray && !idFood && !tooltip)
        tooltip = &ShowTooltip(Translate("HalfMade"), node());
    else ExplainBurntLater(*this);
    if (station) station->Shake();
    else Shake(node(), TrayShake);
}

void ItemClick::ThrowAway() {
    AudioManage::PlaySoundTrash();
    Clear();
    PayForWaste();
    Emit(LevelEvent::FoodThrownAway);
}

void PayForWaste() {
    constexpr int WasteCost = 3;
    int& earned = GameSetting.Current_Coins;
    earned -= WasteCost;
    if (CheckTypeLevel()) earned = std::max(0, earned);  // coins are the goal, and its counter stops at 0
    GameSetting.Coins_Recycle += WasteCost;
    GameSetting.isItemRecebin = true;  // breaks the rule against waste, if the level has it
    for (auto* bin : TheStage().Root().GetAll<ItemClick>()) {
        if (bin->action != PlaceAction::Trash) continue;
        bin->station->PlayBinEating();
        TheStage().Spawn("coin-loss", bin->node()).GetAll<Text>().front()->SetText("-" + std::to_string(WasteCost));
    }
}
