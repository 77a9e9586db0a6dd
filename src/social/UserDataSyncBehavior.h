// Keeps the game server's copy of the player's progress a few seconds behind him: logs him in, sends everything once, then
// what changes. One request is under way at a time, and what did not arrive is sent again, so a bad line loses nothing.
//
// When another device has cooked on with the same progress, the server offers that one. It is stored for the player to
// choose from, and nothing is sent until he has chosen; see CloudProgress.h. Nobody is asked where there is nothing to lose:
// both hold the same, or one of them still what both held last (SharedProgress.h), so that the other is simply ahead.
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

    void Begin();      // with the game: syncs who is logged in, logs in who is not
    void DoRelogin();  // by the name of the social network if there is one, else by the device; then it syncs
    void StartInvokeSyncData();
    void StopInvokeSyncData();
    void Rest();  // until the next Begin; answers still on their way change nothing
    bool IsAsking() const { return underWay.has_value(); }
    // After a change of player or progress: answers still on their way belong to the old one.
    void BeginNewRound();

    void OnEnable() override;

  private:
    void LoginAgainLater();
    void LoggedIn(const ServerReply& reply, bool byName);
    void DoSyncUserData();
    void Synced(const ServerReply& reply);
    void TakeBack();
    void Obey(const ServerReply& reply);
    void KeepForChoice(const ServerReply& reply, bool asksPlayer);
    void NoteShared(const std::string& stamp, const std::string& content);
    std::function<void(const ServerReply&)> InThisRound(std::function<void(const ServerReply&)> then);

    bool sendsAll = true;  // the server may lack something: at the start, and after a failure
    std::optional<UserDataSyncTaskState> underWay;  // the changes that the running request brings
    std::string sent;                               // what the device held when it asked
    int round = 0;
};
