#include "worldmap/screens/LevelScreen.h"

#include <utility>

#include "app/AudioManage.h"
#include "app/LevelSetup.h"
#include "app/Packs.h"
#include "app/ProcessLoading.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/ProgressBar.h"
#include "platform/widgets/Text.h"
#include "popups/GoalTiles.h"
#include "popups/Parts.h"
#include "popups/Tooltip.h"
#include "popups/UIDownload.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/LevelRules.h"
#include "state/Restaurants.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"
#include "tutorials/TutorialHC.h"
#include "tutorials/TutorialScript.h"
#include "upgrades/ItemUpgrade.h"
#include "worldmap/DragSelectLevel.h"
#include "worldmap/ManageLevel.h"
#include "worldmap/WorldProgress.h"
#include "worldmap/screens/ModelBooster.h"

REGISTER_COMPONENT(LevelScreen);

namespace {
// Starts the chosen level (Num_Levels is its number, RankLevel the star to win). If that level can't be played yet,
// a tooltip at `tooltipTarget` says so.
void Play(Node& tooltipTarget) {
    UserDataUtils::SetInt(PlayCountKey, Storage().GetInt(PlayCountKey) + 1);
    UserDataUtils::SetString(PlayTutorialKey, "Ok");  // the player needs no tutorial about starting levels any more
    if (!PlayLevel(GameSetting.IDRestaurant, GameSetting.Num_Levels, GameSetting.RankLevel))
        ShowComingSoon(tooltipTarget);
}
}

void LevelScreen::Open(bool hasStarsLeft) { OpenPopup<LevelScreen>("level-start")->ShowInfo(hasStarsLeft); }

void LevelScreen::ShowInfo(bool hasStarsLeft) {
    for (auto& node : objInfo) node->SetActive(hasStarsLeft);
    for (auto& node : objNojob) node->SetActive(!hasStarsLeft);
    if (!hasStarsLeft) BG->position.x = 0;       // centres the panel, because the chef beside it is hidden
    Level->SetTextKey("Level1", {LevelName()});  // "Level 12-2": level 12, star 2
    ShowStars();
    if (hasStarsLeft) {
        FillGoalTiles({.lengthPicture = *imgTarget,
                       .goalPicture = *imgGoal1,
                       .rulePicture = *imgGoal2,
                       .length = *txtTarget,
                       .lengthTitle = *txtGoalBubble3,
                       .goal = *txtGoalBubble1,
                       .rule = *txtGoalBubble2,
                       .scaleWithoutRule = 1.24f});
        ShowBoosters();
    } else if (LevelWithMoreToWin() == 0) {
        SetTextKey(*this, "text-next", "F10");  // "OK", because no other level is left to improve
    }
    btnUpgrade->SetActive(hasStarsLeft && AreUpgradesUnlocked(GameSetting.IDRestaurant, GameSetting.Num_Levels));
    if (!btnUpgrade->IsSelfActive()) btnPlay->position.x = 0;
    onOpened = [this, hasStarsLeft] {
        if (hasStarsLeft) BeginTutorial();
    };
}

// Starts the next tutorial that the player needs here: about playing, upgrades or a booster. Does nothing if
// the player has already opened another screen or tapped Play, or if a tutorial has led to this screen.
void LevelScreen::BeginTutorial() {
    if (TutorialHC::Instance() || TopPopup() != this || ProcessLoading::IsLoading()) return;
    if (!Storage().HasKey(PlayTutorialKey)) return TutorialHC::BeginOnMap(PlayTutorialKey);
    if (btnUpgrade->IsSelfActive() && IsUpgradeTutorialDue())
        return TutorialHC::BeginOnMap(UpgradeTutorialKey);
    BeginBoosterTutorial();
}

void LevelScreen::BeginBoosterTutorial() {
    for (const auto& slot : boosters) {
        if (!slot->IsNew()) continue;
        // The player may have chosen it already. The tap that the tutorial asks for would undo that.
        if (slot->IsChosen()) slot->Reset();
        return TutorialHC::BeginOnMap(slot->TutorialKey());
    }
}

void LevelScreen::OnUncovered() {  // the screen above has closed; the player may have bought boosters there
    // If this screen opened by itself, a tap on the map may have opened the upgrades of another restaurant above it.
    GameSetting.IDRestaurant = RestaurantOfLevel(GameSetting.IDWorldMap, GameSetting.Num_Levels)->id;
    for (auto& slot : boosters) slot->Refresh();
    ShowRecommendation();
    const bool hasStarsLeft = txtTarget->node().IsActive();  // ShowInfo() hides this text otherwise
    if (!TutorialHC::Instance() && hasStarsLeft)
        BeginBoosterTutorial();  // it had to wait if the tutorial about upgrades came first
}

void LevelScreen::OnClose() {  // an unfinished tutorial starts again the next time
    if (auto tutorial = TutorialHC::Instance()) tutorial->End();
}

void LevelScreen::ShowStars() {
    int world = GameSetting.IDWorldMap, level = GameSetting.Num_Levels, nextStar = GameSetting.RankLevel;
    int starsWon = LevelProgress::StarsWon(world, level);
    for (int star = 1; star <= 3; ++star)
        LstImgrank[static_cast<size_t>(star) - 1]->SetPicture(starsWon >= star ? "ui/star-on" : "ui/star-off");
    ProcessRank->SetValue(static_cast<float>(nextStar - 1) / 2);  // the bar runs from the first star to the third
    rankNext->SetActive(starsWon < 3);
    // IndexRankKey and IndexRankCard are the stars that bring the level's key and card. One star can bring both.
    auto showAward = [&](Node& award, bool isTaken, int star, float side) {
        award.SetActive(starsWon < 3 && !isTaken && star >= 1 && star <= 3);
        if (!award.IsSelfActive()) return;
        award.position = LstImgrank[static_cast<size_t>(star) - 1]->node().position + Vec2{side, 21};
    };
    showAward(*objKey, LevelProgress::HasLevelKey(world, level), GameSetting.IndexRankKey, -34);
    showAward(*objCard, LevelProgress::HasLevelCard(world, level), GameSetting.IndexRankCard, 34);
    rankNext->position.x = LstImgrank[static_cast<size_t>(nextStar) - 1]->node().position.x;
}

void LevelScreen::ShowBoosters() {
    for (auto& slot : boosters) slot->Reset();
    recommendBubble->scale = {0, 0};
    After(RealSeconds(0.5f), "recommend", [this] { ShowRecommendation(); });
}

void LevelScreen::ShowRecommendation() {
    int number = GameSetting.Recommend_Boost;  // 1 to 3; anything else: none
    ModelBooster* slot = number >= 1 && number <= 3 ? boosters[static_cast<size_t>(number) - 1].Get() : nullptr;
    StopTweens(*recommendBubble);
    if (!slot || !slot->IsUnlocked() || slot->IsChosen()) return void(recommendBubble->scale = {0, 0});
    recommendBubble->position.x = slot->node().position.x;
    Animate(*recommendBubble).ScaleTo(1).Over(0.5f).RealTime();
    Animate(*recommendBubble)
        .ScaleTo({1, 1.05f})
        .Over(0.4f)
        .Delay(0.5f)
        .Next()
        .ScaleTo({1.05f, 1})
        .Over(0.4f)
        .Loop(Forever, LoopKind::BackAndForth)
        .RealTime();
}

void LevelScreen::ClickButton() {
    if (ProcessLoading::IsLoading() || IsClosing()) return;
    AudioManage::PlayButtonClick();
    const Restaurant& restaurant = *FindRestaurant(GameSetting.IDRestaurant);
    if (Packs::IsReady(restaurant.pack)) return Play(*btnPlay);
    // This screen closes for the download, so Play shows any tooltip at the level's button on the map.
    Download(restaurant,
             [level = GameSetting.Num_Levels] { Play(ManageLevel::Instance()->LevelButton(level)->node()); });
}

// Closes this screen, shows the restaurant on the map and offers to download its content. Once that is installed,
// `onReady` continues with what the player wanted to do.
void LevelScreen::Download(const Restaurant& restaurant, std::function<void()> onReady) {
    onClosed = [&restaurant, onReady = std::move(onReady)] {
        if (auto map = ManageLevel::Instance()) map->ScrollToRestaurant(restaurant.id);
        UIDownload::OpenForRestaurant(restaurant, [onReady](bool isInstalled) {
            if (isInstalled && ManageLevel::Instance()) onReady();
        });
    };
    HidePopup();
}

int LevelScreen::LevelWithMoreToWin() {
    return WorldProgress::Of(GameSetting.IDWorldMap).LevelWithMoreToWin(GameSetting.Num_Levels);
}

void LevelScreen::ClickFindKey() { ManageLevel::CloseAndOpenLevel(LevelWithMoreToWin(), *this); }

void LevelScreen::ClickUpgrade() {
    if (IsClosing()) return;
    AudioManage::PlayButtonClick();
    const Restaurant& restaurant = *FindRestaurant(GameSetting.IDRestaurant);
    if (!Packs::IsReady(restaurant.pack))
        return Download(restaurant,
                        [level = GameSetting.Num_Levels] { ManageLevel::Instance()->OpenLevelScreen(level); });
    UIPopup* upgrades = OpenPopup("upgrade");
    if (!TutorialHC::Instance()) return;  // else the tutorial continues on the upgrade screen
    upgrades->onOpened = [] {  // content/tutorials/map.json lists the step that follows the event "upgrades"
        if (auto tutorial = TutorialHC::Instance())
            tutorial->ContinueWith(TutorialScript::Current().NextStepAfter("upgrades", /*guest=*/0));
    };
}

void LevelScreen::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f("Level", Level);
    f("txtTarget", txtTarget);
    f("txtGoalBubble1", txtGoalBubble1);
    f("txtGoalBubble2", txtGoalBubble2);
    f("txtGoalBubble3", txtGoalBubble3);
    f("imgTarget", imgTarget);
    f("imgGoal1", imgGoal1);
    f("imgGoal2", imgGoal2);
    f("objKey", objKey);
    f("objCard", objCard);
    f("rankNext", rankNext);
    f("recommendBubble", recommendBubble);
    f("btnUpgrade", btnUpgrade);
    f("btnPlay", btnPlay);
    f("ProcessRank", ProcessRank);
    f("LstImgrank", LstImgrank);
    f("boosters", boosters);
    f("objInfo", objInfo);
    f("objNojob", objNojob);
    f.Action("ClickButton", &LevelScreen::ClickButton);
    f.Action("ClickFindKey", &LevelScreen::ClickFindKey);
    f.Action("ClickUpgrade", &LevelScreen::ClickUpgrade);
}
