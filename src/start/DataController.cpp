#include "start/DataController.h"

#include <algorithm>
#include <string>
#include <utility>

#include "app/DownloadHandle.h"
#include "app/LevelSetup.h"
#include "app/MyFirebaseTracking.h"
#include "app/Packs.h"
#include "app/ProcessLoading.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/scene/FieldList.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Text.h"
#include "popups/UIDownload.h"
#include "social/CloudProgress.h"
#include "social/MyFacebookUtil.h"
#include "social/SceneSyncDataController.h"
#include "social/UserDataSyncBehavior.h"
#include "start/CheckNewVersion.h"
#include "start/Housekeeping.h"
#include "state/AppHooks.h"
#include "state/ConnectDB.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/NotificationCenter.h"
#include "state/Restaurants.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"

REGISTER_COMPONENT(DataController);

namespace {
constexpr const char* AnalyticsSource = "SyncData";  // tells analytics where a download was started
}

void DataController::Fields(FieldList& f) {
    f("txtVersion", txtVersion);
    f("btnUnlock", btnUnlock);
    f("txtUnlock", txtUnlock);
    f.Action("UnlockAllLevels", &DataController::UnlockAllLevels);
}

void DataController::OnEnable() {
    // Continues with the saved game that the game server offers. Only tests post this notification: players choose
    // in SceneSyncDataController.
    NotificationCenter.AddObserver(*this, "OnChoiceAProgressDevice", [this](const Json&) {
        if (!UseCloudProgress()) return;
        GameSetting.IDWorldMap = Storage().GetInt(CurrentWorldKey, 1);
        if (!ConnectDB.tables.Empty()) StartGame();  // otherwise the game starts once the tables are read
    });
    // A scene couldn't be opened, and ProcessLoading has uninstalled its pack: StartGame() downloads it again. After
    // a second failure, world 1 opens.
    NotificationCenter.AddObserver(*this, "SceneFailed", [this](const Json&) {
        if (std::exchange(hasSceneFailed, true)) OpenFirstWorld();
        else StartGame();
    });
}

void DataController::OnStart() {
    RunHousekeeping();
    if (auto sync = UserDataSyncBehavior::Instance()) sync->Begin();
    MyFacebookUtil::Instance()->RenewLogin();
    txtVersion->SetText("v " + TheDevice().AppVersion());
}

// ---- Before the first scene ----

void DataController::ShowPrivacyPolicy() {
    constexpr float TitleSeconds = 1.5f;  // lets the player see the name of the game first
    After(RealSeconds(TitleSeconds), "privacy policy", [] { OpenPopup("privacy"); });
}

void DataController::CheckUpdateVersion() {
    // compareString() returns true if the second version is later than the first.
    bool isUpdateAvailable = GameSetting.strState == "ON" &&
                             GameConstan.compareString(TheDevice().AppVersion(), GameSetting.strVersion);
    if (isUpdateAvailable)
        OpenPopup<CheckNewVersion>("update")->ShowInfo(GameSetting.strTitle, GameSetting.strContent,
                                                       GameSetting.strForce);
    else CheckThanksUpdate();
}

void DataController::CheckThanksUpdate() {
    std::string version = TheDevice().AppVersion();
    // strVersion is the newest version. "ThanksVersion" is the one that the player began with or was last thanked
    // for.
    const bool hasJustUpdated = version == GameSetting.strVersion &&
                                GameConstan.compareString(Storage().GetString(ThankedVersionKey, "0"), version);
    if (hasJustUpdated) OpenPopup(LevelProgress::IsFromFirstEdition() ? "new-start" : "thanks");
    else StartGame();
}

// ---- The first scene ----

void DataController::StartFirstGame() { Run(StartGameAfterLogin()); }

// The game server may know the player from another device or installation. If it offers their saved game in time, they
// choose before the first level begins; otherwise, the level or the map tells them later.
Task DataController::StartGameAfterLogin() {
    constexpr float MaxWaitSeconds = 3;
    auto sync = UserDataSyncBehavior::Instance();
    for (float waited = 0; waited < MaxWaitSeconds && sync && sync->IsLoginPending(); waited += 0.1f)
        co_await RealSeconds(0.1f);
    StartGame();
}

void DataController::StartGame() {
    // Not earlier: analytics may need a moment to start, and a new player has to accept the privacy policy first.
    MyFirebaseTracking::SetStartVersion();
    if (UserDataSyncBehavior::IsServerSaveOffered()) return SceneSyncDataController::Open();
    Packs::MountAll();
    GameSetting.FromTitleOrResort() = true;
    CheckOpenTestButton();
    ConnectDB.LoadDataGame();
    GameSetting.LoginGame = true;  // nothing reads this at present
    MyFacebookUtil::GrantDueLoginGift();

    const World* world = FindWorld(GameSetting.IDWorldMap);
    if (!world) OpenFirstWorld();
    else if (!Packs::IsInstalled(world->pack)) DownloadWorld(*world);
    else OpenWorld(*world);
    for (auto [key, stars] : {std::pair{"CurrentStarWorld1", &GameSetting.CurrentStarWorld1},
                              {"CurrentStarWorld2", &GameSetting.CurrentStarWorld2},
                              {"CurrentStarWorld3", &GameSetting.CurrentStarWorld3}})
        *stars = Storage().GetInt(key);
}

// Downloads the pack of the player's world, which is missing on a new device. If it can't be installed now, the
// first world opens instead, and the next start tries again.
void DataController::DownloadWorld(const World& world) {
    auto onClosed = [this, &world](bool isInstalled) {
        if (isInstalled) OpenWorld(world);
        else OpenFirstWorld();
    };
    if (GameConstan.HasInternet()) return UIDownload::OpenForWorld(world.id, AnalyticsSource, onClosed);
    OpenPopup("no-internet")->onClosed = [this, &world] {
        if (GameConstan.HasInternet()) DownloadWorld(world);
        else OpenFirstWorld();
    };
}

void DataController::OpenWorld(const World& world) {
    // A new player starts in the first level and sees the map afterwards.
    const bool isNewPlayer = world.id == 1 && !LevelProgress::HasEnteredWorld(1);
    if (isNewPlayer && PlayLevel(/*restaurant=*/1, /*level=*/1, /*rank=*/1)) return;
    ProcessLoading::StartLoading(world.scene);
    if (!Packs::IsCurrent(world.pack))  // downloads the newer version for the next start
        DownloadHandle::Instance()->Enqueue({std::string(world.pack)}, AnalyticsSource);
}

void DataController::OpenFirstWorld() {
    GameSetting.IDWorldMap = 1;
    OpenWorld(Worlds[0]);
}

// ---- Tools on test devices ----

void DataController::CheckOpenTestButton() {
    // 1: a test device, 0: a player's device
    if (GameSetting.StateTestButton == 1) TheSettings().testerTools = true;
    if (GameSetting.StateTestButton == 0) AppHooks.SetUserProperty("IS_DEBUB_USER", "0");
    btnUnlock->SetActive(GameSetting.StateTestButton == 1);
}

void DataController::UnlockAllLevels() {
    GameSetting.levelUlockTestbutton = std::min(GameSetting.levelUlockTestbutton, Worlds[0].levelCount);
    Storage().Batch([] {
        LevelProgress::SetCurrentLevel(GameSetting.IDWorldMap, GameSetting.levelUlockTestbutton);
        UserDataUtils::SetInt(PlayTutorialKey, 1);  // skips the tutorial about starting levels
    });
    GameSetting.isUnlockAll = true;
    txtUnlock->SetText("OK");
}
