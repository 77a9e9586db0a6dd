// The bar over a running level: time or guests left, the goal, the combo clock.
#pragma once
#include "platform/scene/Component.h"
#include "state/Kinds.h"

class CustomerObject;

class TopBar : public Component {
  public:
    static Ref<TopBar> instance();  // none outside a level

    void updateProgress();  // shows the goal's counter
    void ConvertIntToTime(int seconds);
    void TimeProgress();      // the time bar moves on by a second
    void showTimeCusLevel();  // the level begins
    void ShowGuestsLeft(int guests);
    void ShowCloseCus(bool closing);
    void RotateIfinish(int state);  // a condition broke: 1, 2 thrown away, 3, 4 burnt
    void RotateIfinishNomal();
    void ShowBrokenRule(LEVEL_TYPE rule);          // the note under that mark
    void FinishBrokenRule();                       // ends its flight at once
    void UpdateClockCombo(CustomerObject& guest);  // a dish was served to him
    Node* iconCoins() const;                       // where coins, dishes and likes fly to
};
