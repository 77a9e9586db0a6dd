// Advertises other games by the same developers, as listed in the balance tables.
#pragma once
#include "popups/UIPopup.h"

class MorgameManage : public UIPopup {
  public:
    static bool HasGames();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    Ref<Node> cardList;  // holds a card for each game
};
