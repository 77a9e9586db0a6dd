#include "start/Services.h"

#include "app/AudioManage.h"
#include "app/MyFirebaseTracking.h"
#include "app/Packs.h"
#include "app/SkeletonIRVExample.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/peers/Notifications.h"
#include "platform/sound/Sound.h"
#include "platform/store/KeyValueStore.h"
#include "platform/text/Language.h"
#include "social/TestFriends.h"
#include "social/TestServer.h"
#include "start/CheatForQA.h"
#include "start/UINoInternetHandle.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/NotificationCenter.h"
#include "state/Outside.h"
#include "ui_fx/ConvertCoinToGem.h"

namespace {
constexpr int64_t Day = 86400;

// Called when the game goes away: one message after another, until the player is back.
void InvitePlayerBack() {
    TheNotifications()->CancelAll();
    if (Store().GetInt("OpenNotifi", 1) == 0) return;  // switched off in the settings
    struct Invitation {
        const char* term;
        int days;
    };
    int minutes = 0;  // for testers
    for (auto [term, days] :
         {Invitation{"Push1", 1}, {"Push2", 3}, {"Push3", 5}, {"Push4", 7}, {"Push5", 14}, {"Push6", 21}, {"Push6", 30}})
        TheNotifications()->Schedule(GameConstan.NameGame, Translate(term),
                                     GameSetting.isUnlockAll ? 60 * ++minutes : days * Day);
}

// The main loop rests meanwhile, so the clocks of the game need no care.
void OnBackground(bool hidden) {
    TheSound().PauseAll(hidden);
    if (hidden) {
        InvitePlayerBack();
        Store().Flush();
    } else {
        TheNotifications()->CancelAll();
        NotificationCenter.PostNotification("CameBack");
    }
}

void OnQuit() {
    InvitePlayerBack();
    Store().Flush();
}
}  // namespace

void StartServices() {
    TheSound();  // reads its clips in the background
    Packs::UseBuilt();
    TheNotifications()->CancelAll();
    Outside.HasInternet = &SkeletonIRVExample::HasInternet;
    Outside.SetUserProperty = &MyFirebaseTracking::SetUserProperties;
    Outside.ShowNoInternet = &UINoInternetHandle::Show;
    Outside.OfferConversion = &ConvertCoinToGem::Offer;
    TheDevice().onBackground.emplace_back(OnBackground);
    TheDevice().onQuit.emplace_back(OnQuit);
    AddTesterSheets();
    ServeThisMachine();
    if (TheSettings().friends == "test") UseTestFriends();
    SkeletonIRVExample::Instance();
    AudioManage::Instance();
}
