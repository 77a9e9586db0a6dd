// The note of the booster shop: hangs over the booster that was tapped and says what it does, or from which level on the
// player may have it. The shop shows and hides its node.
#pragma once
#include "platform/scene/Component.h"

class Text;

class UIPopupInfo : public Component {
  public:
    Ref<Text> txtContent;
    std::map<int, Ref<Node>> lstItem;  // the boosters of the shop, by their numbers from 0

    void ShowInforBoost(int typeBoost);

    void Fields(FieldList& f) override;
    void OnEnable() override;
};
