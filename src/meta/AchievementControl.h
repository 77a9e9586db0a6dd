// The list of awards: first those with gems to collect, then what is begun.
#pragma once
#include "popups/UIPopup.h"

class AchievementControl : public UIPopup {
  public:
    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    Ref<Node> content;
};
