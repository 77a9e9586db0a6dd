// A screen that gives coins or gems holds one and lets them burst from the button or picture that gave them into the counter.
// Only a picture: what is paid is paid by the screen.
#pragma once
#include "platform/scene/Component.h"

class EffectFlyCoinGem : public Component {
  public:
    // Which: a place in listItemPrefab. Tells the seconds until the last one lands; 0 if an end of the way is missing.
    float PlayEffect2(int which, const Ref<Node>& start, const Ref<Node>& end);
    void EffectDelay(float seconds, int which, Ref<Node> start, Ref<Node> end);

    void Fields(FieldList& f) override;

  private:
    std::vector<std::string> listItemPrefab{"screens/parts/coin", "screens/parts/gem"};
    int Num = 8;
    float _scale = 0.8f;
};
