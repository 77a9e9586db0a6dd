#include "worldmap/UIMapHandle.h"

#include <string>

#include "app/AudioManage.h"
#include "app/DownloadHandle.h"
#include "app/Packs.h"
#include "app/ProcessLoading.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Input.h"
#include "popups/CloseTopmost.h"
#include "popups/Parts.h"
#include "popups/UIDownload.h"
#include "popups/UIPopup.h"
#include "shop/ShopController.h"
#include "social/HeartMail.h"
#include "social/MyFacebookUtil.h"
#include "state/AppHooks.h"
#include "state/EventDispatcher.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/NotificationCenter.h"
#include "state/Restaurants.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"
#include "worldmap/WorldProgress.h"
#include "worldmap/screens/UIRestaurantInfo.h"

REGISTER_COMPONENT(UIMapHandle);

namespace {
// Called for the Back key, even after the map has closed.
void GoBack() {
    if (UIMapHandle::Instance() && !GameSetting.isInTutorial) CloseTopmost();
}
}  // namespace

void UIMapHandle::OnShowShop(TAB_IAP tab) {
    AppHooks.LogAppEvent("Click_ShowShop", 1);
    ShopController::Open(tab);
}
void UIMapHandle::OnShowFindKey() { OpenPopup("find-key"); }
void UIMapHandle::OnShowPopupUnlock() { OpenPopup("unlock-levels"); }
void UIMapHandle::OnInitUINoInternet() { AppHooks.ShowNoInternet(); }

void UIMapHandle::ShowPopupDeletePrefs() { OpenPopup("tester-delete"); }
void UIMapHandle::ShowPopupUnlock() { OpenPopup("tester-jump"); }

void UIMapHandle::OnInitUIRestaurantInfo(int restaurant) {
    AudioManage::PlayButtonClick();
    OpenPopup<UIRestaurantInfo>("locked-restaurant")->OnSetData(restaurant);
}

void UIMapHandle::OnClickUpgrade(int restaurant) {
    if (!WorldProgress::Of(GameSetting.IDWorldMap).openRestaurants.contains(restaurant))
        return OnInitUIRestaurantInfo(restaurant);
    // Not ready: the pack is missing, or it is outdated and the player hasn't been offered the update yet.
    if (const Restaurant& info = *FindRestaurant(restaurant); !Packs::IsReady(info.pack))
        return UIDownload::OpenForRestaurant(info, [restaurant](bool isInstalled) {
            if (auto mapUI = UIMapHandle::Instance(); mapUI && isInstalled) mapUI->OnClickUpgrade(restaurant);
        });
    AudioManage::PlayButtonClick();
    GameSetting.IDRestaurant = restaurant;
    OnShowUpgrade();
}

void UIMapHandle::ShowPopupFriends() {
    AudioManage::PlayButtonNormalClick();
    if (!GameConstan.HasInternet()) return OnInitUINoInternet();
    OpenPopup(MyFacebookUtil::FriendsPopupName());
}

void UIMapHandle::OnShowUpgrade() { OpenPopup("upgrade"); }

// The resort opens at a level of world 1, so it is always open in later worlds. "TusDecorate" is stored when the
// player first goes there.
bool UIMapHandle::IsResortOpen() {
    return GameSetting.IDWorldMap != 1 || Storage().HasKey(ResortTutorialKey) ||
           GameData.OnGetLevel() >= GameSetting.UnlockDecorate;
}

void UIMapHandle::OnShowPopupWorldMap() {
    auto progress = WorldProgress::Of(GameSetting.IDWorldMap);
    bool isRewardDue = progress.HasAllKeys() && !LevelProgress::IsWorldRewarded(progress.world);
    OpenPopup(isRewardDue ? "world-complete" : "worlds");
}

void UIMapHandle::OnShowUnlockWorld() {
    const World* next = FindWorld(GameSetting.IDWorldMap + 1);
    if (next && LevelProgress::IsWorldUnlocked(next->id) && Packs::IsInstalled(next->pack))
        LoadingMap(next->id);
    else OnShowPopupWorldMap();
}

void UIMapHandle::LoadingMap(int world) {
    const World* info = FindWorld(world);
    if (!info) return;
    if (!Packs::IsInstalled(info->pack)) {
        if (!GameConstan.HasInternet()) return AppHooks.ShowNoInternet();
        return UIDownload::OpenForWorld(world, "World" + std::string(info->analyticsSuffix),
                                        [world](bool isInstalled) {
                                            if (auto mapUI = UIMapHandle::Instance(); mapUI && isInstalled)
                                                mapUI->LoadingMap(world);
                                        });
    }
    if (!ProcessLoading::StartLoading(info->scene)) return;
    if (!Packs::IsCurrent(info->pack))  // an outdated map still works; the new version is for the next visit
        DownloadHandle::Instance()->Enqueue({std::string(info->pack)},
                                            "World" + std::string(info->analyticsSuffix));
    GameSetting.LastPlayedLevel() = 0;
    GameSetting.SeclectMap = true;                           // nothing reads it at present
    GameSetting.Current_Coins_Temp = GameConstan.GetCoin();  // so that the wallet doesn't count up
    GameSetting.Current_Gems_Temp = GameConstan.GetGem();
    UserDataUtils::SetInt(CurrentWorldKey, world);
}

// Leads from a map to the resort, and from the resort back to the map.
void UIMapHandle::LoadingResortMap() {
    AudioManage::PlayButtonNormalClick();
    bool isAtResort = TheStage().SceneIndex() == GameConstan.id_scene_Resort;
    if (!isAtResort && !IsResortOpen()) {
        SetTextKey(*OpenPopup("resort-closed"), "resort-closed-text", "TusDecorate19",
                   {std::to_string(GameSetting.UnlockDecorate)});
        return;
    }
    // Players who go to the resort before the tutorial leads them there no longer need that tutorial.
    if (!isAtResort && !Storage().HasKey(ResortTutorialKey))
        UserDataUtils::SetString(ResortTutorialKey, "Ok");
    GameSetting.FromTitleOrResort() = true;
    ProcessLoading::StartLoading(isAtResort ? Packs::SelectInstalledWorld().scene : GameConstan.id_scene_Resort);
}

void UIMapHandle::LoadInbox() { HeartMail::Instance()->Load(); }

void UIMapHandle::OnStart() {
    NotificationCenter.AddObserver(*this, "FacebookLoginSuccess", [this](const Json&) { LoadInbox(); });
    EventDispatcher.AddListener(EventName::ClickBuyHeart, *this, [](int) { OpenPopup("out-of-hearts"); });
    LoadInbox();
    UserDataUtils::SetInt("SHOW_ADS", 1);  // synchronised with the saved game, but nothing reads it
    TheInput().onBack = &GoBack;
}

void UIMapHandle::Fields(FieldList& f) { f.Action("LoadingResortMap", &UIMapHandle::LoadingResortMap); }
