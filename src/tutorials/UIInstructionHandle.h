// The recipe card at the edge of a kitchen, for players who have forgotten how a dish is made. It slides out while
// they hold a finger on it, or briefly after a tap. It shows a dish for the waiting guest with the least patience.
#pragma once
#include <string>
#include <vector>

#include "state/Singleton.h"

class UIInstructionHandle : public MonoSingleton<UIInstructionHandle> {
  public:
    void OnMoveOut();  // slides out of the edge of the screen, so that the card becomes visible
    void OnMoveIn();
    void OnClickInstructionButton();  // slides out for two seconds, or in if the card is out
    void OnSetInstruction(int dish, const std::vector<std::string>& ingredients);  // ingredients: names of pictures

    void Fields(FieldList& f) override;
    void OnStart() override;

  private:
    void ShowRecipe();       // looks up the ingredients of the ordered dish and calls OnSetInstruction
    bool isLock = false;     // the card is sliding out and ignores taps
    float startBarPosX = 0;  // x while only the edge of the card is visible
    float endBarPosX = 0;    // x of the card when it is out; a long recipe slides out further
    int shownDish = 0;
};
