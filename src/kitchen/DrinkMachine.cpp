#include "kitchen/DrinkMachine.h"

#include "app/AudioManage.h"
#include "kitchen/ClockManage.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Image.h"
#include "state/Items.h"

REGISTER_COMPONENT(DrinkMachine);

void DrinkMachine::Fields(FieldList& f) {
    f("cups", cups);
    f("drink", drink);
    f("product", product);
    f("drinkProduct", drinkProduct);
}

void DrinkMachine::OnCreate() {
    full.resize(cups.size());
    if (auto clocks = node().GetAll<ClockManage>(); !clocks.empty()) clock = clocks.front();
    if (!clock) return;
    clock->onCooked = [this] {
        size_t done = static_cast<size_t>(std::exchange(pouring, -1));
        if (done >= full.size()) return;
        full[done] = true;
        Show(done, "full");
        clock->isNull = false;
        PourNext();
    };
}

int DrinkMachine::CupCount() const { return std::min(UpgradeLevel(product), static_cast<int>(cups.size())); }

void DrinkMachine::OnEnable() {
    for (size_t i = 0; i < cups.size(); ++i) {
        if (cups[i]) cups[i]->SetActive(static_cast<int>(i) < CupCount());
        Show(i, full[i] ? "full" : "empty");
    }
}

void DrinkMachine::Show(size_t cup, const char* state) {
    Image* image = cups[cup] ? cups[cup]->Get<Image>() : nullptr;
    if (!image) return;
    std::string level = state == std::string("full") ? "-lv" + std::to_string(UpgradeLevel(drinkProduct)) : "";
    image->Show(drink + "-" + state + level);
    if (Node* stream = cups[cup]->Find("stream")) stream->SetActive(state == std::string("filling"));
    if (state == std::string("full"))
        Animate(*cups[cup]).ScaleTo({1.1f, 0.92f}).Over(0.08f).Next().ScaleTo(1).Over(0.12f);
}

void DrinkMachine::PourNext() {
    if (pouring >= 0 || !clock) return;
    for (int cup = 0; cup < CupCount(); ++cup) {
        if (full[static_cast<size_t>(cup)]) continue;
        pouring = cup;
        Show(static_cast<size_t>(cup), "filling");
        clock->Begin();
        return;
    }
}

Node* DrinkMachine::FullCup() const {
    auto cup = std::ranges::find(full, true);
    return cup == full.end() ? nullptr : cups[static_cast<size_t>(cup - full.begin())].Get();
}

bool DrinkMachine::TakeCup() {
    auto cup = std::ranges::find(full, true);
    if (cup == full.end()) return false;
    *cup = false;
    Show(static_cast<size_t>(cup - full.begin()), "empty");
    PourNext();
    return true;
}
