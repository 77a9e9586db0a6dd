// Opens every level: drops in, tells what is asked for, leaves, and then the kitchen opens. Nobody comes and no clock runs
// before that.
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

    bool wasTapped = false;  // he has read it
    Ref<Node> imgBG, SpineMC, veil, note;
    Ref<Text> title, txtCusNum, target, txtIsFinish, txtCondition;
    Ref<Image> iconType, imgType, imgCondition;
};
