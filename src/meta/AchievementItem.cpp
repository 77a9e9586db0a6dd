#include "meta/AchievementItem.h"

#include <algorithm>
#include <string>

#include "app/AudioManage.h"
#include "meta/Achievement.h"
#include "platform/scene/FieldList.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/ProgressBar.h"
#include "popups/FlyToWallet.h"
#include "popups/Parts.h"
#include "state/UserDataUtils.h"
#include "ui_fx/ScaleAnimation.h"

REGISTER_COMPONENT(AchievementItem);

void AchievementItem::Show(int achievementNumber) {
    number = achievementNumber;
    Achievement achievement = Achievement::Of(number);
    // The row shows the first tier whose gems the player hasn't collected, or the last tier if there is none.
    auto tierIndex = static_cast<size_t>(std::min(achievement.claimedTiers, Achievement::TierCount - 1));
    std::string id = std::to_string(number), goal = std::to_string(achievement.goals[tierIndex]);
    node().Get<Image>()->SetPicture(achievement.CanClaim() ? "screens/parts/tile-gold" : "screens/parts/tile");
    ShowPicture(*this, "medal/picture", "inline/hub-medals/medal-" + id);
    SetTextKey(*this, "name", "AchieName" + id);
    SetTextKey(*this, "what", "AchieContent" + id, {goal});
    if (achievement.IsComplete()) SetTextKey(*this, "count", "Gamewin1");  // "Complete"
    else SetText(*this, "count", std::to_string(achievement.score) + " / " + goal);
    float progress =
        static_cast<float>(achievement.score) / static_cast<float>(std::max(1, achievement.goals[tierIndex]));
    Part(*this, "bar").Get<ProgressBar>()->SetValue(achievement.IsComplete() ? 1 : progress);
    for (int tier = 1; tier <= Achievement::TierCount; ++tier)
        ShowPart(*this, "star-" + std::to_string(tier), achievement.claimedTiers >= tier);
    // Only one of these parts is visible. "later" shows the gems of a tier that the player hasn't reached yet.
    ShowPart(*this, "claim", achievement.CanClaim());
    ShowPart(*this, "later", !achievement.CanClaim() && !achievement.IsComplete());
    ShowPart(*this, "done", achievement.IsComplete());
    for (const char* part : {"claim/gems", "later/gems"}) SetText(*this, part, achievement.gems[tierIndex]);
}

void AchievementItem::ClickBtnClaim() {
    Achievement achievement = Achievement::Of(number);
    if (isClaim || !achievement.CanClaim()) return;  // isClaim: the gems are still flying to the wallet
    isClaim = true;
    AudioManage::PlayButtonNormalClick();
    int gems = achievement.gems[static_cast<size_t>(achievement.claimedTiers)];
    Storage().Batch([&] {
        UserDataUtils::SetInt("LevelDoneType" + std::to_string(number), achievement.claimedTiers + 1);
        rewards.Add({.gems = gems, .reason = "ACHIEVEMENT"});  // granted when the gems have landed
    });
    Run(Collect(gems));
}

Task AchievementItem::Collect(int gems) {
    Node& button = Part(*this, "claim");
    float flightSeconds = FlyToWallet({.gems = gems}, button.CanvasPosition(), node());
    ShrinkAway(button);
    co_await RealSeconds(flightSeconds);
    rewards.Grant();
    isClaim = false;
    Show(number);
    SpringUp(Part(*this, "star-" + std::to_string(Achievement::Of(number).claimedTiers)));
    for (const char* part : {"claim", "later", "done"})
        FadeIn(Part(*this, part));  // only one of them is visible
}

void AchievementItem::Fields(FieldList& f) { f.Action("ClickBtnClaim", &AchievementItem::ClickBtnClaim); }
