#include "start/Services.h"

#include "ads/AllAdsController.h"
#include "app/AudioManage.h"
#include "app/MyFirebaseTracking.h"
#include "app/Notices.h"
#include "app/SkeletonIRVExample.h"
#include "level/GameManage.h"
#include "level_ui/HeldHeart.h"
#include "meta/MakersMessage.h"
#include "meta/Outfit.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/peers/Notifications.h"
#include "platform/peers/Statistics.h"
#include "platform/skeleton/Figures.h"
#include "platform/sound/Sound.h"
#include "platform/store/KeyValueStore.h"
#include "platform/text/Language.h"
#include "platform/widgets/Input.h"
#include "popups/ConvertCoinToGem.h"
#include "shop/IAPControler.h"
#include "shop/ShopAI.h"
#include "social/TestFriends.h"
#include "social/TestServer.h"
#include "start/CheatForQA.h"
#include "start/UINoInternetHandle.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Outside.h"
#include "state/UserDataUtils.h"
#include "worldmap/ManageLevel.h"
#include "worldmap/MapTaps.h"

namespace {
constexpr int64_t Day = 86400;

// Called when the game goes away: one message after another, until the player is back.
void InvitePlayerBack() {
    TheNotifications()->CancelAll();
    if (!AreNoticesOn()) return;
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
    }
}

void OnQuit() {
    InvitePlayerBack();
    Store().Flush();
}
// A message may bring something while the map is open: it opens what it leads to.
void BeginNotices() {
    TheNotifications()->CancelAll();
    TheNotifications()->onOpened = [](const Json& data) {
        if (GameManage::Instance()) return;  // the money of a level is counted there
        TakeMessage(data);
        if (auto path = ManageLevel::Instance()) path->ReUpdateUI();
    };
    std::string known = Store().GetString("onesignal_user_id"), id = TheNotifications()->PlayerId();
    if (!id.empty() && id != known) UserDataUtils::SetString("onesignal_user_id", id);
}
}  // namespace

void StartServices() {
    TheSound();  // reads its clips in the background
    BeginNotices();
    Outside.HasInternet = &SkeletonIRVExample::HasInternet;
    Outside.SetUserProperty = &MyFirebaseTracking::SetUserProperties;
    TheSocialStatistics()->Start([](bool) {});
    Outside.LogAppEvent = [](const std::string& event, int value) {
        TheSocialStatistics()->Event(event, Json::Object{{event, value}});
    };
    Outside.StartAds = &AllAdsController::Start;
    Outside.ShowNoInternet = &UINoInternetHandle::Show;
    Outside.OfferConversion = &ConvertCoinToGem::Offer;
    Outside.OfferGems = &ShopAI::Offer;
    Figures::wears = &Outfit::WornBy;
    TheInput().onAnyDown.emplace_back(HearMapTap);
    TheDevice().onBackground.emplace_back(HoldHeart);
    TheDevice().onBackground.emplace_back(OnBackground);  // last: it writes down what the others have changed
    TheDevice().onQuit.emplace_back(OnQuit);
    AddTesterSheets();
    ServeThisMachine();
    if (TheSettings().friends == "test") UseTestFriends();
    SkeletonIRVExample::Instance();
    IAPControler::Instance();
    AudioManage::Instance();
}
