#include "worldmap/RestaurantPlace.h"

#include "app/Packs.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "popups/UIDownload.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "upgrades/Offers.h"
#include "worldmap/UIMapHandle.h"
#include "worldmap/WorldProgress.h"

REGISTER_COMPONENT(RestaurantPlace);

void RestaurantPlace::Become(const Restaurant& its, float size) {
    restaurant = its.id;
    building->node().scale = {size, size};
}

bool RestaurantPlace::IsMissing() const { return !Packs::IsReady(FindRestaurant(restaurant)->pack); }

void RestaurantPlace::Show(const WorldProgress& now) {
    const Restaurant& its = *FindRestaurant(restaurant);
    bool open = now.openRestaurants.contains(restaurant);
    building->Show(Landmark(its, open));
    guests->SetActive(open);
    bool missing = open && IsMissing();
    plate->Show(missing ? "map1/parts/download-plate" : "map1/parts/upgrade-plate");
    plate->node().SetActive(missing || (open && HasUpgrades(restaurant, now.newest)));
    txtProgress->node().SetActive(!missing);  // the download plate shows a parcel there
    txtProgress->Say(std::to_string(std::min(now.keys, its.lastLevel)) + "/" + std::to_string(its.lastLevel));
}

void RestaurantPlace::Open() {
    Node& house = building->node();
    Vec2 rest = house.scale;
    building->Show(Landmark(*FindRestaurant(restaurant)));
    guests->SetActive(true);
    Burst("confetti", node(), node().PlaceOnCanvas() + Vec2{0, 120});
    Animate(house).ScaleTo(rest * 1.08f).Over(0.2f).Next().ScaleTo(rest).Over(0.3f).Ease(Ease::OutBack);
}

void RestaurantPlace::Tap() {
    auto hub = UIMapHandle::Instance();
    if (!hub) return;
    const Restaurant& its = *FindRestaurant(restaurant);
    const bool open = building->picture.Name() == Landmark(its);
    if (open && IsMissing())
        UIDownload::OfRestaurant(its, [place = Ref(this)](bool) {
            if (place) place->Show(WorldProgress::Of(GameSetting.IDWorldMap));
        });
    else if (!open || plate->node().IsSwitchedOn()) hub->OnClickUpgrade(restaurant);
}

void RestaurantPlace::Fields(FieldList& f) {
    f("guests", guests);
    f("building", building);
    f("plate", plate);
    f("txtProgress", txtProgress);
    f.Action("Tap", &RestaurantPlace::Tap);
}
