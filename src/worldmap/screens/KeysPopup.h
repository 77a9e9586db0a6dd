// What the popups about locks share: how many keys there are and how many it takes.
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
    Ref<ProgressBar> keys;
    Ref<Text> txtKey;
};
