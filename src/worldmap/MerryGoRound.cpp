#include "worldmap/MerryGoRound.h"

#include <numbers>

#include "platform/scene/Stage.h"

namespace {
constexpr float Turn = 10, Bob = 2;  // seconds
constexpr Vec2 Wide{62, 8};
constexpr float Circle = 2 * std::numbers::pi_v<float>;
}  // namespace

float MerryGoRound::Angle(size_t horse) const {
    return Circle * (time / Turn + static_cast<float>(horse) / static_cast<float>(horses.size()));
}

void MerryGoRound::OnUpdate() {
    time += TheStage().GameStep();
    for (size_t i = 0; i < horses.size(); ++i) {
        if (!horses[i]) continue;
        float angle = Angle(i), bobs = 2 * std::sin(Circle * time / Bob + static_cast<float>(i));
        horses[i]->at =
            node().at + Vec2{Wide.x * std::sin(angle), 2 - Wide.y * std::cos(angle) + bobs} * node().scale;
        horses[i]->scale = node().scale * (0.9f + 0.05f * std::cos(angle));
    }
    Sort();
}

void MerryGoRound::Sort() {
    std::vector<size_t> farFirst(horses.size());
    for (size_t i = 0; i < farFirst.size(); ++i) farFirst[i] = i;
    std::ranges::sort(farFirst, {}, [this](size_t horse) { return std::cos(Angle(horse)); });
    int first = node().SiblingIndex() - static_cast<int>(horses.size());
    for (size_t horse : farFirst) {
        if (horses[horse] && horses[horse]->SiblingIndex() != first) horses[horse]->SetSiblingIndex(first);
        ++first;
    }
}
