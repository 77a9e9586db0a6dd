// A restaurant on the map: grey while it is locked, in colour afterwards. While it is locked, a tap shows what is
// needed to open it. Once its upgrades are unlocked, a tap leads to them, and a plate in front of the restaurant
// shows the player's keys: "12/40" means 12 keys in this world, which has 40 keys up to the restaurant's last level.
// If the restaurant's content is missing on this device or outdated, the plate offers to download it, even while the
// restaurant is locked: the player may have no network when it opens.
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
    void TapBuilding();  // if the restaurant is open, the same as TapPlate()
    void TapPlate();

    void Fields(FieldList& f) override;

  private:
    bool NeedsDownload() const;

    Ref<Image> building, plate;
    Ref<Text> txtProgress;
};
