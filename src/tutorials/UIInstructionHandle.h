// The recipe card at the edge of a kitchen, for players who have forgotten how a dish is made. They hold a finger
// on it, or tap for a short look. It shows the dish that the neediest guest is waiting for.
#pragma once
#include <string>
#include <vector>

#include "state/Singleton.h"

class UIInstructionHandle : public MonoSingleton<UIInstructionHandle> {
  public:
    void OnMoveOut();
    void OnMoveIn();
    void OnClickInstructionButton();  // slides out, and back in two seconds later
    void OnSetInstruction(int dish, const std::vector<std::string>& ingredients);

    void Fields(FieldList& f) override;
    void OnStart() override;

  private:
    void ShowRecipe();
    bool isLock = false;                     // the card is sliding out
    float startBarPosX = 0, endBarPosX = 0;  // x when tucked in and when out; a longer recipe slides further
    int shownDish = 0;
};
