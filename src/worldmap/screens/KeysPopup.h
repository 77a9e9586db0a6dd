// The base of the popups about gates and locked restaurants on the map. Shows how many keys the player has and how
// many are needed.
#pragma once
#include "popups/UIPopup.h"

class ProgressBar;
class Text;

class KeysPopup : public UIPopup {
  public:
    void Fields(FieldList& f) override;

  protected:
    void ShowKeys(int held, int needed);

  private:
    Ref<ProgressBar> keyBar;
    Ref<Text> txtKey;
};
