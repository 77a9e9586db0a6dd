// What a level asks for, which star it is played for, and the helpers to take along. Play is the only way on; a level whose
// stars are all won has none and leads to the next one that still gives something.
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
    static void Open(bool hasJob);  // of the level in GameSetting

    void ClickButton();  // Play
    void ClickFindKey();
    void ClickUpgrade();
    void ShowRecommendation();
    void OnUncovered() override;

    void Fields(FieldList& f) override;

  protected:
    void OnClose() override;

  private:
    void ShowInfo(bool hasJob);
    static int LevelToImprove();  // 0: none is left in this world
    void ShowStars();
    void ShowHelpers();
    void Fetch(const Restaurant& kitchen, std::function<void()> goOn);
    void Teach();
    void TeachHelper();

    Ref<Text> Level, txtTarget, txtGoalBubble1, txtGoalBubble2, txtGoalBubble3;
    Ref<Image> imgTarget, imgGoal1, imgGoal2;
    Ref<Node> objKey, objCard, rankNext, recommendBubble, btnUpgrade, btnPlay;
    Ref<ProgressBar> ProcessRank;
    std::array<Ref<Image>, 3> LstImgrank;
    std::array<Ref<ModelBooster>, 3> boosters;
    std::vector<Ref<Node>> objInfo, objNojob;  // shown with and without stars to win
};
