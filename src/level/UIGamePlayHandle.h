// The hub of a level: knows every screen that can open over the kitchen and opens it by name. A screen that is not
// there opens nothing and says so, and whatever waited for it goes on.
#pragma once
#include "platform/scene/Component.h"

class UIGamePlayHandle : public Component {
  public:
    static Ref<UIGamePlayHandle> Instance();

    void ShowGamewin();
    void ShowGamelose();
    void ShowNeedTime();
    void ShowNeedCus();
    void ShowChance(int levelType);  // the rule that broke, a LEVEL_TYPE
    void CheckBackMap();
};
