// The bar above a running level: the time or guests left, the goal and the combo clock. It reads the time,
// guests and goal from the level in every step, so nobody has to report changes.
#pragma once
#include "level_ui/Combo.h"
#include "state/Singleton.h"

class CustomerObject;
class Image;
class ProgressBar;
class Text;

class TopBar : public MonoSingleton<TopBar> {
  public:
    static Ref<TopBar> instance() { return Instance(); }  // null outside a level

    void showTimeCusLevel();  // call this when the level starts or continues with extra time
    Node* iconCoins() const;  // the goal's picture, where coins, dishes and likes land
    void CountWhenLanded(Node& piece, int worth);  // delays `worth` of the goal's count until `piece` lands

    void PauseGame();

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnStart() override;
    void OnUpdate() override;

  private:
    void GoBack();
    int LandedCount() const;
    void updateProgress();  // of the goal
    void ShowGoalReached(bool isReached);
    void ShowRemaining(int remaining);                   // seconds or guests
    void UpdateClockCombo(const CustomerObject& guest);  // after this guest was served a dish
    void DrainCombo();
    void PayCombo(int count);
    void ShowCombo();
    void ShowSign(const char* textKey, bool isShown);  // says that the kitchen closes or the time is up
    void HideSign();

    Ref<Text> txtCUS_NUM, txtCoins, txtNumCombo, Close_txt;
    Ref<Node> timePicture, guestsPicture;
    Ref<ProgressBar> timeProgress, progressBar, ClockCombo;
    Ref<Image> goalPicture;
    Ref<Node> ObjClose, goalTick;

    Combo combo;
    bool hasCheeredMax = false;  // at the maximum, only the first dish gets a cheer
    int shownCount = 0, shownRemaining = 0;
    struct FlyingPiece {
        Ref<Node> piece;  // null once it has landed
        int worth;
    };
    std::vector<FlyingPiece> flyingPieces;
    int totalTime = 0;  // seconds that fill the time bar
    bool isSignShown = false;
    bool isReachedShown = false;
};
