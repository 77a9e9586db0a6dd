// Lets coins or gems fly from the button or picture that gave them to the counter. This is only an animation: the screen that
// uses it pays them.
#pragma once
#include "platform/scene/Component.h"

class EffectFlyCoinGem : public Component {
  public:
    // `which` is an index into listItemPrefab. Returns the seconds until the last piece lands, or 0 if start or end is missing.
    float PlayEffect2(int which, const Ref<Node>& start, const Ref<Node>& end);
    void EffectDelay(float seconds, int which, Ref<Node> start, Ref<Node> end);

    void Fields(FieldList& f) override;

  private:
    std::vector<std::string> listItemPrefab{"screens/parts/coin", "screens/parts/gem"};
    int Num = 8;
    float _scale = 0.8f;
};
