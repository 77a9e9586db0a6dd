/*
 * Shows what a closed restaurant needs and what it will give, and offers the step that fits the
 * player's progress. OnSetData fills the popup and decides whether the restaurant can be opened
 * now; the button later acts on that stored decision. It leads either to the celebration popup or
 * to a level that brings the player closer to opening it.
 */
#include "worldmap/screens/UIRestaurantInfo.h"

#include <string>

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "popups/Parts.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "worldmap/ManageLevel.h"
#include "worldmap/RestaurantReward.h"
#include "worldmap/WorldProgress.h"

REGISTER_COMPONENT(UIRestaurantInfo);

// The id must belong to a known restaurant, because the result of FindRestaurant is used without a
// check.
void UIRestaurantInfo::OnSetData(int restaurant) {
    const Restaurant& info = *FindRestaurant(restaurant);
    const auto progress = WorldProgress::Of(info.world);
    canOpen = progress.RestaurantToOpen() == restaurant;
    ShowPart(*this, "how", !canOpen);  // "Win levels" and "Earn keys"
    if (canOpen) {
        SetTextKey(*this, "text-Find", "OpenIt");  // on the green button
        // The shift is relative, so calling this twice on one popup would move the keys by 60.
        Part(*this, "keys").position.y -= 30;      // centres the keys in the gap that "how" leaves
    }
    imgRes->SetPicture(LandmarkPicture(info, /*isOpen=*/false));
    txtRestaurant->SetTextKey("ResName" + std::to_string(restaurant));
    // If the restaurant starts at level 21, for example, 20 keys are needed.
    ShowKeys(progress.keyCount, info.firstLevel - 1);  // opening it takes the key of each level before it
    SetTextKey(*this, "from-level", "Unlockatlevel1", {std::to_string(info.firstLevel)});
    const auto reward = RestaurantReward::Of(restaurant);
    SetText(*this, "reward-coins", reward.coins);
    SetText(*this, "reward-gems", reward.gems);
    SetTextKey(*this, "reward-hearts", "Minutes", {std::to_string(reward.heartMinutes)});
}

void UIRestaurantInfo::OnClickOKButton() {
    AudioManage::PlayButtonClose();
    if (!canOpen) {
        const auto progress = WorldProgress::Of(GameSetting.IDWorldMap);
        return ManageLevel::CloseAndOpenLevel(progress.LevelToUnlockRestaurant(), *this);
    }
    // Passes no id: NewRestaurant asks WorldProgress itself which restaurant is due.
    onClosed = [] { OpenPopup("new-restaurant"); };
    HidePopup();
}

void UIRestaurantInfo::Fields(FieldList& f) {
    KeysPopup::Fields(f);
    f("imgRes", imgRes);
    f("txtRestaurant", txtRestaurant);
    f.Action("OnClickOKButton", &UIRestaurantInfo::OnClickOKButton);
}
