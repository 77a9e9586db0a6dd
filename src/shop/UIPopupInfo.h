// The tooltip of the booster page: appears above the tapped booster and says what it does, or which level
// unlocks it. BuyBosster shows and hides its node.
#pragma once
#include <map>

#include "platform/scene/Component.h"

class Text;

class UIPopupInfo : public Component {
  public:
    Ref<Text> txtContent;
    std::map<int, Ref<Node>> lstItem;  // the cards of the boosters, by `typeBoost`

    void ShowInforBoost(int typeBoost);  // `typeBoost` is the booster's number in BoosterTable.h minus 1

    void Fields(FieldList& f) override;
    void OnEnable() override;
};
