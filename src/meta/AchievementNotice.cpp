/*
 * Fills the banner with one newly reached tier, then drops it in and lets its stars spring up.
 * OnShow picks the achievement and at once marks all reached tiers as announced, so the choice
 * can't be repeated afterwards. A timer started in ShowPopup compares the banner with the top
 * popup and fades it out or in.
 */
#include "meta/AchievementNotice.h"

#include <algorithm>
#include <string>
#include <utility>

#include "app/AudioManage.h"
#include "meta/Achievement.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "popups/Parts.h"

REGISTER_COMPONENT(achievementNotice);

void achievementNotice::OnShow() {
    // At least 1, because testers can also open the banner when there is nothing to announce.
    Achievement achievement = Achievement::Of(std::max(1, Achievement::NextUnannounced()));
    // Also at least 1 for a tier not reached yet, because tiersReached - 1 is an index into the
    // goals below.
    int tiersReached = std::max(1, achievement.TiersReached());
    // Has to follow NextUnannounced, which would find nothing once the keys are set.
    Achievement::MarkAllAnnounced();  // only this one gets a banner; the others are skipped
    std::string id = std::to_string(achievement.number);
    ShowPicture(*this, "award-picture", "inline/hub-medals/medal-" + id);
    SetTextKey(*this, "award-name", "AchieName" + id);
    SetTextKey(*this, "award-words", "AchieContent" + id,
               {std::to_string(achievement.goals[static_cast<size_t>(tiersReached) - 1])});
    for (int tier = 1; tier <= Achievement::TierCount; ++tier)
        ShowPicture(*this, "star-" + std::to_string(tier),
                    tier <= tiersReached ? "screens/parts/star-big" : "screens/parts/star-socket");
}

// The banner (BG) drops in from above, and its stars appear one after the other.
void achievementNotice::ShowPopup(std::function<void()> callBack) {
    AudioManage::PlayReveal();
    node().opacity = 1;
    Every(RealSeconds(0.1f), "fade out if covered", [this] { HideWhileCovered(); });
    Vec2 target = BG->position;
    BG->position.y += 250;
    Animate(*BG).MoveTo(target).Over(0.5f).Ease(Ease::OutBack).RealTime().Then(std::move(callBack));
    float delay = 0.4f;
    for (const char* name : {"star-1", "star-2", "star-3"}) {
        Node& star = Part(*this, name);
        Vec2 fullScale = std::exchange(star.scale, Vec2{0, 0});
        // The delays are 0.46, 0.52 and 0.58 seconds, so the first star starts just before the
        // banner lands after 0.5.
        Animate(star).ScaleTo(fullScale).Over(0.3f).Delay(delay += 0.06f).Ease(Ease::OutBack).RealTime();
    }
}

void achievementNotice::HideWhileCovered() {
    bool isCovered = TopPopup() != this;
    // The exchange stores the new state and returns the old one, so a fade starts only when the
    // state changes, not at each tick.
    if (IsClosing() || std::exchange(isFadedOut, isCovered) == isCovered) return;
    Animate(node()).FadeAllTo(isCovered ? 0 : 1).Over(0.2f).RealTime();
}

void achievementNotice::OpenAwards() {
    if (IsClosing()) return;
    AudioManage::PlayButtonClick();
    HidePopup();
    OpenPopup("achievements");
}

void achievementNotice::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("OpenAwards", &achievementNotice::OpenAwards);
}
