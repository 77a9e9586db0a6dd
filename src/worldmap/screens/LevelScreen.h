// The screen before a level: its goal, the star it is played for and the boosters to take along. For a level
// with all three stars, it has no Play button and leads to another level where something is left to win.
#pragma once
#include <array>

#include "popups/UIPopup.h"

class Image;
class ModelBooster;
class ProgressBar;
class Text;
struct Restaurant;

class LevelScreen : public UIPopup {
  public:
    static void Open(bool hasStarsLeft);  // for the current level in GameSetting

    void ClickButton();  // Play
    void ClickFindKey();
    void ClickUpgrade();
    void ShowRecommendation();
    void OnUncovered() override;

    void Fields(FieldList& f) override;

  protected:
    void OnClose() override;

  private:
    void ShowInfo(bool hasStarsLeft);
    static int LevelToImprove();  // 0: none is left in this world
    void ShowStars();
    void ShowBoosters();
    void Download(const Restaurant& restaurant, std::function<void()> onReady);
    void BeginTutorial();
    void BeginBoosterTutorial();

    Ref<Text> Level, txtTarget, txtGoalBubble1, txtGoalBubble2, txtGoalBubble3;
    Ref<Image> imgTarget, imgGoal1, imgGoal2;
    Ref<Node> objKey, objCard, rankNext, recommendBubble, btnUpgrade, btnPlay;
    Ref<ProgressBar> ProcessRank;
    std::array<Ref<Image>, 3> LstImgrank;
    std::array<Ref<ModelBooster>, 3> boosters;
    std::vector<Ref<Node>> objInfo, objNojob;  // shown if stars are left to win, and if none are
};
