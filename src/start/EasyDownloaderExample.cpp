#include "start/EasyDownloaderExample.h"

#include <algorithm>
#include <cstdint>
#include <functional>
#include <map>
#include <string>

#include "app/MyFirebase.h"
#include "app/PendingRewards.h"
#include "app/PlayerLanguage.h"
#include "app/ProcessLoading.h"
#include "app/VersionFile.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/services/RemoteSettings.h"
#include "platform/storage/KeyValueStore.h"
#include "popups/UIPopup.h"
#include "shop/GroupRewardIAP.h"
#include "shop/PiggyBank.h"
#include "start/DataController.h"
#include "start/UpdateCheck.h"
#include "state/ConnectDB.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/PrivacyPolicy.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"

REGISTER_COMPONENT(EasyDownloaderExample);

void EasyDownloaderExample::OnEnable() {
    std::string version = TheDevice().AppVersion();
    // The file name of the downloaded configuration database.
    GameConstan.dataName = Storage().GetString(GameConstan.DatabaseNameKey + version, GameConstan.dataName);
    GameSetting.IDWorldMap = Storage().GetInt(CurrentWorldKey, 1);
    if (!Storage().HasKey(ThankedVersionKey))
        Storage().SetString(ThankedVersionKey, version);  // so that a new player isn't thanked for updating
}

void EasyDownloaderExample::OnStart() { Run(PrepareGame()); }

Task EasyDownloaderExample::PrepareGame() {
    OnCheckIPADDevice();
    InitLanguage();
    if (auto titleScreen = ProcessLoading::Instance()) titleScreen->ShowBar();
    MyFirebase.IsFirebaseReady();  // starts the analytics service
    co_await Seconds(0.05f);       // shows the title screen before anything can block
    if (GameConstan.HasInternet()) {
        OnGetPlayerCountry();
        TheRemoteSettings().Fetch(*this);
    }
    co_await LoadVersionDB();
    OnNextScene();
}

Task EasyDownloaderExample::LoadVersionDB() {
    auto updateCheck = UpdateCheck::Instance();
    updateCheck->Start();
    const std::function<bool()> isReady = [updateCheck] { return !updateCheck->ShouldTitleWait(); };
    co_await Until(isReady);
    if (!updateCheck->Versions().IsNull()) co_return ApplyVersionFile(updateCheck->Versions());
    GameConstan.CheckIDAdmob(nullptr);  // starts the ads with the settings stored last time
    LoadDefaultVersionBundle();
}

void EasyDownloaderExample::OnCheckIPADDevice() {
    Vec2 screen = TheDevice().canvasSize, safe = TheDevice().safeArea.size;
    float ratio = std::max(screen.x, screen.y) / std::min(screen.x, screen.y);
    GameSetting.isSceneIPAD = ratio <= 1.5f;
    const bool hasNotch = safe != screen;
    GameSetting.isIphoneX = ratio > 2 || hasNotch;
}

void EasyDownloaderExample::OnGetPlayerCountry() {
    Http().Get(TheSettings().countryLink).Then(*this, [](const HttpResponse& response) {
        std::string country = Json::Parse(response.Ok() ? response.body : "")["countryCode"].Text();
        if (!country.empty()) Storage().SetString("PLAYER_COUNTRY", country);
    });
}

void EasyDownloaderExample::ApplyVersionFile(const Json& versions) {
    VersionFile::SetPackVersions(versions);
    GameSetting.OpenPiggy = static_cast<int>(versions["OpenPiggy"].Int());  // whether the piggy bank is offered
    // How many coins a gem is worth when the player pays gems in place of missing coins.
    GameConstan.GemConvert = static_cast<int>(std::clamp<int64_t>(versions["gemconvert"].Int(10), 1, 1'000'000));
    UserDataUtils::SetInt("GemConVert", GameConstan.GemConvert);
    std::map<std::string, std::string> texts;
    for (auto& [name, value] : versions.Fields()) texts[name] = value.Text();
    GameConstan.CheckIDAdmob(&texts);  // stores the ad settings and starts the ads
}

void EasyDownloaderExample::LoadDefaultVersionBundle() {
    VersionFile::UseInstalledVersions();
    GameSetting.OpenPiggy = Storage().GetInt(PiggyBank::EnabledKey);  // PiggyBank stores it
    // 20 if the game has never read a version file. The default for a file without a rate is 10.
    GameConstan.GemConvert = Storage().GetInt("GemConVert", 20);
}

void EasyDownloaderExample::OnNextScene() {
    if (!ConnectDB.Connect()) {
        OpenPopup("start-error")->onClosed = [this] { OnNextScene(); };
        return;
    }
    ConnectDB.LoadTitleData();
    InitLanguage();  // again, because the database says which languages are available
    GroupRewardIAP::AddGranted(PendingRewards::GrantAll());  // rewards still pending from the last session

    // CheckUpdateVersion() shows returning players an update notice or a thank-you gift if one is due, then starts the
    // game.
    auto controller = DataController::Instance();
    if (MustAcceptPolicy()) controller->ShowPrivacyPolicy();
    else if (LevelProgress::IsFromFirstEdition() || LevelProgress::HasEnteredWorld(1))
        controller->CheckUpdateVersion();
    else controller->StartFirstGame();
}
