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
    void FillPanel();
    Task PlayIntroduction();
    void OpenKitchen();

    bool wasTapped = false;   // a tap makes the panel leave earlier
    Ref<Node> imgBG;          // the panel
    Ref<Node> SpineMC;        // the chef beside it
    Ref<Node> veil;           // darkens the kitchen
    Ref<Node> burntFoodNote;  // if the bin is forbidden: warns that burnt food can't be thrown away either
    Ref<Text> title;          // of the panel: the name of the level
    // Tiles on the panel show the level's length, its goal and its rule, if it has one.
    Ref<Text> txtCusNum, target;          // the length in guests or minutes, and the title of this tile
    Ref<Text> txtIsFinish, txtCondition;  // the goal and the rule
    Ref<Image> iconType, imgType, imgCondition;  // the pictures for length, goal and rule
};
