#include "start/Services.h"

#include <string>

#include "ads/AllAdsController.h"
#include "app/AudioManage.h"
#include "app/MyFirebaseTracking.h"
#include "app/NotificationSwitch.h"
#include "app/SkeletonIRVExample.h"
#include "level/GameManage.h"
#include "level_ui/HeldHeart.h"
#include "level_ui/TopBar.h"
#include "meta/Outfit.h"
#include "meta/PushMessage.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/device/Window.h"
#include "platform/services/Analytics.h"
#include "platform/services/Notifications.h"
#include "platform/skeleton/Figures.h"
#include "platform/sound/Sound.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Input.h"
#include "popups/ConvertCoinToGem.h"
#include "shop/IAPControler.h"
#include "shop/ShopAI.h"
#include "social/TestFriends.h"
#include "social/TestServer.h"
#include "social/UserDataSyncBehavior.h"
#include "start/CheatForQA.h"
#include "start/UINoInternetHandle.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/PrivacyPolicy.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"
#include "worldmap/ManageLevel.h"
#include "worldmap/MapTaps.h"

namespace {
// Schedules notifications that invite the player back. Called when the game goes to the background; they are
// cancelled when the player returns.
void ScheduleReminders() {
    TheNotifications()->CancelAll();
    if (!AreNotificationsOn()) return;
    struct Reminder {
        const char* textKey;
        int days;
    };
    int minutes = 0;  // testers (isUnlockAll) get the notifications one minute apart
    // There are only six texts, so the last reminder repeats the one before it.
    for (auto [textKey, days] :
         {Reminder{"Push1", 1}, {"Push2", 3}, {"Push3", 5}, {"Push4", 7}, {"Push5", 14}, {"Push6", 21}, {"Push6", 30}})
        TheNotifications()->Schedule(GameConstan.NameGame, Translate(textKey),
                                     GameSetting.isUnlockAll ? 60 * ++minutes : days * SecondsPerDay);
}

// The game's clocks needn't be stopped here: in the background, the main loop runs no steps, except to open the pause menu.
void OnBackgroundChange(bool isInBackground) {
    TheSound().SetAllPaused(isInBackground);
    auto sync = UserDataSyncBehavior::Instance();
    if (isInBackground) {
        ScheduleReminders();
        if (sync) sync->SendProgressNow();
        Storage().Flush();
    } else {
        TheNotifications()->CancelAll();
        if (sync) sync->RetryNow();
    }
}

void OnAnyTouch(const Pointer&) {
    if (auto sync = UserDataSyncBehavior::Instance()) sync->OnTouch();
}

void OnQuit() {
    ScheduleReminders();
    Storage().SetInt(FullScreenKey, TheWindow().IsFullScreen());
    Storage().Flush();  // before the server is asked, because a system that shuts down may soon kill the game
    if (auto sync = UserDataSyncBehavior::Instance()) sync->SendBeforeQuit();
    Storage().Flush();
}

// A notification that the player opens can give coins or gems, or open a screen on the map. During a level it does
// nothing, and its coins or gems are lost.
void StartNotifications() {
    TheNotifications()->CancelAll();
    TheNotifications()->onOpened = [](const Json& data) {
        if (GameManage::Instance()) return;  // a level is running
        HandlePushMessage(data);
        if (auto map = ManageLevel::Instance()) map->ReUpdateUI();
    };
    TheNotifications()->onRegistered = [](const std::string& id) {
        if (id != Storage().GetString("onesignal_user_id")) UserDataUtils::SetString("onesignal_user_id", id);
    };
}
}  // namespace

void StartServices() {
    TheSound();  // creates it, which starts loading the clips in the background
    StartNotifications();
    AppHooks.HasInternet = &SkeletonIRVExample::HasInternet;
    AppHooks.SetUserProperty = &MyFirebaseTracking::SetUserProperties;
    TheSocialAnalytics()->Start([](bool) {});
    AppHooks.LogAppEvent = [](const std::string& event, int value) {
        TheSocialAnalytics()->LogEvent(event, Json::Object{{event, value}});
    };
    AppHooks.StartAds = [](const AdSettings& settings) {
        // A new player's ads start when PolycyControl calls this again.
        if (!MustAcceptPolicy()) AllAdsController::Start(settings);
    };
    AppHooks.ShowNoInternet = &UINoInternetHandle::Show;
    AppHooks.OfferConversion = &ConvertCoinToGem::Offer;
    AppHooks.OfferGems = &ShopAI::Offer;
    Figures::dressedFigure = &Outfit::DressedFigure;
    TheInput().onAnyDown.emplace_back(HandleMapTap);
    TheInput().onAnyDown.emplace_back(OnAnyTouch);
    TheDevice().onBackgroundChange.emplace_back(UpdateHeldHeart);  // in a level: takes a heart until the player returns
    TheDevice().onBackgroundChange.emplace_back(TopBar::PauseInBackground);
    TheDevice().onBackgroundChange.emplace_back(OnBackgroundChange);  // last: saves what the others change
    TheDevice().onQuit.emplace_back(OnQuit);
    AddDebugTabs();
    StartLocalServer();  // does nothing if the settings name a real game server
    if (TheSettings().friends == "test") UseTestFriends();
    CreateServiceComponents();
}

void CreateServiceComponents() {
    // The first call of Instance() creates each of these components.
    SkeletonIRVExample::Instance();
    IAPControler::Instance();
    AudioManage::Instance();
}
