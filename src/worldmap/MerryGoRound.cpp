#include "worldmap/MerryGoRound.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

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
    SortByDepth();
}

void MerryGoRound::SortByDepth() {
    std::vector<std::pair<float, Node*>> farFirst{{0.0f, column.Get()}};  // depth: -1 at the back, 1 at the front
    for (size_t i = 0; i < horses.size(); ++i) farFirst.emplace_back(std::cos(Angle(i)), horses[i].Get());
    std::ranges::sort(farFirst, {}, &std::pair<float, Node*>::first);
    int siblingIndex = node().SiblingIndex() - static_cast<int>(farFirst.size());
    for (auto [depth, part] : farFirst) {
        if (part && part->SiblingIndex() != siblingIndex) part->SetSiblingIndex(siblingIndex);
        ++siblingIndex;
    }
}
