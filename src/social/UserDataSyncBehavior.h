// Keeps the game server's copy of the player's progress up to date, a few seconds behind: logs in, sends
// everything, then only changes. After a failure, it sends everything again, so a bad connection loses nothing. While
// the server fails, the pauses grow up to five minutes.
//
// If the player has continued the same game on another device, the server offers that version. It is stored for
// the player to choose from, and no progress is sent before the choice; see CloudProgress.h. The player isn't asked
// if device and server hold the same game, or if one of them is simply ahead (SharedProgress.h).
#pragma once
#include <functional>
#include <optional>
#include <string>

#include "platform/base/Calendar.h"
#include "social/GameServer.h"
#include "state/Singleton.h"
#include "state/UserDataSyncTask.h"

class UserDataSyncBehavior : public Singleton<UserDataSyncBehavior> {
  public:
    static constexpr float TIME_SYNC_USER_DATA = 5;  // seconds between two syncs

    static bool CheckIsLogined();       // on the game server, not on the social network
    static bool IsServerSaveOffered();  // the server's offer of another saved game is still open

    // Syncs, after a login if necessary. Called when the game starts, and when a new player accepts the privacy policy.
    // Doesn't log in while the player must still accept it.
    void Begin();
    void DoRelogin();  // with the account of the social network if there is one, otherwise by device; then syncs
    void StartInvokeSyncData();  // syncs now, and then every TIME_SYNC_USER_DATA seconds
    void StopInvokeSyncData();
    // The player or the connection is back: ends the pause after a failure, and asks the server whether the player has
    // continued on another device, before they change the older game here.
    void RetryNow();
    void OnTouch();  // asks the same if this is the first touch for a minute
    // The player leaves the game and may continue on another device at once: sends new progress without waiting for the
    // next sync, but not while the server fails.
    void SendProgressNow();
    void SendBeforeQuit();  // the same, and waits until the server has the progress, but at most a second
    void Stop();            // until the next Begin or DoRelogin; pending responses are ignored
    bool IsRequestPending() const { return inFlight.has_value(); }
    bool IsLoginPending() const { return IsRequestPending() && !CheckIsLogined(); }
    // Call this when the player's account changes, or when they have chosen between two saved games. Responses to
    // earlier requests are then ignored, and the next sync sends everything.
    void StartNewSession();

    void OnEnable() override;

  private:
    float NextPause();                        // seconds until the next attempt after a failure
    void RetryLoginLater(float seconds = 0);  // at least 15
    void SendLogin(bool byName, std::function<void(const ServerReply&)> onReply);
    void OnLogin(const ServerReply& reply, bool byName);  // byName: with the account's name, not by device
    void AskForNewerSave();                               // at most once a minute
    bool CanSync() const;
    bool IsServerFailing() const { return pauseSeconds > TIME_SYNC_USER_DATA; }
    bool MustSendProgress() const;
    void DoSyncUserData();
    void OnSynced(const ServerReply& reply);
    void RequeueUnsent();
    void ApplyServerFlags(const ServerReply& reply);  // does what the server asks for, such as a new login
    void OfferServerSave(const ServerReply& reply);
    void MarkSynced(const std::string& timestamp, const std::string& hash);
    // Wraps a callback so that it isn't called for requests from before the last StartNewSession.
    std::function<void(const ServerReply&)> IfSameSession(std::function<void(const ServerReply&)> onReply);

    bool mustSendAll = true;  // the server may lack something, for example after a failure
    // The changes that the current request sends (empty during a login); nullopt if no request is pending.
    std::optional<UserDataSyncTaskState> inFlight;
    float pauseSeconds = TIME_SYNC_USER_DATA;  // the longest pause after the next failure
    std::string sentHash;                      // hash of the progress when the last sync was sent
    int session = 0;                           // increases with each StartNewSession
    DateTime lastRequest;                      // when the last login or sync was sent
    double lastTouch = 0;                      // Stage::realTime
};
