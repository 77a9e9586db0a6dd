/*
 * Keeps one state per cup and moves it round a loop: FillNext turns empty cups to filling and
 * starts their clock, the clock's onCooked leads to FinishFilling, which makes them full, and
 * TakeCup or RefillCup empties them again. Both ends of the loop call FillNext, so the machine
 * goes on by itself once StartFilling has set it off. States change only in SetCupState, which
 * also redraws tray and cup and directs the jug. `cups`, `states` and `restScales` share one
 * index.
 */
#include "kitchen/DrinkMachine.h"

#include <algorithm>

#include "kitchen/ClockManage.h"
#include "kitchen/Dishes.h"
#include "kitchen/ItemClick.h"
#include "kitchen/Jug.h"
#include "kitchen/Station.h"
#include "platform/draw/Picture.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Image.h"
#include "state/Items.h"

REGISTER_COMPONENT(DrinkMachine);

std::span<const std::string_view> NamesOf(FillMode) {
    static constexpr std::string_view names[]{"OneByOne", "Each", "Batch"};
    return names;
}

void DrinkMachine::Fields(FieldList& f) {
    f("cups", cups);
    f("cupPositions", cupPositions);
    f("cupScales", cupScales);
    f("minCups", minCups);
    f("fillMode", fillMode);
    f("cupPicture", cupPicture);
    f("trayPicture", trayPicture);
    f("tray", tray);
    f("jug", jug);
    f("dishInCup", dishInCup);
    f("item", item);
    f("drinkItem", drinkItem);
}

void DrinkMachine::OnCreate() {
    // New entries are Empty, the first value of CupState.
    states.resize(cups.size());
    if (jug)
        jug->onPouring = [this] {
            for (size_t i = 0; i < states.size(); ++i)
                if (states[i] == CupState::Filling)
                    SetCupState(i, states[i]);  // until now, the glass looked empty
        };
    // A missing cup gets an entry too, so that the indexes still match `cups`.
    for (auto& cup : cups) restScales.push_back(cup ? cup->scale : Vec2{1, 1});
    station = node().Get<Station>();
    if (!item && station) item = station->item;
    for (auto* clock : node().GetAll<ClockManage>()) {
        clocks.emplace_back(clock);
        clock->onCooked = [this, clock] { FinishFilling(*clock); };
    }
}

int DrinkMachine::CupCount() const {
    // With minCups 1, level 3 and two cups in the scene, this is min(max(1, 3), 2) = 2.
    return std::min(std::max(minCups, UpgradeLevel(item)), static_cast<int>(cups.size()));
}

ClockManage* DrinkMachine::ClockOf(size_t cup) const {
    size_t index = fillMode == FillMode::Each ? cup : 0;
    // Null if the scene has too few clocks; FillNext then leaves the cup empty.
    return index < clocks.size() ? clocks[index].Get() : nullptr;
}

void DrinkMachine::OnEnable() {
    const bool isOpen = !station || station->IsOpen();
    const auto count = static_cast<size_t>(CupCount());
    for (size_t i = 0; i < cups.size(); ++i) {
        if (cups[i]) cups[i]->SetActive(isOpen && i < count);
        // Two cups use cupPositions[1], which must hold a position for both: at() throws if it is
        // shorter.
        if (cups[i] && i < count && count <= cupPositions.size())
            cups[i]->position = cupPositions[count - 1].at(i);
        if (cups[i] && count <= cupScales.size())
            cups[i]->scale = restScales[i] = Vec2{1, 1} * cupScales[count - 1];
        SetCupState(i, states[i]);  // not a new state: only updates the pictures
    }
}

void DrinkMachine::StartFilling() {
    OnEnable();  // shows the cups of a machine that was locked until now
    FillNext();
}

void DrinkMachine::SetCupState(size_t cup, CupState next) {
    states[cup] = next;
    const int drinkLevel = UpgradeLevel(drinkItem);
    if (Image* trayImage = tray ? tray->Get<Image>() : nullptr) {
        const bool isLocked = station && !station->IsOpen();
        const auto full = std::ranges::count(states, CupState::Full);
        // `states` is already updated, so a second cup that becomes full gives "-2" here.
        trayImage->SetPicture(isLocked ? trayPicture + "-locked"
                                       : PictureAtLevel(trayPicture + "-" + std::to_string(full), drinkLevel));
    }
    Node* cupNode = cups[cup].Get();
    // This and the tray come before the return below, so they also work for cups without pictures
    // of their own.
    if (dishInCup && next == CupState::Full && cupNode) cupNode->Get<ItemClick>()->SetDish(dishInCup);
    Image* image = cupNode ? cupNode->Get<Image>() : nullptr;
    if (!image || cupPicture.empty()) return;
    // Must come before IsPouring is asked: a jug that is sent elsewhere stops its stream at once,
    // and the new glass then looks empty until the jug arrives and calls onPouring.
    if (jug) jug->PourInto(FindCup(CupState::Filling));
    const bool isJugOnItsWay = next == CupState::Filling && jug && !jug->IsPouring();
    static constexpr const char* suffixes[]{"-empty", "-filling", "-full"};
    const char* suffix = suffixes[isJugOnItsWay ? 0 : static_cast<int>(next)];
    std::string picture = PictureAtLevel(cupPicture + suffix, drinkLevel);
    if (picture.empty() && next == CupState::Full) picture = PictureAtLevel(cupPicture, drinkLevel);
    // Without a picture for this state, an empty cup is invisible, and a cup that is being filled doesn't change.
    if (!picture.empty() || next == CupState::Empty) image->picture = Picture::TryFind(picture);
    if (Node* stream = cupNode->Find("stream")) stream->SetActive(next == CupState::Filling);
    if (next != CupState::Full) return;
    // Not the current scale, which may be halfway through an earlier bounce.
    const Vec2 rest = restScales[cup];
    Animate(*cupNode).ScaleTo(rest * Vec2{1.1f, 0.92f}).Over(0.08f).Next().ScaleTo(rest).Over(0.12f);
}

void DrinkMachine::FillNext() {
    if (station && !station->IsOpen()) return;
    for (size_t cup = 0; cup < static_cast<size_t>(CupCount()); ++cup) {
        ClockManage* clock = ClockOf(cup);
        if (!clock || states[cup] != CupState::Empty) continue;
        const bool canJoin = fillMode == FillMode::Batch;  // empty cups join a batch that is already being filled
        // A cup that joins a batch doesn't restart the clock, so it is full as soon as the rest of
        // the batch is.
        if (!clock->IsFree() && !canJoin) continue;
        SetCupState(cup, CupState::Filling);
        if (clock->IsFree()) clock->Begin();
    }
}

void DrinkMachine::FinishFilling(const ClockManage& clock) {
    // In a batch this fills several cups at once; with a clock for each cup, just the one that
    // belongs to it.
    for (size_t cup = 0; cup < cups.size(); ++cup)
        if (states[cup] == CupState::Filling && ClockOf(cup) == &clock) SetCupState(cup, CupState::Full);
    FillNext();
}

Node* DrinkMachine::FullCup() const { return FindCup(CupState::Full); }

std::optional<Vec2> DrinkMachine::FullCupCentre() const {
    const Node* cup = FullCup();
    Rect drawn;
    if (!cup || !cup->Get<Image>() || !cup->Get<Image>()->Bounds(drawn)) return {};
    // The bounds are in the cup's own coordinates.
    return cup->ToCanvas() * drawn.Centre();
}

Node* DrinkMachine::FindCup(CupState state) const {
    auto cup = std::ranges::find(states, state);
    // The first match in the order of `cups`, so the jug serves filling cups from the front of the
    // list.
    return cup == states.end() ? nullptr : cups[static_cast<size_t>(cup - states.begin())].Get();
}

bool DrinkMachine::TakeCup() {
    Node* cup = FullCup();
    if (cup) RefillCup(*cup);
    return cup;
}

void DrinkMachine::RefillCup(const Node& cup) {
    for (size_t i = 0; i < cups.size(); ++i)
        if (cups[i].Get() == &cup) SetCupState(i, CupState::Empty);
    FillNext();
}
