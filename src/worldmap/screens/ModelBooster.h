// One of the three helpers that can be taken along into a level: locked, ready, chosen, or used up. Choosing only marks it;
// the level takes it when it begins.
#pragma once
#include "platform/scene/Component.h"
#include "state/Kinds.h"

class Image;
class Text;

class ModelBooster : public Component {
  public:
    BOOST_TYPE type = BOOST_TYPE::NOFIRE;

    void Show();     // nothing chosen
    void Refresh();  // as many as the player has
    void Tap();
    bool IsChosen() const;
    bool IsOpen() const;
    bool IsNew() const;        // open for the first time, until its lesson is learnt
    const char* Mark() const;  // stored then

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    void Unlock();

    Ref<Node> imgIcon;
    Ref<Image> badge;  // a tick, a plus, or how many there are
    Ref<Text> txtQuantity;
};
