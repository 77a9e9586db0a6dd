#include "meta/AchievementControl.h"

#include <algorithm>

#include "meta/Achievement.h"
#include "meta/AchievementItem.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"

REGISTER_COMPONENT(AchievementControl);

void AchievementControl::OnShow() {
    enum { ToCollect, Begun, NotBegun, Complete };
    auto all = Achievement::All();
    std::ranges::stable_sort(all, {}, [](const Achievement& achievement) {
        return achievement.IsComplete() ? Complete
               : achievement.CanClaim() ? ToCollect
               : achievement.score > 0  ? Begun
                                        : NotBegun;
    });
    for (const Achievement& achievement : all)
        TheStage().Spawn("meta/award-row", *content).Get<AchievementItem>()->Show(achievement.number);
}

void AchievementControl::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("content", content);
}
