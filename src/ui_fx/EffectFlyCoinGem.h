// Flies pictures of coins or gems from one node to another: calls FlyRewards() with settings from a scene file. This
// is only an animation and grants nothing.
#pragma once
#include <string>
#include <vector>

#include "platform/scene/Component.h"

class EffectFlyCoinGem : public Component {
  public:
    // `picture` is an index into listItemPrefab: by default 0 for coins, 1 for gems. Returns the seconds until the
    // last picture lands, or 0 if start, end or picture is missing.
    float PlayEffect2(int picture, const Ref<Node>& start, const Ref<Node>& end);
    void EffectDelay(float seconds, int picture, Ref<Node> start, Ref<Node> end);  // PlayEffect2 after a delay

    void Fields(FieldList& f) override;

  private:
    std::vector<std::string> listItemPrefab{"screens/parts/coin", "screens/parts/gem"};  // picture names
    int Num = 8;  // how many pictures fly
    float _scale = 0.8f;
};
