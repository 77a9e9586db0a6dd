// A restaurant on the map: grey behind its lock, in colour once it is open. The plate in front of it tells the keys of its
// levels; a tap leads to its upgrades, or to what it takes to open it. One that is not on this device is fetched instead.
#pragma once
#include "platform/scene/Component.h"

class Image;
class Text;
struct Restaurant;
struct WorldProgress;

class RestaurantPlace : public Component {
  public:
    int restaurant = 0;
    Ref<Node> guests;  // there while it is open

    void Become(const Restaurant& its, float size);
    void Show(const WorldProgress& now);
    void Open();  // with a flash
    void Tap();

    void Fields(FieldList& f) override;

  private:
    bool IsMissing() const;

    Ref<Image> building, plate;
    Ref<Text> txtProgress;
};
