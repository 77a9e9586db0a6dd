// Keeps the game server's copy of the player's progress up to date, a few seconds behind: logs in, sends everything once,
// then only changes. One request runs at a time, and what did not arrive is sent again, so a bad connection loses nothing.
//
// If another device has gone on playing with the same progress, the server offers that version. It is stored for the player
// to choose from, and nothing is sent before the choice; see CloudProgress.h. The player isn't asked if nothing can be lost:
// both sides hold the same, or one still holds what they last agreed on (SharedProgress.h) and the other is simply ahead.
#pragma once
#include <optional>

#include "social/GameServer.h"
#include "state/Singleton.h"
#include "state/UserDataSyncTask.h"

class UserDataSyncBehavior : public Singleton<UserDataSyncBehavior> {
  public:
    static constexpr float TIME_SYNC_USER_DATA = 5;

    static bool CheckIsLogined();
    static bool IsChoicePending();

    void Begin();      // at the start of the game: syncs, after a login if necessary
    void DoRelogin();  // by the name in the social network if there is one, otherwise by device; then syncs
    void StartInvokeSyncData();
    void StopInvokeSyncData();
    void Stop();  // until the next Begin; pending responses are ignored
    bool IsRequestPending() const { return inFlight.has_value(); }
    // After a change of player or progress: pending responses belong to the old one and are ignored.
    void StartNewSession();

    void OnEnable() override;

  private:
    void RetryLoginLater();
    void OnLogin(const ServerReply& reply, bool byName);
    void DoSyncUserData();
    void OnSynced(const ServerReply& reply);
    void RequeueUnsent();
    void ApplyServerFlags(const ServerReply& reply);
    void KeepForChoice(const ServerReply& reply, bool asksPlayer);
    void MarkSynced(const std::string& stamp, const std::string& content);
    std::function<void(const ServerReply&)> IfSameSession(std::function<void(const ServerReply&)> then);

    bool mustSendAll = true;  // the server may lack something: at the start, and after a failure
    std::optional<UserDataSyncTaskState> inFlight;  // the changes in the current request
    std::string sentContent;                        // the progress when that request was sent, as a hash
    int session = 0;
};
