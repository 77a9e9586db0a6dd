/*
 * Sorts a snapshot of all achievements by state and spawns one row for each; a row gets only the
 * number and reads the achievement again itself.
 */
#include "meta/AchievementControl.h"

#include <algorithm>

#include "meta/Achievement.h"
#include "meta/AchievementItem.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"

REGISTER_COMPONENT(AchievementControl);

void AchievementControl::OnShow() {
    enum { HasGemsToCollect, InProgress, NotBegun, Complete };  // in the order of the list
    auto achievements = Achievement::All();
    // IsComplete is tested before the score, which is above 0 there too. The stable sort keeps the
    // table's order within a group.
    std::ranges::stable_sort(achievements, {}, [](const Achievement& achievement) {
        return achievement.IsComplete() ? Complete
               : achievement.CanClaim() ? HasGemsToCollect
               : achievement.score > 0  ? InProgress
                                        : NotBegun;
    });
    for (const Achievement& achievement : achievements)
        TheStage().Spawn("meta/award-row", *content).Get<AchievementItem>()->Show(achievement.number);
}

void AchievementControl::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("content", content);
}
