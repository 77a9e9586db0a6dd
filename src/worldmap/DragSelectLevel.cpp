/*
 * Turns the progress of a world into the look of one map button, and a tap on it into the right
 * screen. Show stores the look that LookOf chooses, and IsOpen reads it later, so Show must run
 * before a tap can open a level. ClickButton reads the progress afresh and handles gates first,
 * then missing hearts, then the level itself. Reveal only animates the button towards mapPosition,
 * which must be set by then.
 */
#include "worldmap/DragSelectLevel.h"

#include <string>

#include "app/AudioManage.h"
#include "app/LevelSetup.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "popups/Tooltip.h"
#include "state/GameSetting.h"
#include "state/Hearts.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "worldmap/ManageLevel.h"
#include "worldmap/TopBarMap.h"
#include "worldmap/UIMapHandle.h"
#include "worldmap/screens/LevelScreen.h"

REGISTER_COMPONENT(DragSelectLevel);

namespace {
// Show negates distanceBelow to get the y position, so a larger value puts the stars lower.
struct StarPicture {
    const char* picture;
    float scale, distanceBelow;
};
// Indexed by the number of stars minus 1, so there must be one entry for each count from 1 to 3.
constexpr StarPicture StarPictures[] = {
    {"map1/parts/stars-1", 0.55f, 26}, {"map1/parts/stars-2", 0.5f, 25}, {"map1/parts/stars-3", 0.45f, 15}};

// The gate at the end of a world, closed and open.
constexpr const char* EndPictures[] = {"map1/parts/node-end", "map1/parts/node-end-open"};
}  // namespace

// The order of the checks matters. With 40 levels, button 41 is the End even when it is also the
// next gate, and it shows however far away it is. With the next gate at 11, button 11 is a Gate
// even if 11 is the current level, and 12 is Hidden.
LevelLook LookOf(const WorldProgress& progress, int level) {
    if (level > progress.levelCount) return LevelLook::End;
    if (level == progress.nextGate) return LevelLook::Gate;
    if (level > progress.nextGate) return LevelLook::Hidden;
    if (progress.MustOpenFirstRestaurant() && level > 1) return LevelLook::Hidden;
    if (level == progress.currentLevel)
        // The last level of a world stays the current one after it is won.
        return progress.Stars(level) > 0 ? LevelLook::Won : LevelLook::Current;
    return level < progress.currentLevel ? LevelLook::Won : LevelLook::Locked;
}

void DragSelectLevel::Fields(FieldList& f) {
    f("idLevel", idLevel);
    f("halo", halo);
    f("imageButton", imageButton);
    f("star", star);
    f("markKey", markKey);
    f("markCard", markCard);
    f("txtLevel", txtLevel);
    f.Action("ClickButton", &DragSelectLevel::ClickButton);
}

void DragSelectLevel::Show(const WorldProgress& progress, LevelLook lookIfHidden) {
    // This must be set before the marks at the end of this method, because IsOpen depends on it.
    look = LookOf(progress, idLevel);
    if (look == LevelLook::Hidden) look = lookIfHidden;
    // The gate at the end of the world comes through here too, with a number one past the last
    // level, so the lookup has to find a restaurant for that number as well.
    const Restaurant& restaurant = *RestaurantOfLevel(progress.world, idLevel);
    bool isLevel = look == LevelLook::Won || look == LevelLook::Current || look == LevelLook::Locked;
    std::string wonPicture =
        "map" + std::to_string(progress.world) + "/parts/node-done-" + std::string(restaurant.theme);
    node().SetActive(look != LevelLook::Hidden);
    // HasAllKeys serves as the index: false picks the closed gate, true the open one. A Hidden
    // button falls through to the won picture, which doesn't matter because its node is inactive.
    imageButton->Get<Image>()->SetPicture(look == LevelLook::Gate      ? "map1/parts/node-lock"
                                          : look == LevelLook::End     ? EndPictures[progress.HasAllKeys()]
                                          : look == LevelLook::Current ? "map1/parts/node-current"
                                          : look == LevelLook::Locked  ? "map1/parts/node-closed"
                                                                       : wonPicture);
    // This compares numbers, not looks, so the halo also marks a gate that stands in place of the
    // current level, and the last level after it is won.
    halo->SetActive(idLevel == progress.currentLevel);
    // The button component is optional. The end gate reacts only once it is the next gate; an
    // ordinary gate always does.
    if (auto* button = Get<Button>())
        button->interactable =
            look != LevelLook::Locked && (look != LevelLook::End || idLevel == progress.nextGate);

    // Gates count as having no stars, which also keeps them away from the picture table below.
    int stars = isLevel ? progress.Stars(idLevel) : 0;
    star->SetActive(stars > 0);
    if (stars > 0) {
        const StarPicture& starPicture = StarPictures[stars - 1];
        star->Get<Image>()->SetPicture(starPicture.picture);
        star->scale = {starPicture.scale, starPicture.scale};
        star->position = {0, -starPicture.distanceBelow};
    }
    txtLevel->node().SetActive(isLevel);
    txtLevel->node().position.y = stars > 0 ? 2 : -1;
    txtLevel->outline = Color::FromHex(look == LevelLook::Current  ? "#2f6d10"
                                       : look == LevelLook::Locked ? "#84739c"
                                                                   : restaurant.outlineColour);
    txtLevel->SetText(std::to_string(idLevel));
    // The marks show what the player can still win here.
    markKey->SetActive(IsOpen() && !LevelProgress::HasLevelKey(progress.world, idLevel));
    markCard->SetActive(IsOpen() && !LevelProgress::HasLevelCard(progress.world, idLevel));
}

// After the delay, the button grows to half size in 0.2 seconds, flies for 0.5 and grows to full
// size in 0.2, so a delay of 0.3 ends at 1.2 seconds. Tweens that are still running are stopped
// first, or they would compete for the same position and scale.
Tween DragSelectLevel::Reveal(Vec2 from, float delay) {
    StopTweens(node());
    node().position = from;
    node().scale = {0, 0};
    node().SetSiblingIndex(0);  // It flies out from behind the level that the player wants to tap next.
    return Animate(node())
        .ScaleTo(0.5f)
        .Over(0.2f)
        .Delay(delay)
        .Then(&AudioManage::PlayButtonNormalClick)
        .Next()
        .MoveTo(mapPosition)
        .Over(0.5f)
        .Next()
        .ScaleTo(1)
        .Over(0.2f)
        .Ease(Ease::OutBack)
        .RealTime();
}

void DragSelectLevel::ClickButton() {
    AudioManage::PlayLvBtnClick();
    auto progress = WorldProgress::Of(GameSetting.IDWorldMap);
    auto mapUI = UIMapHandle::Instance();
    // The map screen is checked first, so ManageLevel is asked only while there is one.
    if (!mapUI || ManageLevel::Instance()->PostponeLevel()) return;
    // This must come before the IsOpen check, which is false for both gate looks and would drop
    // the tap. Inside, having all keys is tested first, so that the end gate leads to another
    // world instead of the popup for an ordinary gate.
    if (idLevel == progress.nextGate) {  // this button shows a gate
        // If the player has all keys of the world, this is the gate at its end.
        if (progress.HasAllKeys() && !LevelProgress::HasEnteredWorld(progress.world + 1))
            mapUI->OnShowUnlockWorld();
        else if (progress.HasAllKeys()) mapUI->OnShowPopupWorldMap();
        else if (progress.HasKeysForGate()) mapUI->OnShowPopupUnlock();
        else mapUI->OnShowFindKey();
        return;
    }
    // Code that calls this method directly bypasses the button's interactable flag, so locked
    // levels are turned away here too.
    if (!IsOpen()) return;
    const Restaurant* restaurant = RestaurantOfLevel(progress.world, idLevel);
    // Three stars are the most a level has. With fewer, the player tries for the next one: after 2
    // stars, LoadLevel is asked for 3.
    const bool hasStarsLeft = progress.Stars(idLevel) < 3;
    if (hasStarsLeft && !CanPlay()) {  // offers a heart; if the player gets one, the level screen opens
        if (auto bar = TopBarMap::Instance()) bar->BuyHeart();
        // BuyHeart has to run first, so that its offer can be the top popup here.
        if (UIPopup* offer = TopPopup())
            offer->onClosed = [self = Ref(this)] {
                // The button may be gone by the time the offer closes. Without the CanPlay check,
                // declining the offer would only bring it up again.
                if (self && CanPlay()) self->ClickButton();
            };
        return;
    }
    if (!hasStarsLeft) {  // the level can't be played any more, but its screen can lead to another one
        GameSetting.IDRestaurant = restaurant->id;
        GameSetting.Num_Levels = idLevel;
        GameSetting.RankLevel = 3;  // the last star, which is already won
    } else if (!LoadLevel(restaurant->id, idLevel, progress.Stars(idLevel) + 1)) {
        return ShowComingSoon(node());  // the balance tables don't have this level yet
    }
    // A level that failed to load has already returned, so the screen opens either for a loaded
    // level or for one with all its stars.
    LevelScreen::Open(hasStarsLeft);
}
