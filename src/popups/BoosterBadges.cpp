#include "popups/BoosterBadges.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "app/Boosters.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"
#include "popups/Parts.h"

void ShowBoosterBadges(Node& area, std::map<int, int> boosters) {
    constexpr Vec2 BadgeSize{106, 103};
    constexpr float MaxHeight = 0.75f;   // of a badge, as a fraction of the area's height
    constexpr float MaxSpacing = 1.25f;  // from badge to badge, in badge widths
    for (Node* old : area.Children()) old->Remove();
    std::erase_if(boosters, [](auto& entry) { return entry.second <= 0; });

    // Tries every number of rows and keeps the one with the largest badges.
    const auto badgeCount = static_cast<float>(boosters.size());
    // The scales at which a single badge would be as wide and as high as the area.
    const Vec2 scaleToFill{area.size.x / BadgeSize.x, area.size.y / BadgeSize.y};
    float scale = 0, rows = 1, columns = 1;
    for (float rowCount = 1; rowCount <= badgeCount; ++rowCount) {
        float columnCount = std::ceil(badgeCount / rowCount);
        float fittingScale =
            std::min({scaleToFill.x / columnCount, scaleToFill.y / rowCount, scaleToFill.y * MaxHeight});
        if (fittingScale > scale) {
            scale = fittingScale;
            rows = rowCount;
            columns = columnCount;
        }
    }

    const Vec2 spacing{std::min(area.size.x / columns, MaxSpacing * BadgeSize.x * scale), area.size.y / rows};
    float column = 0, row = 0;
    for (auto [booster, amount] : boosters) {
        const float columnsInRow = std::min(columns, badgeCount - row * columns);
        Node& badge = TheStage().Spawn("booster-badge", area);
        badge.name = "booster-" + std::to_string(booster);
        badge.position = {(column - (columnsInRow - 1) / 2) * spacing.x, ((rows - 1) / 2 - row) * spacing.y};
        badge.scale = {scale, scale};
        auto& icon = *badge.Get<Image>();
        icon.SetPicture(GetBooster(booster).Icon());
        SetText(icon, "number", "x" + std::to_string(amount));
        if (++column == columns) {
            column = 0;
            ++row;
        }
    }
}
