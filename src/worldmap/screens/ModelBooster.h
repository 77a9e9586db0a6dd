// One of the three boosters that can be taken into a level: locked, ready, chosen or used up. Choosing only
// marks it; it is spent when the level begins.
#pragma once
#include "platform/scene/Component.h"
#include "state/Kinds.h"

class Image;
class Text;

class ModelBooster : public Component {
  public:
    BOOST_TYPE type = BOOST_TYPE::NOFIRE;

    void Show();     // clears the choice
    void Refresh();  // keeps the choice and updates the count
    void Tap();
    bool IsChosen() const;
    bool IsOpen() const;
    bool IsNew() const;        // just unlocked; until its tutorial is learnt
    const char* Mark() const;  // the key that is stored when the tutorial is learnt

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    void Unlock();

    Ref<Node> imgIcon;
    Ref<Image> badge;  // a tick, a plus, or how many there are
    Ref<Text> txtQuantity;
};
