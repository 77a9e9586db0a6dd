// The screen that opens every level: it drops in, shows the goal and the rule, and leaves again; then the
// kitchen opens. Until then no guest comes and no clock runs.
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

    bool wasTapped = false;  // the player has read it
    Ref<Node> imgBG, SpineMC, veil, note;
    Ref<Text> title, txtCusNum, target, txtIsFinish, txtCondition;
    Ref<Image> iconType, imgType, imgCondition;
};
