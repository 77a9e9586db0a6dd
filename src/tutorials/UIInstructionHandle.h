// The recipe card at the edge of a kitchen: who has forgotten how a dish is made holds a finger on it, or taps for a short
// look. It tells the dish the neediest guest waits for.
#pragma once
#include <string>
#include <vector>

#include "state/Singleton.h"

class UIInstructionHandle : public MonoSingleton<UIInstructionHandle> {
  public:
    void OnMoveOut();
    void OnMoveIn();
    void OnClickInstructionButton();  // out, and back two seconds later
    void OnSetInstruction(int dish, const std::vector<std::string>& ingredients);

    void Fields(FieldList& f) override;
    void OnStart() override;

  private:
    void ShowRecipe();
    bool isLock = false;                     // a slide is under way
    float startBarPosX = 0, endBarPosX = 0;  // tucked in and out: as far as the recipe is long
    int shown = 0;                           // the dish
};
