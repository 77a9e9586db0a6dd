#include "kitchen/DrinkMachine.h"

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

std::span<const std::string_view> NamesOf(Fills) {
    static constexpr std::string_view names[]{"OneByOne", "Each", "Batch"};
    return names;
}

void DrinkMachine::Fields(FieldList& f) {
    f("cups", cups);
    f("spots", spots);
    f("sizes", sizes);
    f("least", least);
    f("fills", fills);
    f("drink", drink);
    f("counted", counted);
    f("counter", counter);
    f("jug", jug);
    f("gives", gives);
    f("product", product);
    f("drinkProduct", drinkProduct);
}

void DrinkMachine::OnCreate() {
    states.resize(cups.size());
    for (auto& cup : cups) upright.push_back(cup ? cup->scale : Vec2{1, 1});
    station = node().Get<Station>();
    if (!product && station) product = station->product;
    for (auto* clock : node().GetAll<ClockManage>()) {
        clocks.emplace_back(clock);
        clock->onCooked = [this, clock] { Filled(*clock); };
    }
}

int DrinkMachine::CupCount() const {
    return std::min(std::max(least, UpgradeLevel(product)), static_cast<int>(cups.size()));
}

ClockManage* DrinkMachine::ClockOf(size_t cup) const {
    size_t index = fills == Fills::Each ? cup : 0;
    return index < clocks.size() ? clocks[index].Get() : nullptr;
}

void DrinkMachine::OnEnable() {
    const bool isOpen = !station || station->IsOpen();
    const auto count = static_cast<size_t>(CupCount());
    for (size_t i = 0; i < cups.size(); ++i) {
        if (cups[i]) cups[i]->SetActive(isOpen && i < count);
        if (cups[i] && i < count && count <= spots.size()) cups[i]->position = spots[count - 1].at(i);
        if (cups[i] && count <= sizes.size()) cups[i]->scale = upright[i] = Vec2{1, 1} * sizes[count - 1];
        SetCupState(i, states[i]);
    }
}

void DrinkMachine::Open() {
    OnEnable();
    PourNext();
}

void DrinkMachine::SetCupState(size_t cup, Cup next) {
    states[cup] = next;
    const int level = UpgradeLevel(drinkProduct);
    if (Image* counterImage = counter ? counter->Get<Image>() : nullptr) {
        const bool isLocked = station && !station->IsOpen();
        const auto full = std::ranges::count(states, Cup::Full);
        counterImage->Show(isLocked ? counted + "-locked"
                                    : PictureAtLevel(counted + "-" + std::to_string(full), level));
    }
    Node* cupNode = cups[cup].Get();
    if (gives && next == Cup::Full && cupNode) cupNode->Get<ItemClick>()->SetDish(gives);
    Image* image = cupNode ? cupNode->Get<Image>() : nullptr;
    if (!image || drink.empty()) return;
    static constexpr const char* names[]{"-empty", "-filling", "-full"};
    std::string picture = PictureAtLevel(drink + names[static_cast<int>(next)], level);
    if (picture.empty() && next == Cup::Full) picture = PictureAtLevel(drink, level);
    if (!picture.empty() || next == Cup::Empty) image->picture = Picture::TryFind(picture);
    if (Node* stream = cupNode->Find("stream")) stream->SetActive(next == Cup::Filling);
    if (jug) jug->PourInto(CupIn(Cup::Filling));
    if (next != Cup::Full) return;
    const Vec2 full = upright[cup];
    Animate(*cupNode).ScaleTo(full * Vec2{1.1f, 0.92f}).Over(0.08f).Next().ScaleTo(full).Over(0.12f);
}

void DrinkMachine::PourNext() {
    if (station && !station->IsOpen()) return;
    for (size_t cup = 0; cup < static_cast<size_t>(CupCount()); ++cup) {
        ClockManage* clock = ClockOf(cup);
        if (!clock || states[cup] != Cup::Empty) continue;
        if (!clock->IsFree() && fills != Fills::Batch) continue;  // only a running batch takes in another cup
        SetCupState(cup, Cup::Filling);
        if (clock->IsFree()) clock->Begin();
    }
}

void DrinkMachine::Filled(ClockManage& clock) {
    for (size_t cup = 0; cup < cups.size(); ++cup)
        if (states[cup] == Cup::Filling && ClockOf(cup) == &clock) SetCupState(cup, Cup::Full);
    clock.isNull = false;
    PourNext();
}

Node* DrinkMachine::FullCup() const { return CupIn(Cup::Full); }

Node* DrinkMachine::CupIn(Cup state) const {
    auto cup = std::ranges::find(states, state);
    return cup == states.end() ? nullptr : cups[static_cast<size_t>(cup - states.begin())].Get();
}

bool DrinkMachine::TakeCup() {
    Node* cup = FullCup();
    if (cup) Emptied(*cup);
    return cup;
}

void DrinkMachine::Emptied(const Node& cup) {
    for (size_t i = 0; i < cups.size(); ++i)
        if (cups[i].Get() == &cup) SetCupState(i, Cup::Empty);
    PourNext();
}
