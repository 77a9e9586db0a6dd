/*
 * Treats the player as logged in while a social id is stored on the device; logging in, renewing
 * and undoing a login work on that id and the keys stored with it. Friends come in two steps: the
 * network lists people, then the game server is asked about their ids, and its answer fills
 * `friends`. Callers that need the network's list share one request through `waitingForFriends`.
 * The login gift is tracked by two stored marks, one for due and one for taken, so granting it
 * doesn't depend on the session in which the login happened.
 */
#include "social/MyFacebookUtil.h"

#include <algorithm>
#include <optional>
#include <string>
#include <utility>

#include "platform/storage/KeyValueStore.h"
#include "social/CloudProgress.h"
#include "social/GameServer.h"
#include "social/UserDataSyncBehavior.h"
#include "state/CleanName.h"
#include "state/ConnectDB.h"
#include "state/GameSetting.h"
#include "state/ImmortalHeart.h"
#include "state/NotificationCenter.h"
#include "state/UserDataSyncTask.h"
#include "state/UserDataUtils.h"

REGISTER_COMPONENT(MyFacebookUtil);

namespace {
constexpr const char* GiftDueKey = "LoginGiftDue";

// Gives the ids as the text of a JSON list, the form in which both friend requests below send
// them. Without people, it is an empty list.
std::string IdList(const std::vector<Person>& people) {
    Json::List ids;
    for (const Person& person : people) ids.emplace_back(person.id);
    return Json(ids).Serialize();
}
}

// The stored id decides, not the network's own session. So a player whose session has expired
// still counts as logged in, and RenewLogin() relies on that difference.
bool MyFacebookUtil::IsLoginFB() { return TheSocialNetwork() && !Storage().GetString(SocialIdKey).empty(); }

void MyFacebookUtil::DoLoginFB(std::function<void(bool)> callback) {
    if (!TheSocialNetwork()) return callback(false);
    TheSocialNetwork()->LogIn([self = Ref(this), callback](std::optional<Person> player) {
        // An empty id counts as a failure, because IsLoginFB() would read it as logged out. The
        // callback also gets false if this object is gone by then.
        if (!self || !player || player->id.empty()) return callback(false);
        Storage().Batch([&] {
            std::string name = CleanName(player->name);
            // Must be compared before SocialIdKey is overwritten below. Logging in again with the
            // same id leaves the unsynced mark as it was.
            const bool isRenewal = player->id == Storage().GetString(SocialIdKey);  // see RenewLogin()
            if (!isRenewal) Storage().SetInt(UnsyncedLoginKey, 1);
            Storage().SetString(SocialIdKey, player->id);
            Storage().SetString(SocialNameKey, name);
            UserDataUtils::SetString(ServerUserNameKey, player->id);  // the user name on the game server
            UserDataUtils::SetString(SyncedSocialNameKey, name);  // the only one of these values that is synced
        });
        // Follows the batch, so that the sync and whoever gets the notification find the new id
        // and names in storage.
        if (auto sync = UserDataSyncBehavior::Instance()) sync->DoRelogin();
        NotificationCenter.PostNotification("FacebookLoginSuccess");
        callback(true);
    });
}

void MyFacebookUtil::RenewLogin() {
    // If the renewal fails, the stored login stays as it is.
    if (IsLoginFB() && !TheSocialNetwork()->IsLoggedIn()) DoLoginFB([](bool) {});
}

bool MyFacebookUtil::IsLoginUnsynced() { return Storage().HasKey(UnsyncedLoginKey); }

void MyFacebookUtil::UndoLogin() {
    if (auto sync = UserDataSyncBehavior::Instance()) sync->StartNewSession();
    Storage().Batch([] {
        // GiftDueKey goes too, so that the next start grants no gift for a login that was undone.
        for (const char* key : {SocialIdKey, SocialNameKey, GiftDueKey, ServerPlayerIdKey, LoginTypeKey})
            Storage().DeleteKey(key);
        for (const char* key : {ServerUserNameKey, SyncedSocialNameKey}) UserDataUtils::DeleteKey(key);
        DeleteOfferedSave();  // the saved game that the server offered after the login
    });
    Storage().Flush();
}

void MyFacebookUtil::ListFriends(OnFriendsListed callback) {
    if (!IsLoginFB()) return;
    waitingForFriends.push_back(std::move(callback));
    // The size is 1 only if nobody was waiting before. A second caller joins the queue and gets
    // the same answer.
    if (waitingForFriends.size() == 1) RequestFriends();
}

void MyFacebookUtil::RequestFriends() {
    constexpr float RetrySeconds = 15;
    // Also reached from the retry below: if the player has logged out meanwhile, the waiting
    // callbacks are dropped without being called.
    if (!IsLoginFB()) return waitingForFriends.clear();
    TheSocialNetwork()->ListFriends([self = Ref(this)](const std::optional<std::vector<Person>>& people) {
        if (!self) return;
        // No value means that the request failed; an empty list is a valid answer. The queue stays
        // filled until the retry, so new callers don't start a second request.
        if (!people)
            return self->After(RealSeconds(RetrySeconds), "friends", [self] { self->RequestFriends(); });
        // The queue is emptied before the callbacks run, so one that calls ListFriends() again
        // starts a new request and doesn't change the list being looped over.
        for (const auto& callback : std::exchange(self->waitingForFriends, {})) callback(*people);
    });
}

void MyFacebookUtil::DoGetFriendsInfo(std::function<void(bool)> callback) {
    ListFriends([this, callback](const std::vector<Person>& people) {
        // `people` is copied into the handler, because the reply comes after the reference has
        // ended. On failure, `friends` keeps its previous content.
        auto onReply = [this, people, callback](const ServerReply& reply) {
            if (!reply.ok) return callback ? callback(false) : void();
            friends.clear();
            for (auto& [key, value] : reply.data.Fields()) {
                Json record = value.IsObject() ? value : Json::Parse(value.Text());  // an object, or its JSON text
                // The user name on the game server is the social id, as DoLoginFB() stores it, so
                // it links a record to a person.
                auto person = std::ranges::find(people, record["username"].Text(), &Person::id);
                std::string level = record["level"].Text();
                int serverId = static_cast<int>(record["id"].Int());
                if (person == people.end() || serverId <= 0) continue;  // unreadable, or not a friend
                // substr(1) drops the letter and would throw on an empty text, hence the test.
                BestLevel best =
                    BestLevel::Parse(level.empty() ? "" : level.substr(1));  // "L83-2": level 83, star 2
                friends.push_back({{person->id, CleanNameOrChef(person->name), person->photo}, serverId, best});
            }
            if (callback) callback(true);
        };
        GameServer::Send(*this, "user_info_get_list_facebook", {{"user_fb_ids", IdList(people)}}, onReply);
    });
}

void MyFacebookUtil::AddFriendsToServer() {
    ListFriends([this](const std::vector<Person>& people) {
        GameServer::Send(*this, "friend_add_facebook_friends", {{"friend_fb_ids", IdList(people)}},
                         [](const ServerReply&) {});
    });
}

// Returns how many minutes of unlimited hearts to grant. If hearts are already unlimited, the current period starts
// again at its full length. If the gift is longer than that period, the gift's minutes are added.
static int GiftMinutes() {
    int giftMinutes = GameSetting.FB_RewardHeart;
    int runningMinutes = HeartMinutesToGrant(0);  // the whole period, not the time left; 0 if there is none
    // With a gift of 60 minutes: no period gives 60, a period of 30 gives 90, and one of 120 gives
    // 120.
    return runningMinutes < giftMinutes ? giftMinutes + runningMinutes : runningMinutes;
}

bool MyFacebookUtil::AddLoginGift(PendingRewards& gift) {
    if (Storage().HasKey(GiftTakenKey)) return false;
    ConnectDB.LoadRewardLoginFB();  // sets FB_RewardGem and FB_RewardHeart
    Storage().Batch([&] {
        gift.Add({.gems = GameSetting.FB_RewardGem, .heartMinutes = GiftMinutes(), .reason = "REWARD_LOGINFB"});
        UserDataUtils::SetString(GiftTakenKey, "ok");
    });
    return true;
}

void MyFacebookUtil::MarkLoginGiftDue() { Storage().SetInt(GiftDueKey, 1); }

void MyFacebookUtil::GrantDueLoginGift() {
    // The due mark is removed even if AddLoginGift() finds that the gift was already taken; then
    // `gift` stays empty. It is destroyed at the end of the lambda, so the reward is granted
    // within the same batch.
    if (!Storage().HasKey(GiftDueKey)) return;
    Storage().Batch([] {
        Storage().DeleteKey(GiftDueKey);
        PendingRewards gift;  // its destructor grants the gift
        AddLoginGift(gift);
    });
}
