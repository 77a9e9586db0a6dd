/*
 * Replaces everything in the room with a centred grid of badges, choosing the number of rows that
 * allows the largest scale.
 */
#include "popups/HelperBadges.h"

#include "app/Boosters.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"

void ShowHelpers(Node& room, std::map<int, int> helpers) {
    constexpr Vec2 Badge{106, 103};
    constexpr float Largest = 0.75f, FarthestApart = 1.25f;  // fraction of the room's height; in badge widths
    for (Node* old : room.Children()) old->Remove();
    // The map is a copy, so the caller's stays intact. If nothing remains, the room ends up empty.
    std::erase_if(helpers, [](auto& one) { return one.second <= 0; });

    const auto count = static_cast<float>(helpers.size());
    const Vec2 fit{room.size.x / Badge.x, room.size.y / Badge.y};
    float size = 0, rows = 1, columns = 1;
    // For 5 helpers in a room of 318 x 206, one row allows scale 0.6, two rows 1 and three 0.67,
    // so two rows of up to three win.
    for (float lines = 1; lines <= count; ++lines) {
        float across = std::ceil(count / lines),
              its = std::min({fit.x / across, fit.y / lines, fit.y * Largest});
        if (its > size) size = its, rows = lines, columns = across;
    }

    const Vec2 step{std::min(room.size.x / columns, FarthestApart * Badge.x * size), room.size.y / rows};
    float column = 0, row = 0;
    for (auto [helper, number] : helpers) {
        // The last row may be shorter and is centred by itself.
        const float inRow = std::min(columns, count - row * columns);
        Node& badge = TheStage().Spawn("helper-badge", room);
        badge.name = "helper-" + std::to_string(helper);
        badge.at = {(column - (inRow - 1) / 2) * step.x, ((rows - 1) / 2 - row) * step.y};
        badge.scale = {size, size};
        badge.Get<Image>()->Show(BoosterNumber(helper).Badge());
        badge.Find("number")->Get<Text>()->Say("x" + std::to_string(number));
        if (++column == columns) column = 0, ++row;
    }
}
