/*
 * Shows one restaurant on the map and decides where taps on it lead. SetRestaurant must come
 * first, because the other methods look the restaurant up by its number and use the result
 * unchecked. Show then derives the building, guests and plate from the player's progress.
 * AnimateOpening switches the building and guests to the open state, but leaves the plate as it is
 * until the next Show.
 */
#include "worldmap/RestaurantPlace.h"

#include <algorithm>
#include <string>

#include "app/Packs.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "popups/UIDownload.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "upgrades/ItemUpgrade.h"
#include "worldmap/UIMapHandle.h"
#include "worldmap/WorldProgress.h"

REGISTER_COMPONENT(RestaurantPlace);

void RestaurantPlace::SetRestaurant(const Restaurant& info, float scale) {
    restaurant = info.id;
    // Scales only the building, so the plate and its text keep their size.
    building->node().scale = {scale, scale};
}

bool RestaurantPlace::NeedsDownload() const { return !Packs::IsReady(FindRestaurant(restaurant)->pack); }

void RestaurantPlace::Show(const WorldProgress& progress) {
    const Restaurant& info = *FindRestaurant(restaurant);
    bool isOpen = progress.openRestaurants.contains(restaurant);
    building->SetPicture(LandmarkPicture(info, isOpen));
    guests->SetActive(isOpen);
    const bool needsDownload = NeedsDownload();
    plate->SetPicture(needsDownload ? "map1/parts/download-plate" : "map1/parts/upgrade-plate");
    // A missing download shows the plate even on a locked restaurant. Without one, the restaurant
    // must be open and its upgrades unlocked.
    plate->node().SetActive(needsDownload || (isOpen && AreUpgradesUnlocked(restaurant, progress.currentLevel)));
    txtProgress->node().SetActive(!needsDownload);  // the download plate shows a parcel there
    // "12/40": the restaurant's last level is 40, and keys from later levels don't count.
    txtProgress->SetText(std::to_string(std::min(progress.keyCount, info.lastLevel)) + "/" +
                         std::to_string(info.lastLevel));
}

void RestaurantPlace::AnimateOpening() {
    Node& buildingNode = building->node();
    // Read before the animation starts, so that the building settles at the scale from the map
    // file.
    Vec2 scale = buildingNode.scale;
    building->SetPicture(LandmarkPicture(*FindRestaurant(restaurant)));
    guests->SetActive(true);
    Burst("confetti", node(), node().CanvasPosition() + Vec2{0, 120});
    Animate(buildingNode).ScaleTo(scale * 1.08f).Over(0.2f).Next().ScaleTo(scale).Over(0.3f).Ease(Ease::OutBack);
}

void RestaurantPlace::TapBuilding() {
    // The picture tells whether the map shows the restaurant as open. The stored progress may have changed since.
    if (building->picture.Name() == LandmarkPicture(*FindRestaurant(restaurant))) TapPlate();
    else if (auto mapUI = UIMapHandle::Instance())
        mapUI->OnClickUpgrade(restaurant);  // shows what is needed to open it
}

void RestaurantPlace::TapPlate() {
    auto mapUI = UIMapHandle::Instance();
    if (!mapUI) return;
    if (NeedsDownload())
        UIDownload::OpenForRestaurant(*FindRestaurant(restaurant), [place = Ref(this)](bool /*isInstalled*/) {
            // The map may be gone when the download window reports back, hence the check. Progress
            // is read anew, as it may have changed meanwhile, and the plate is refreshed whether
            // or not the installation succeeded.
            if (place) place->Show(WorldProgress::Of(GameSetting.IDWorldMap));
        });
    else if (plate->node().IsSelfActive()) mapUI->OnClickUpgrade(restaurant);
}

void RestaurantPlace::Fields(FieldList& f) {
    f("guests", guests);
    f("building", building);
    f("plate", plate);
    f("txtProgress", txtProgress);
    f.Action("TapBuilding", &RestaurantPlace::TapBuilding);
    f.Action("TapPlate", &RestaurantPlace::TapPlate);
}
