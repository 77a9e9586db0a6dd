// The bar over a running level: time or guests left, the goal, the rule and the combo clock. It keeps no clock of its own:
// the level tells it what time it is.
#pragma once
#include "level_ui/Combo.h"
#include "state/Kinds.h"
#include "state/Singleton.h"

class CustomerObject;
class Image;
class ProgressBar;
class RuleMark;
class Text;

class TopBar : public MonoSingleton<TopBar> {
  public:
    static Ref<TopBar> instance() { return Instance(); }  // none outside a level

    void updateProgress();  // shows the goal's counter
    void ConvertIntToTime(int seconds);
    void TimeProgress();      // the time bar moves on by a second
    void showTimeCusLevel();  // the level begins, or goes on with new time
    void ShowGuestsLeft(int guests);
    void ShowTimeUp(bool up);
    void ShowCloseCus(bool closing);
    Node* iconCoins() const;  // where coins, dishes and likes fly to

    // The rule of the level broke. States: 1 and 2 thrown away, 3 and 4 burnt, the second time after a second chance.
    void RotateIfinish(int state);
    void RotateIfinishNomal();
    void ShowBrokenRule(LEVEL_TYPE rule);  // the note under its mark
    void FinishBrokenRule();               // ends the show at once

    void UpdateClockCombo(CustomerObject& guest);  // a dish was served to him

    void PauseGame();

    void Fields(FieldList& f) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnStart() override;
    void OnUpdate() override;

  private:
    void GoBack();
    void ShowCombo();
    void ShowBanner(const char* term, bool shown);

    Ref<Text> txtCUS_NUM, txtCoins, txtNumCombo, Close_txt;
    Ref<Node> timePicture, guestsPicture;
    Ref<ProgressBar> timeProgress, progressBar, ClockCombo;
    Ref<Image> goalPicture;
    Ref<RuleMark> iconFinish;
    Ref<Node> ObjClose;

    Combo combo;
    bool cheeredFive = false;  // "+5" was shown since the combo last stood at three
    int totalTime = 0;         // seconds of the full time bar
    bool begun = false;
    bool ticked = false;  // the last seconds were announced
    bool bannerShown = false;
    Vec2 bannerRest;
};
