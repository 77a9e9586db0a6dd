#include "meta/AchievementItem.h"

#include "app/AudioManage.h"
#include "meta/Achievement.h"
#include "platform/scene/FieldList.h"
#include "platform/store/KeyValueStore.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/ProgressBar.h"
#include "popups/FlyToWallet.h"
#include "popups/Parts.h"
#include "state/UserDataUtils.h"

REGISTER_COMPONENT(AchievementItem);

void AchievementItem::Show(int award) {
    number = award;
    Achievement its = Achievement::Of(number);
    auto next = static_cast<size_t>(std::min(its.taken, Achievement::Tiers - 1));
    std::string id = std::to_string(number), goal = std::to_string(its.goals[next]);
    node().Get<Image>()->Show(its.CanClaim() ? "screens/parts/tile-gold" : "screens/parts/tile");
    ShowPicture(*this, "medal/picture", "inline/hub-medals/medal-" + id);
    SayTerm(*this, "name", "AchieName" + id);
    SayTerm(*this, "what", "AchieContent" + id, {goal});
    if (its.IsComplete()) SayTerm(*this, "count", "Gamewin1");
    else Say(*this, "count", std::to_string(its.score) + " / " + goal);
    float part = static_cast<float>(its.score) / static_cast<float>(std::max(1, its.goals[next]));
    Part(*this, "bar").Get<ProgressBar>()->Set(its.IsComplete() ? 1 : part);
    for (int tier = 1; tier <= Achievement::Tiers; ++tier)
        ShowPart(*this, "star-" + std::to_string(tier), its.taken >= tier);
    ShowPart(*this, "claim", its.CanClaim());
    ShowPart(*this, "later", !its.CanClaim() && !its.IsComplete());
    ShowPart(*this, "done", its.IsComplete());
    for (const char* gems : {"claim/gems", "later/gems"}) Say(*this, gems, its.gems[next]);
}

void AchievementItem::ClickBtnClaim() {
    Achievement its = Achievement::Of(number);
    if (isClaim || !its.CanClaim()) return;
    isClaim = true;
    AudioManage::PlayButtonNormalClick();
    int gems = its.gems[static_cast<size_t>(its.taken)];
    Store().Batch([&] {
        UserDataUtils::SetInt("LevelDoneType" + std::to_string(number), its.taken + 1);
        prizes.Owe({.gems = gems, .reason = "ACHIEVEMENT"});
    });
    Run(Collect(gems));
}

Task AchievementItem::Collect(int gems) {
    Node& button = Part(*this, "claim");
    float takes = FlyToWallet({.gems = gems}, button.PlaceOnCanvas(), node());
    button.SetActive(false);
    co_await RealSeconds(takes);
    prizes.Pay();
    isClaim = false;
    Show(number);
}

void AchievementItem::Fields(FieldList& f) { f.Action("ClickBtnClaim", &AchievementItem::ClickBtnClaim); }
