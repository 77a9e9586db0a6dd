// The screen before a level: its goal, the star that the player can win next and the boosters to take along.
// For a level with all three stars, there is no Play button; instead, the screen leads to another level where
// something is left to win.
#pragma once
#include <array>
#include <functional>
#include <vector>

#include "popups/UIPopup.h"

class Image;
class ModelBooster;
class ProgressBar;
class Text;
struct Restaurant;

class LevelScreen : public UIPopup {
  public:
    static void Open(bool hasStarsLeft);  // for the level in GameSetting; false: it has all three stars

    void ClickButton();   // Play
    void ClickFindKey();  // leads to another level with something to win; closes the screen if there is none
    void ClickUpgrade();
    void ShowRecommendation();  // shows a bubble at the recommended booster, unless it is locked or chosen
    void OnUncovered() override;

    void Fields(FieldList& f) override;

  protected:
    void OnClose() override;

  private:
    void ShowInfo(bool hasStarsLeft);
    static int LevelWithMoreToWin();  // another level where something is left to win; 0: none in this world
    void ShowStars();
    void ShowBoosters();
    void Download(const Restaurant& restaurant, std::function<void()> onReady);
    void BeginTutorial();
    void BeginBoosterTutorial();  // only if one of the boosters on this screen is new

    // Level is the title. The other texts and the pictures belong to the tiles of GoalTiles.h.
    Ref<Text> Level, txtTarget, txtGoalBubble1, txtGoalBubble2, txtGoalBubble3;
    Ref<Image> imgTarget, imgGoal1, imgGoal2;
    Ref<Node> objKey, objCard;  // beside the star that brings the level's key or card
    Ref<Node> rankNext;         // marks the star that the player can win next
    Ref<Node> recommendBubble, btnUpgrade, btnPlay;
    Ref<ProgressBar> ProcessRank;          // behind the stars, up to the one to win next
    std::array<Ref<Image>, 3> LstImgrank;  // the stars
    std::array<Ref<ModelBooster>, 3> boosters;
    std::vector<Ref<Node>> objInfo;   // visible if stars are left to win
    std::vector<Ref<Node>> objNojob;  // visible if the level has all three stars
};
