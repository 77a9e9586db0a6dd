// One of the three slots on the level screen for boosters that can be taken into a level. The booster is locked,
// ready or chosen, or the player has none left. A chosen booster is spent when the level begins.
#pragma once
#include "platform/scene/Component.h"
#include "state/SharedTypes.h"

class Image;
class Text;

class ModelBooster : public Component {
  public:
    BOOST_TYPE type = BOOST_TYPE::NOFIRE;

    void Reset();    // call this when the screen opens; clears the choice
    void Refresh();  // keeps the choice and updates the count
    void Tap();      // chooses the booster or undoes the choice; opens the shop if the player has none
    bool IsChosen() const;
    bool IsUnlocked() const;
    bool IsNew() const;               // unlocked, but its tutorial isn't finished yet
    const char* TutorialKey() const;  // stored when the tutorial is finished

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    void AnimateUnlocking();

    Ref<Node> imgIcon;
    Ref<Image> badge;  // a tick if chosen, a plus if the player has none, else the background of `txtQuantity`
    Ref<Text> txtQuantity;
};
