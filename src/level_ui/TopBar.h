// The bar above a running level: the time or guests left, the goal and the combo clock. It reads all of them
// from the level; nobody has to report changes.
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

    void showTimeCusLevel();                       // the level starts, or continues with extra time
    Node* iconCoins() const;                       // where coins, dishes and likes fly to
    void CountWhenLanded(Node& piece, int worth);  // the counter rises by `worth` only when `piece` has landed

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
    void updateProgress();  // the goal's counter
    void ShowReached(bool reached);
    void ShowLeft(int left);                             // seconds or guests
    void UpdateClockCombo(const CustomerObject& guest);  // this guest was served a dish
    void DrainCombo();
    void PayCombo(int count);
    void ShowCombo();
    void ShowSign(const char* textKey, bool shown);  // says that the kitchen closes or the time is up
    void TakeSignDown();

    Ref<Text> txtCUS_NUM, txtCoins, txtNumCombo, Close_txt;
    Ref<Node> timePicture, guestsPicture;
    Ref<ProgressBar> timeProgress, progressBar, ClockCombo;
    Ref<Image> goalPicture;
    Ref<Node> ObjClose, goalTick;

    Combo combo;
    bool cheeredFive = false;  // the cheer for five dishes was shown since the combo last stood at three
    int shownCount = 0, shownLeft = 0;
    struct Flying {
        Ref<Node> piece;  // null once it has landed
        int worth;
    };
    std::vector<Flying> flying;
    int totalTime = 0;  // seconds of the full time bar
    bool signShown = false;
    bool reachedShown = false;
};
