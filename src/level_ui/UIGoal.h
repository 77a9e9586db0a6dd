// The introduction of every level: a panel with the goal and the rule slides in and out again, then the
// kitchen opens. Until then, no guest comes and no clock runs.
#pragma once
#include "platform/scene/Component.h"

class Image;
class Text;

class UIGoal : public Component {
  public:
    void Fields(FieldList& f) override;
    void OnEnable() override;

  private:
    void Fill();
    Task Show();
    void OpenKitchen();

    bool wasTapped = false;  // so the panel leaves early
    Ref<Node> imgBG, SpineMC, veil, note;
    Ref<Text> title, txtCusNum, target, txtIsFinish, txtCondition;
    Ref<Image> iconType, imgType, imgCondition;
};
