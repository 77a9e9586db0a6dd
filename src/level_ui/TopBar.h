// The bar over a running level: time or guests left, the goal and the combo clock. Nobody tells it what they are: it reads
// them from the level.
#pragma once
#include "level_ui/Combo.h"
#include "state/Singleton.h"

class CustomerObject;
class Image;
class ProgressBar;
class Text;

class TopBar : public MonoSingleton<TopBar> {
  public:
    static Ref<TopBar> instance() { return Instance(); }  // none outside a level

    void showTimeCusLevel();             // the level begins, or goes on with new time
    Node* iconCoins() const;             // where coins, dishes and likes fly to
    void Await(Node& piece, int worth);  // one of them: the counter rises when it has landed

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
    void UpdateClockCombo(const CustomerObject& guest);  // a dish was served to him
    void DrainCombo();
    void PayCombo(int reached);
    void ShowCombo();
    void ShowSign(const char* term, bool shown);  // closing time, or the time is up
    void TakeSignDown();

    Ref<Text> txtCUS_NUM, txtCoins, txtNumCombo, Close_txt;
    Ref<Node> timePicture, guestsPicture;
    Ref<ProgressBar> timeProgress, progressBar, ClockCombo;
    Ref<Image> goalPicture;
    Ref<Node> ObjClose, goalTick;

    Combo combo;
    bool cheeredFive = false;  // "+5" was shown since the combo last stood at three
    int shownCount = 0, shownLeft = 0;
    struct Flying {
        Ref<Node> piece;  // gone when it has landed
        int worth;
    };
    std::vector<Flying> flying;
    int totalTime = 0;  // seconds of the full time bar
    bool signShown = false;
    bool reachedShown = false;
};
