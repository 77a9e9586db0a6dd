// Flies coins or gems from a button or picture to their counter: FlyRewards() with settings from a scene file.
// This is only an animation: the screen that uses it grants the reward.
#pragma once
#include "platform/scene/Component.h"

class EffectFlyCoinGem : public Component {
  public:
    // `picture` is an index into listItemPrefab. Returns the seconds until the last picture lands, or 0 if start,
    // end or picture is missing.
    float PlayEffect2(int picture, const Ref<Node>& start, const Ref<Node>& end);
    void EffectDelay(float seconds, int picture, Ref<Node> start, Ref<Node> end);  // PlayEffect2 after a delay

    void Fields(FieldList& f) override;

  private:
    // Names of pictures, not of templates.
    std::vector<std::string> listItemPrefab{"screens/parts/coin", "screens/parts/gem"};
    int Num = 8;  // pictures that fly
    float _scale = 0.8f;
};
