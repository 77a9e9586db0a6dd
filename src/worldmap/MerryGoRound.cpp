#include "worldmap/MerryGoRound.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/scene/Stage.h"

namespace {
constexpr float TurnSeconds = 10, BobSeconds = 2;  // for a full turn, and for once up and down
constexpr Vec2 Radius{62, 8};                      // of the horses' path, which looks flat from the side
constexpr float PathHeight = 2;  // above the roof node's position, which is the centre of the floor
constexpr float BobHeight = 2;   // how far the horses rise above their path and sink below it
constexpr float FullTurn = 2 * std::numbers::pi_v<float>;
}  // namespace

float MerryGoRound::Angle(size_t horseIndex) const {
    return FullTurn * (time / TurnSeconds + static_cast<float>(horseIndex) / static_cast<float>(horses.size()));
}

void MerryGoRound::OnUpdate() {
    time += TheStage().GameStep();
    for (size_t i = 0; i < horses.size(); ++i) {
        if (!horses[i]) continue;
        float angle = Angle(i), bob = BobHeight * std::sin(FullTurn * time / BobSeconds + static_cast<float>(i));
        horses[i]->position =
            node().position +
            Vec2{Radius.x * std::sin(angle), PathHeight - Radius.y * std::cos(angle) + bob} * node().scale;
        horses[i]->scale = node().scale * (0.9f + 0.05f * std::cos(angle));
    }
    SortHorsesByDepth();
}

void MerryGoRound::SortHorsesByDepth() {
    std::vector<size_t> farFirst(horses.size());
    for (size_t i = 0; i < farFirst.size(); ++i) farFirst[i] = i;
    std::ranges::sort(farFirst, {}, [this](size_t horse) { return std::cos(Angle(horse)); });
    // The horses are the siblings right before this node, the roof.
    int siblingIndex = node().SiblingIndex() - static_cast<int>(horses.size());
    for (size_t horse : farFirst) {
        if (horses[horse] && horses[horse]->SiblingIndex() != siblingIndex)
            horses[horse]->SetSiblingIndex(siblingIndex);
        ++siblingIndex;
    }
}
