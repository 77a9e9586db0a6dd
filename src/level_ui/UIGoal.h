// The introduction of every level: a panel with the goal and the rule slides in and out again, then the kitchen
// opens. Until then, no guests come and the level's time doesn't run.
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

    bool wasTapped = false;  // a tap makes the panel leave earlier
    Ref<Node> imgBG;         // the panel
    Ref<Node> SpineMC;       // the chef beside it
    Ref<Node> veil;          // darkens the kitchen
    Ref<Node> note;          // if the bin is forbidden: warns that this includes burnt food
    // The title of the panel, then the texts on its tiles: the level's length and the title of that tile, the goal,
    // the rule.
    Ref<Text> title, txtCusNum, target, txtIsFinish, txtCondition;
    Ref<Image> iconType, imgType, imgCondition;  // the pictures for length, goal and rule
};
