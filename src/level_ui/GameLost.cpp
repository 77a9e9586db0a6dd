#include "level_ui/GameLost.h"

#include <algorithm>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "app/AudioManage.h"
#include "app/Boosters.h"
#include "app/LevelSetup.h"
#include "app/MyFirebaseTracking.h"
#include "kitchen/Station.h"
#include "level/LevelResult.h"
#include "level/UIGamePlayHandle.h"
#include "level_ui/ResultMusic.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "platform/widgets/ProgressBar.h"
#include "popups/Parts.h"
#include "popups/StrayTaps.h"
#include "state/Advertising.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Hearts.h"
#include "state/Items.h"
#include "state/LevelRules.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"
#include "upgrades/ItemUpgrade.h"
#include "upgrades/UIUpgradeHandle.h"

REGISTER_COMPONENT(GameLost);

namespace {
constexpr float RowGap = 12;
constexpr int NoBurnBooster = 1;

void CountLoss() {  // the map offers a helper pack when the number of losses is odd
    GameSetting.GameLost = Storage().GetInt(LossCountKey) + 1;
    UserDataUtils::SetInt(LossCountKey, GameSetting.GameLost);
}

// The key of a text that says why upgrading this item helps; null if it wouldn't have helped this time.
const char* UpgradeReason(const Item& item) {
    // Any faster item can keep guests from leaving. Only better pans prevent burnt food. No upgrade prevents waste.
    const bool isPan = item.kind == ItemKind::Pan;
    if (IsRuleBroken() && !HasRule(LEVEL_TYPE::NO_CUSTOMER_LEAVE))
        return isPan && HasRule(LEVEL_TYPE::NO_BURN) ? "LoseUpgradeBurnt" : nullptr;
    if (item.kind == ItemKind::Food)
        return HasGoal(LEVEL_TYPE::COIN) && !IsRuleBroken() ? "LoseUpgradeFood" : nullptr;
    if (item.valueKey.empty()) return "LoseUpgradeOther";  // a pizza board: has no cooking time
    return isPan ? "LoseUpgrade" : "LoseUpgradeMachine";
}

// Early levels lack stations and foods that the player can already upgrade.
bool IsUsedInLevel(const ItemUpgrade& upgrade) {
    return std::ranges::any_of(TheStage().Root().GetAll<Station>(), [&](const Station* station) {
        return station->IsUnlocked() && station->ShowsItem(upgrade.item->number);
    });
}
}

void GameLost::OnShow() {
    DelayTaps(*this);
    PlayResultMusic(*this, "lose");
    GameSetting.Current_Coins = LevelCoins(/*won=*/false);
    AppHooks.LogAppEvent("Lose_level_v" + GameSetting.strVersion, GameSetting.Num_Levels);
    MyFirebaseTracking::SetLastLevelLose();
    MyFirebaseTracking::TrackLevelGameLost(LossReason());  // also reports the boosters that the next line resets
    static_cast<ChosenBoosterSetting&>(GameSetting) = {};  // resets only the boosters chosen before the level

    SetTextKey(*this, "title", WasNearlyWon() ? "LoseTitle" : "LoseTitleFar");
    SetTextKey(*this, "level", "Level1", {LevelName()});
    ShowGoal();
    ShowRule();
    ShowHint();
    LoseHeart();
}

void GameLost::OnUncovered() { ShowHint(); }  // the player may have bought the suggested upgrade

void GameLost::ShowGoal() {
    const GoalKind* goal = Goal();
    if (!goal) return;
    ShowPicture(*this, "goal-picture", goal->picture);
    SetText(*this, "goal-text", OnGetGoalDescription(goal->type, GameSetting.GOAL));
    SetText(*this, "goal-count", std::to_string(GoalProgress()) + " / " + std::to_string(GameSetting.GOAL));
    if (auto* bar = Part(*this, "goal-bar").Get<ProgressBar>())
        bar->SetValue(static_cast<float>(GoalProgress()) / static_cast<float>(std::max(1, GameSetting.GOAL)));
    ShowPicture(*this, "goal-mark", IsGoalReached() ? "screens/parts/mark-tick" : "screens/parts/mark-cross");
}

// Also chooses the helper pack that the map may offer.
void GameLost::ShowRule() {
    HelperPack helperPack = HasGoal(LEVEL_TYPE::COIN) ? DoubleCoinsPack : TimerPack;
    if (const RuleKind* rule = Rule()) {
        ShowPicture(*this, "rule-picture", rule->picture);
        const std::string text = OnGetGoalDescription(rule->type);
        const bool noBurnBoosterHelps =
            IsRuleBroken() && HasRule(LEVEL_TYPE::NO_BURN) && GetBooster(NoBurnBooster).IsIntroduced();
        SetText(*this, "rule-text", noBurnBoosterHelps ? Translate("LoseGuard", {text}) : text);
        ShowPicture(*this, "rule-mark", IsRuleBroken() ? "screens/parts/mark-cross" : "screens/parts/mark-tick");
        if (IsRuleBroken()) helperPack = rule->helperPack;
    } else {
        CollapseRow(*this, "rule-row", RowGap);
    }
    GameSetting.HP_TypeBoost = helperPack;  // nothing reads it
    UserDataUtils::SetInt(HelperPackKindKey, helperPack);
}

void GameLost::ShowHint() {
    std::vector<ItemUpgrade> upgrades = UpgradesOf(GameSetting.IDRestaurant);
    std::erase_if(upgrades,
                  [](auto& upgrade) { return !upgrade.forSale || upgrade.item->kind == ItemKind::Decoration; });
    if (std::ranges::any_of(upgrades, IsUsedInLevel)) std::erase_if(upgrades, std::not_fn(IsUsedInLevel));
    // HasUpgradesForSale() is also false while the upgrade tutorial is due.
    if (upgrades.empty() || !HasUpgradesForSale(GameSetting.IDRestaurant))
        return CollapseRow(*this, "upgrade-hint", RowGap);
    auto cannotHelp = [](const ItemUpgrade& upgrade) { return !UpgradeReason(*upgrade.item); };
    const bool canAnyHelp = !std::ranges::all_of(upgrades, cannotHelp);
    if (canAnyHelp) std::erase_if(upgrades, cannotHelp);
    const ItemUpgrade* recommended = RecommendedUpgrade(upgrades);
    const ItemUpgrade& best = recommended ? *recommended : upgrades.front();
    suggestedItem = best.item->number;
    SetTextKey(*this, "hint",
               canAnyHelp       ? UpgradeReason(*best.item)
               : IsRuleBroken() ? best.item->nameTextKey  // no upgrade prevents this: only names the item
                                : "LoseUpgradeOther");
    FitPicture(*this, "hint-now", PictureOf(*best.item, best.level), {-244, 0}, {74, 74});
    FitPicture(*this, "hint-next", best.picture, {-123, 0}, {82, 84});
}

void GameLost::LoseHeart() {
    // isGameLose is already set if this screen has opened before in the same attempt.
    bool isHeartTaken = !std::exchange(GameSetting.isGameLose, true) && TakeHeart();
    ShowPart(*this, "heart-taken", isHeartTaken);
    if (!isHeartTaken) return;
    Node& heart = Part(*this, "heart-taken");
    Animate(heart).ScaleTo(1.15f).Over(0.2f).Delay(0.5f).Next().ScaleTo(1).Over(0.2f).RealTime();
    Animate(heart).MoveBy({0, 40}).FadeAllTo(0).Over(1).Delay(2.2f).RealTime();
}

void GameLost::Replay() {
    if (IsClosing()) return;
    AddRegeneratedHearts();
    if (!CanPlay()) return void(OpenPopup("buy-heart"));
    CountLoss();
    GameSetting.ReplayGame = true;
    AudioManage::PlayButtonNormalClick();
    HidePopup();
    PlayAgain();
}

void GameLost::BackMap() {
    if (IsClosing()) return;
    CountLoss();
    AudioManage::PlayButtonClose();
    // Not a maximum: the number of levels since the last ad.
    UserDataUtils::SetInt(LevelsSinceAdKey, ++GameSetting.MaxAdsEndgameTemp);
    ShowAdsGameLost();
    GameSetting.LastPlayedLevel() = GameSetting.Num_Levels;
    HidePopup();
    if (auto levelUI = UIGamePlayHandle::Instance()) levelUI->CheckBackMap();  // leaves for the map
}

void GameLost::OnShowNextPopup() {
    if (IsClosing()) return;
    AudioManage::PlayButtonClick();
    if (auto levelUI = UIGamePlayHandle::Instance()) levelUI->OnShowUpgrade();
    if (auto* upgrades = dynamic_cast<UIUpgradeHandle*>(TopPopup()))
        upgrades->SelectAndScrollTo(suggestedItem);
}

void GameLost::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("Replay", &GameLost::Replay);
    f.Action("BackMap", &GameLost::BackMap);
    f.Action("OnShowNextPopup", &GameLost::OnShowNextPopup);
}
