#include "social/UserDataSyncBehavior.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <thread>
#include <utility>
#include <vector>

#include "app/MyFirebaseTracking.h"
#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/net/HttpClient.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "social/CloudProgress.h"
#include "social/MyFacebookUtil.h"
#include "social/SharedProgress.h"
#include "state/GameConstan.h"
#include "state/NotificationCenter.h"
#include "state/PrivacyPolicy.h"
#include "state/StoredKeys.h"
#include "state/UserDataSyncTask.h"

REGISTER_COMPONENT(UserDataSyncBehavior);

namespace {
constexpr float LoginRetrySeconds = 15, MaxPauseSeconds = 300;
constexpr int MinAbsenceSeconds = 60;  // nobody continues on another device and comes back in less time
constexpr int MaxNewDevices = 5;
// Stores how many device ids were created since the last successful login.
constexpr const char* NewDevicesKey = "RETRY_LOGIN_BY_OTHER_DEVICE";

std::string ToJsonList(const std::vector<std::string>& keys) {
    return Json(Json::List(keys.begin(), keys.end())).Serialize();
}

void CreateNewDeviceId() {
    int count = Storage().GetInt(NewDevicesKey);
    if (count >= MaxNewDevices) return;
    Storage().SetInt(NewDevicesKey, count + 1);
    UserDataSyncTask.CreateNewDeviceID(/*platformId=*/"");  // creates a random id
}

bool HasAccountName() { return !Storage().GetString(ServerUserNameKey).empty(); }
}  // namespace

// Once the player has an account name, they must be logged in by that name (login type 1); a login by device id
// (type 0) no longer counts.
bool UserDataSyncBehavior::CheckIsLogined() {
    const int requiredLoginType = HasAccountName() ? 1 : 0;
    return Storage().GetInt(LoginTypeKey, -1) == requiredLoginType && Storage().GetInt(ServerPlayerIdKey) != 0;
}
bool UserDataSyncBehavior::IsServerSaveOffered() { return Storage().HasKey(HasOfferedSaveKey); }

void UserDataSyncBehavior::OnEnable() {
    NotificationCenter.AddObserver(*this, "NetworkStatus", [this](const Json& status) {
        if (!status["online"].Bool()) return;
        if (CheckIsLogined()) RetryNow();
        else Begin();
    });
}

void UserDataSyncBehavior::Begin() {
    if (CheckIsLogined()) StartInvokeSyncData();
    else if (!MustAcceptPolicy()) DoRelogin();
}

void UserDataSyncBehavior::StartNewSession() {
    ++session;
    RequeueUnsent();
    mustSendAll = true;
}

void UserDataSyncBehavior::RetryNow() {
    if (IsScheduled("login")) DoRelogin();
    if (!IsScheduled("sync")) return;
    StopInvokeSyncData();
    StartInvokeSyncData();
    AskForNewerSave();
}

void UserDataSyncBehavior::OnTouch() {
    const double now = TheStage().realTime;
    if (now - std::exchange(lastTouch, now) >= MinAbsenceSeconds) AskForNewerSave();
}

// All games together could keep a failing server from recovering. So the pause doubles with each failure, and a part of
// it is random, so that they don't all come back at once.
float UserDataSyncBehavior::NextPause() {
    const float longest = std::exchange(pauseSeconds, std::min(2 * pauseSeconds, MaxPauseSeconds));
    return longest * TheRandom().Range(0.5f, 1.0f);
}

std::function<void(const ServerReply&)> UserDataSyncBehavior::IfSameSession(
    std::function<void(const ServerReply&)> onReply) {
    return [this, onReply = std::move(onReply), requestSession = session](const ServerReply& reply) {
        if (requestSession == session) onReply(reply);
    };
}

// ---- Login ----

void UserDataSyncBehavior::DoRelogin() {
    Cancel("login");
    if (!GameConstan.HasInternet()) return RetryLoginLater();
    StopInvokeSyncData();
    StartNewSession();
    const bool byName = HasAccountName();
    SendLogin(byName, [this, byName](const ServerReply& reply) { OnLogin(reply, byName); });
}

void UserDataSyncBehavior::SendLogin(bool byName, std::function<void(const ServerReply&)> onReply) {
    inFlight.emplace();  // a pending request without changes: nothing is synced until the login is over
    lastRequest = Now();
    onReply = IfSameSession(std::move(onReply));
    if (byName) GameServer::Send(*this, "user_login_by_cloud_username", {{"login_type", "1"}}, onReply);
    else GameServer::Send(*this, "user_login_by_device_id", {}, onReply);
}

void UserDataSyncBehavior::RetryLoginLater(float seconds) {
    After(RealSeconds(std::max(seconds, LoginRetrySeconds)), "login", [this] { DoRelogin(); });
}

void UserDataSyncBehavior::OnLogin(const ServerReply& reply, bool byName) {
    inFlight.reset();
    int userId = static_cast<int>(reply.data["user_id"].Int());
    if (!reply.ok || userId <= 0) {
        if (reply.HasFlag("need_create_new_device")) CreateNewDeviceId();
        return RetryLoginLater(NextPause());
    }
    Storage().Batch([&] {
        Storage().SetInt(ServerPlayerIdKey, userId);
        Storage().SetInt(LoginTypeKey, byName ? 1 : 0);
        Storage().DeleteKey(NewDevicesKey);
    });
    MyFirebaseTracking::SetUserProperties("SYNC_USER_ID", UserDataSyncTask.GetUserID());
    MyFirebaseTracking::SetUserProperties("SYNC_LOGIN_TYPE", UserDataSyncTask.GetLoginType());
    if (byName) MyFacebookUtil::Instance()->AddFriendsToServer();
    ApplyServerFlags(reply);
    StartInvokeSyncData();
}

// A login is the smallest request that the server answers with a newer saved game. Unlike DoRelogin(), this sends no
// progress afterwards.
void UserDataSyncBehavior::AskForNewerSave() {
    // The absolute value, because the player may have set the clock back.
    const bool hasJustHeard = std::abs(Now() - lastRequest) < MinAbsenceSeconds;
    if (hasJustHeard || !IsScheduled("sync") || IsServerFailing() || !CanSync()) return;
    SendLogin(HasAccountName(), [this](const ServerReply& reply) {
        inFlight.reset();
        // A failure changes nothing, because the next sync brings the same answer. RetryNow() would repeat a scheduled
        // login at each return to the window, for as long as the server fails.
        const bool isSamePlayer = reply.data["user_id"].Int() == Storage().GetInt(ServerPlayerIdKey);
        if (reply.ok && isSamePlayer) ApplyServerFlags(reply);
    });
}

// ---- Sync ----

void UserDataSyncBehavior::StartInvokeSyncData() {
    if (IsScheduled("sync")) return;
    DoSyncUserData();
    Every(RealSeconds(TIME_SYNC_USER_DATA), "sync", [this] { DoSyncUserData(); });
}
void UserDataSyncBehavior::StopInvokeSyncData() { Cancel("sync"); }

void UserDataSyncBehavior::Stop() {
    Cancel("login");
    StopInvokeSyncData();
    StartNewSession();  // ignores the response to a pending request
}

bool UserDataSyncBehavior::CanSync() const {
    return !IsRequestPending() && CheckIsLogined() && !IsServerSaveOffered() && GameConstan.HasInternet();
}

void UserDataSyncBehavior::DoSyncUserData() {
    if (!CanSync()) return;
    if (Storage().TakeUndoneBatch()) mustSendAll = true;  // the queue still holds its changes
    if (!mustSendAll && !UserDataSyncTask.IsNeedSync()) return;
    lastRequest = Now();
    inFlight = std::exchange(UserDataSyncTask, {});  // UserDataSyncTask is the queue of unsent changes
    sentHash = SharedProgress::LocalHash();
    auto onReply = IfSameSession([this](const ServerReply& reply) { OnSynced(reply); });
    if (mustSendAll)
        GameServer::Send(*this, "user_force_sync_data",
                         {{"data_sync", UserDataSyncTask.GetAllDataSync().Serialize()}}, onReply);
    else
        GameServer::Send(*this, "user_sync_data",
                         {{"data_sync", inFlight->DataNeedSync.Serialize()},
                          {"key_remove", ToJsonList(inFlight->KeyNeedDelSync)}},
                         onReply);
}

bool UserDataSyncBehavior::MustSendProgress() const {
    return !IsServerFailing() && !SharedProgress::HasHash(SharedProgress::LocalHash());
}

void UserDataSyncBehavior::SendProgressNow() {
    if (MustSendProgress()) DoSyncUserData();
}

// The scene is already closed, and the stage stands still: only requests continue, as in the background.
void UserDataSyncBehavior::SendBeforeQuit() {
    constexpr std::chrono::milliseconds MaxWait{1000}, Pause{5};
    const auto deadline = std::chrono::steady_clock::now() + MaxWait;
    // Twice, because a request may be pending already, without the latest changes.
    for (int request = 0; request < 2 && MustSendProgress(); ++request) {
        DoSyncUserData();
        while (IsRequestPending() && std::chrono::steady_clock::now() < deadline) {
            Http().Step();
            std::this_thread::sleep_for(Pause);
        }
    }
}

void UserDataSyncBehavior::OnSynced(const ServerReply& reply) {
    std::string timestamp = reply.data["sync_last_time"].Text();
    mustSendAll = !reply.ok || timestamp.empty();  // a success without a timestamp isn't from our server
    if (mustSendAll) {
        RequeueUnsent();
        StopInvokeSyncData();
        After(RealSeconds(NextPause()), "sync", [this] { StartInvokeSyncData(); });
        return ApplyServerFlags(reply);
    }
    pauseSeconds = TIME_SYNC_USER_DATA;
    inFlight.reset();
    MarkSynced(timestamp, sentHash);
}

void UserDataSyncBehavior::MarkSynced(const std::string& timestamp, const std::string& hash) {
    Storage().Batch([&] {
        Storage().SetString(LastSyncKey, timestamp);
        SharedProgress::SetHash(hash);
        DeleteOfferedSave();
    });
}

// Queues the changes of a failed or abandoned request again. Newer changes of the same keys take precedence.
void UserDataSyncBehavior::RequeueUnsent() {
    if (!inFlight) return;
    auto newer = std::exchange(UserDataSyncTask, *std::exchange(inFlight, {}));
    for (auto& key : newer.KeyNeedDelSync) UserDataSyncTask.DeleteSyncKey(key);
    for (auto& [key, value] : newer.DataNeedSync.Fields()) UserDataSyncTask.AddSyncKey(key, value);
}

// ---- What the server asks for ----

void UserDataSyncBehavior::ApplyServerFlags(const ServerReply& reply) {
    if (reply.HasFlag("need_relogin")) {
        StopInvokeSyncData();
        Storage().DeleteKey(ServerPlayerIdKey);
        RetryLoginLater(NextPause());
    } else if (reply.HasFlag("need_force_sync")) mustSendAll = true;
    else if (reply.HasFlag("show_choice_popup") || reply.HasFlag("force_use_data_server"))
        OfferServerSave(reply);
}

void UserDataSyncBehavior::OfferServerSave(const ServerReply& reply) {
    const bool playerMayChoose = reply.HasFlag("show_choice_popup");
    std::string save = reply.data["old_data"].Text();
    if (!UserDataSyncTask.IsUsableSave(save))
        return LogWarning("the game server offers a saved game that is empty or unreadable");
    std::string localHash = SharedProgress::LocalHash(), serverHash = SharedProgress::HashOf(Json::Parse(save));
    std::string timestamp = reply.data["sync_last_time"].Text();
    // If the server still holds the game that both sides last agreed on, only this device has made progress.
    bool isLocalAhead = playerMayChoose && SharedProgress::HasHash(serverHash);
    if (localHash == serverHash || isLocalAhead) {
        mustSendAll = true;  // the two games may still differ, for example in settings
        return MarkSynced(timestamp, serverHash);
    }
    Storage().Batch([&] {
        Storage().SetInt(HasOfferedSaveKey, 1);
        // Without a choice, the server's game replaces the one on this device. MustChooseSave() returns false for a
        // game whose hash is recorded. If the player makes new progress here first, they can choose after all.
        if (!playerMayChoose) SharedProgress::SetHash(localHash);
        Storage().SetString(OfferedSaveKey, save);
        Storage().SetString(OfferedSaveTimeKey, timestamp);
        // 1: before the server's game is loaded, the progress on this device is deleted.
        Storage().SetInt(ClearAllOldDataKey, static_cast<int>(reply.data["is_delete_old"].Int()));
    });
    Storage().Flush();
    NotificationCenter.PostNotification("HasAnotherDeviceLogined");  // the level or the map then tells the player
}
