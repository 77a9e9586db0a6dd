// The popup with the list of achievements. Those with gems to collect come first, then those in progress, those not
// begun and the complete ones.
#pragma once
#include "popups/UIPopup.h"

class AchievementControl : public UIPopup {
  public:
    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    Ref<Node> content;  // the parent of the rows
};
