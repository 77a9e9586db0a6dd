// A restaurant on the map: grey behind its lock, in colour once it is open. The plate in front counts the keys
// up to its last level. A tap leads to its upgrades, or to what it takes to open it; a restaurant that is not
// on this device is downloaded instead.
#pragma once
#include "platform/scene/Component.h"

class Image;
class Text;
struct Restaurant;
struct WorldProgress;

class RestaurantPlace : public Component {
  public:
    int restaurant = 0;
    Ref<Node> guests;  // visible while it is open

    void SetRestaurant(const Restaurant& info, float scale);
    void Show(const WorldProgress& progress);
    void Open();  // plays the opening animation
    void Tap();

    void Fields(FieldList& f) override;

  private:
    bool IsMissing() const;

    Ref<Image> building, plate;
    Ref<Text> txtProgress;
};
