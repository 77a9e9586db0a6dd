// A restaurant on the map: grey while it is locked, in colour afterwards. While it is locked, a tap shows what is
// needed to open it. Once its upgrades are unlocked, a tap leads to them, and a plate in front of the restaurant
// shows the player's keys: "12/40" means 12 keys in this world, which has 40 keys up to the restaurant's last level.
// If the content of an open restaurant is missing on this device or outdated, a tap offers to download it.
#pragma once
#include "platform/scene/Component.h"

class Image;
class Text;
struct Restaurant;
struct WorldProgress;

class RestaurantPlace : public Component {
  public:
    int restaurant = 0;
    Ref<Node> guests;  // visible while the restaurant is open

    void SetRestaurant(const Restaurant& info, float scale);
    void Show(const WorldProgress& progress);
    void AnimateOpening();
    void Tap();

    void Fields(FieldList& f) override;

  private:
    bool NeedsDownload() const;

    Ref<Image> building, plate;
    Ref<Text> txtProgress;
};
