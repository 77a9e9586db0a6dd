#include "start/EasyDownloaderExample.h"

#include "app/MyFirebase.h"
#include "app/MyFirebaseTracking.h"
#include "app/OwedPrizes.h"
#include "app/PlayerLanguage.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/net/HttpClient.h"
#include "platform/peers/RemoteSettings.h"
#include "platform/store/KeyValueStore.h"
#include "start/DataController.h"
#include "state/ConnectDB.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "ui_fx/UIPopup.h"

REGISTER_COMPONENT(EasyDownloaderExample);

void EasyDownloaderExample::OnEnable() {
    std::string version = TheDevice().AppVersion();
    GameConstan.dataName = Store().GetString("dataName" + version, GameConstan.dataName);
    GameSetting.IDWorldMap = Store().GetInt("WorldMap", 1);
    if (!Store().HasKey("ThanksVersion"))
        Store().SetString("ThanksVersion", version);  // nobody thanks a newcomer
}

void EasyDownloaderExample::OnStart() { Run(Start()); }

Task EasyDownloaderExample::Start() {
    OnCheckIPADDevice();
    ChooseLanguage();
    if (GameConstan.HasInternet()) {
        OnGetPlayerCountry();
        TheRemoteSettings().Fetch(*this);
    }
    GameConstan.CheckIDAdmob(nullptr);
    LoadDefaultVersionBundle();
    MyFirebase.IsFirebaseReady();  // asks it to start
    co_await Seconds(0.05f);       // the title shows before the tables are read
    MyFirebaseTracking::SetStartVersion();
    OnNextScene();
}

void EasyDownloaderExample::OnCheckIPADDevice() {
    Vec2 screen = TheDevice().canvas, safe = TheDevice().safeArea.size;
    float ratio = std::max(screen.x, screen.y) / std::min(screen.x, screen.y);
    GameSetting.isSceneIPAD = ratio <= 1.5f;
    GameSetting.isIphoneX = ratio > 2 || safe != screen;
}

void EasyDownloaderExample::OnGetPlayerCountry() {
    Http().Get(TheSettings().countryLink).Then(*this, [](const HttpAnswer& answer) {
        std::string country = Json::Parse(answer.Ok() ? answer.body : "")["countryCode"].Text();
        if (!country.empty()) Store().SetString("PLAYER_COUNTRY", country);
    });
}

void EasyDownloaderExample::LoadDefaultVersionBundle() {
    auto take = [](const std::string& suffix, const std::string& key) {
        GameSetting.versionBundle[suffix] = Store().GetString(key);
    };
    for (auto& world : Worlds)
        if (!world.pack.empty()) take(std::string(world.suffix), "Bundle" + std::string(world.suffix));
    for (auto& restaurant : Restaurants)
        if (std::string suffix(restaurant.suffix); !restaurant.pack.empty())
            take(suffix, "GR_Bundle" + suffix + (suffix == "Res7" ? "_201" : ""));
    take("Resort", "BundleResort");
    for (int place = 2; place <= 9; ++place) {
        std::string suffix = "Resort" + std::to_string(place);
        take(suffix, "Bundle" + suffix);
    }
    GameSetting.OpenPiggy = Store().GetInt("OpenPiggy");
    GameConstan.GemConvert = Store().GetInt("GemConVert", 20);
}

void EasyDownloaderExample::OnNextScene() {
    if (!ConnectDB.Connect()) {
        if (auto* message = OpenPopup("start-error")) message->onClosed = [this] { OnNextScene(); };
        return;
    }
    ConnectDB.LoadCoutryLanguage();
    ChooseLanguage();
    OwedPrizes::PayAll();  // of a run that ended in the middle

    bool hasAgreed = Store().HasKey("FirstInteraction");
    bool isOfEarlierVersion = Store().HasKey("Levels") || Store().HasKey("keyLevelOpend");
    auto game = DataController::Instance();
    if (!hasAgreed && !isOfEarlierVersion) game->Greet();
    else if (isOfEarlierVersion || Store().HasKey("Levels1")) game->CheckUpdateVersion();
    else game->StartGame();
}
