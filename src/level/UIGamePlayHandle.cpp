#include "level/UIGamePlayHandle.h"

#include "app/MyFirebaseTracking.h"
#include "app/Packs.h"
#include "app/ProcessLoading.h"
#include "level/GameManage.h"
#include "level/LevelState.h"
#include "platform/storage/KeyValueStore.h"
#include "popups/UIPopup.h"
#include "shop/ShopController.h"
#include "social/CloudProgress.h"
#include "social/UserDataSyncBehavior.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/LevelRules.h"
#include "state/NotificationCenter.h"
#include "state/Restaurants.h"
#include "state/StoredKeys.h"

REGISTER_COMPONENT(UIGamePlayHandle);

namespace {
// Restaurants for testers are on no map: the player leaves for the map they opened last.
void SelectLastOpenedWorld() {
    GameSetting.IDWorldMap = Storage().GetInt(CurrentWorldKey, 1);
    GameSetting.LastPlayedLevel() = 0;
}
}

void UIGamePlayHandle::OnEnable() {
    NotificationCenter.AddObserver(*this, "HasAnotherDeviceLogined",
                                   [this](const Json&) { HasAnotherDeviceLogined(); });
    // ProcessLoading has already uninstalled the pack that the scene is in.
    NotificationCenter.AddObserver(*this, "SceneFailed", [this](const Json&) { CheckBackMap(); });
}

void UIGamePlayHandle::OnStart() {
    GameSetting.SHOW_ADS = false;  // nothing reads it
    MyFirebaseTracking::LevelStart();
    // The goal appears while the loading screen fades out, unless the server offers another saved game.
    After(0, "goal", [this] {
        if (!ShowUIWarningSyn()) OpenPopup("goal");
    });
}

void UIGamePlayHandle::ShowPause() { OpenPopup("pause"); }
void UIGamePlayHandle::ShowGamewin() { OpenPopup("win"); }
void UIGamePlayHandle::ShowGamelose() { OpenPopup("lose"); }
void UIGamePlayHandle::ShowNeedTime() { OpenPopup("more-time"); }
void UIGamePlayHandle::ShowNeedCus() { OpenPopup("more-customers"); }
void UIGamePlayHandle::ShowChance() { OpenPopup("second-chance"); }

// ---- Shops ----

void UIGamePlayHandle::OnShowShop(TAB_IAP tab) { ShopController::Open(tab); }
void UIGamePlayHandle::OnShowUpgrade() { OpenPopup("upgrade"); }

// Suggests a purchase after a win: outfits, which cost coins, or the shop's boosters, which cost gems.
UIPopup* UIGamePlayHandle::OnShowFashion() {
    constexpr int MaxGems = 15, OutfitCount = 5;
    bool ownsAllOutfits = true;
    for (int outfit = 1; outfit <= OutfitCount; ++outfit)
        ownsAllOutfits &= GameData.IsBoughtCharacter(outfit);
    if (GameConstan.GetGem() <= MaxGems && !ownsAllOutfits) return OpenPopup("outfits");
    return ShopController::Open(TAB_IAP::BOOST);
}

// ---- Leaving ----

void UIGamePlayHandle::CheckBackMap() {
    if (!FindWorld(GameSetting.IDWorldMap)) SelectLastOpenedWorld();
    Loading(Packs::SelectInstalledWorld().scene);
}

void UIGamePlayHandle::Loading(int nextScene) { ProcessLoading::StartLoading(nextScene); }

// ---- Another device ----

// A popup may be in the middle of a payment, and a level that is ending should end normally. In these cases the map
// tells the player about the other saved game later. After the introduction, a tutorial or a pause, ShowDelayedWarning()
// tries again.
void UIGamePlayHandle::HasAnotherDeviceLogined() {
    auto level = GameManage::Instance();
    if (!IsShiftRunning() || (level && level->IsEnding()) || IsAnyPopupOpen()) return;
    // The player can't finish the level. Without a choice, the other device's game replaces this one anyway.
    if (MustChooseSave()) GiveBackAllBoosters();
    ShowUIWarningSyn();
}
void UIGamePlayHandle::ShowDelayedWarning() { HasAnotherDeviceLogined(); }

bool UIGamePlayHandle::ShowUIWarningSyn() {
    if (!UserDataSyncBehavior::IsServerSaveOffered()) return false;
    OnPauseGame();
    OpenPopup("saved-elsewhere");
    return true;
}
