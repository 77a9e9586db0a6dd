#include "popups/BoosterBadges.h"

#include "app/Boosters.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"

void ShowBoosters(Node& room, std::map<int, int> boosters) {
    constexpr Vec2 Badge{106, 103};
    constexpr float MaxHeight = 0.75f, MaxSpacing = 1.25f;  // fraction of the room's height; in badge widths
    for (Node* old : room.Children()) old->Remove();
    std::erase_if(boosters, [](auto& one) { return one.second <= 0; });

    const auto count = static_cast<float>(boosters.size());
    const Vec2 fit{room.size.x / Badge.x, room.size.y / Badge.y};
    float scale = 0, rows = 1, columns = 1;
    for (float rowCount = 1; rowCount <= count; ++rowCount) {
        float columnCount = std::ceil(count / rowCount),
              fitting = std::min({fit.x / columnCount, fit.y / rowCount, fit.y * MaxHeight});
        if (fitting > scale) scale = fitting, rows = rowCount, columns = columnCount;
    }

    const Vec2 step{std::min(room.size.x / columns, MaxSpacing * Badge.x * scale), room.size.y / rows};
    float column = 0, row = 0;
    for (auto [booster, number] : boosters) {
        const float inRow = std::min(columns, count - row * columns);
        Node& badge = TheStage().Spawn("booster-badge", room);
        badge.name = "booster-" + std::to_string(booster);
        badge.position = {(column - (inRow - 1) / 2) * step.x, ((rows - 1) / 2 - row) * step.y};
        badge.scale = {scale, scale};
        badge.Get<Image>()->Show(GetBooster(booster).Badge());
        badge.Find("number")->Get<Text>()->SetText("x" + std::to_string(number));
        if (++column == columns) column = 0, ++row;
    }
}
