// Friends: hearts sent and received, and the list of the best chefs.
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "app/LevelSetup.h"
#include "platform/base/Json.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Text.h"
#include "social/FriendsItem.h"
#include "social/GameServer.h"
#include "social/HeartMail.h"
#include "social/HighScores.h"
#include "social/MyFacebookUtil.h"
#include "social/TestFriends.h"
#include "state/Restaurants.h"
#include "support/Devices.h"
#include "support/PlaySession.h"
#include "support/SaveScreenshot.h"
#include "support/SkipMapTutorials.h"
#include "worldmap/DragSelectLevel.h"
#include "worldmap/ManageLevel.h"

namespace {
// A social network whose responses the test controls.
struct Network : SocialNetwork {
    // Stands for what the network has stored: a message stays here until its deletion has
    // succeeded, and each response delivers a copy.
    std::vector<FriendMessage> inbox;
    // Deletions wait here until FinishDeletions, so a test decides when they end and whether they
    // succeed.
    std::vector<std::function<void(bool)>> deletions;
    std::vector<std::string> delivered;  // the recipients that the network reports as reached, unless isSlow
    std::vector<std::string> sent, titles;  // recipients and titles of all messages
    std::vector<Person> people;
    std::function<void()> pendingSend, pendingInbox;  // the latest responses, while the connection is slow
    bool isSlow = false, isInboxSlow = false, isLoggedIn = true, canListFriends = true;
    int loginRequests = 0;

    // Succeeds at once with the stored id. The counter lets tests tell a renewed login from one
    // that was still valid.
    void LogIn(std::function<void(std::optional<Person>)> callback) override {
        ++loginRequests;
        callback(Person{Storage().GetString("fb_id"), "Noah"});
    }
    bool IsLoggedIn() override { return isLoggedIn; }
    // nullopt stands for a failed request, which is not the same as a player without friends.
    void ListFriends(std::function<void(std::optional<std::vector<Person>>)> callback) override {
        callback(canListFriends ? std::optional(people) : std::nullopt);
    }
    // Messages are recorded before any response, so tests can count them while the connection is
    // slow. A slow response reports all recipients as reached; a fast one reports `delivered`,
    // which means nobody unless the test fills it.
    void SendMessage(const std::vector<std::string>& to, const std::string& title, const std::string&,
                     const std::string&, std::function<void(std::vector<std::string>)> callback) override {
        titles.push_back(title);
        sent.insert(sent.end(), to.begin(), to.end());
        // Captures by value, because the caller's list of recipients may be gone when the test
        // finally calls this.
        if (isSlow) pendingSend = [=] { callback(to); };
        else callback(delivered);
    }
    void ReadInbox(std::function<void(std::optional<std::vector<FriendMessage>>)> callback) override {
        // Captures the network itself, so the late response contains the inbox as it is on
        // delivery and not as it was on request.
        if (isInboxSlow) pendingInbox = [=, this] { callback(inbox); };
        else callback(inbox);
    }
    // The message disappears from the inbox just before the callback reports success. After a
    // failure it stays and can be tried again.
    void DeleteMessage(const std::string& messageId, std::function<void(bool)> callback) override {
        deletions.push_back([=, this](bool isDeleted) {
            if (isDeleted) std::erase_if(inbox, [&](auto& received) { return received.id == messageId; });
            callback(isDeleted);
        });
    }
    void FinishDeletions(bool areDeleted) {
        // Empties the list before calling anything: a callback may start another deletion, which
        // would otherwise grow the vector during the loop. Such a deletion waits for the next
        // call.
        for (auto& finish : std::exchange(deletions, {})) finish(areDeleted);
    }
};

// The global pointer owns the network, so the reference is valid until that pointer is replaced.
// The fixtures reset it in their destructors.
Network& UseNetwork() {
    auto network = std::make_unique<Network>();
    Network& result = *network;
    TheSocialNetwork() = std::move(network);
    return result;
}

// The inbox starts with four gifts, one damaged message and two requests, and has been requested
// once before each test begins. The members at the end are initialized before the constructor's
// body, so `network` can be filled there.
struct Hearts : testing::Test {
    Hearts() {
        // Has to precede Load, because the mail of a player who isn't logged in stays empty.
        Storage().SetString("fb_id", "me");
        for (int i = 1; i <= 4; ++i) AddMessage("gift-" + std::to_string(i), R"({"type":"send_lives"})");
        AddMessage("broken", "{\"type");
        AddMessage("ask-1", R"({"type":"ask_lives"})");
        AddMessage("ask-2", R"({"type":"ask_lives"})");
        mail->Load();
    }
    ~Hearts() override { TheSocialNetwork() = nullptr; }
    void AddMessage(const std::string& id, const std::string& data) {
        network->inbox.push_back({id, {"friend of " + id, "<size=90>Ann"}, data});  // markup in a name is removed
    }
    // Declared first, so that it exists before the network and the mail and is destroyed after
    // them.
    Playthrough play{{}};
    Network* network = &UseNetwork();
    Ref<HeartMail> mail = HeartMail::Instance();
};
}  // namespace

TEST_F(Hearts, EachGiftCountsOnce) {
    // Seven messages were added, and the damaged one is left out.
    EXPECT_EQ(mail->Messages().size(), 6u) << "a damaged message should not hide the others";
    EXPECT_EQ(mail->Messages()[0].from.name, "Ann");
    EXPECT_FALSE(mail->Messages()[0].isGift) << "friends' requests should come before their gifts";
    GameConstan.SetHeart(1);
    mail->Accept("gift-1");
    // A second tap before the deletion is confirmed must not count the gift twice.
    mail->Accept("gift-1");
    EXPECT_EQ(GameConstan.GetHeart(), 1)
        << "the heart should not arrive before the network has deleted the message";
    network->FinishDeletions(true);
    EXPECT_EQ(GameConstan.GetHeart(), 2);
    mail->Accept("gift-2");
    // A failed deletion brings no heart but must release the gift, or the second attempt below
    // would be ignored.
    network->FinishDeletions(false);
    EXPECT_EQ(GameConstan.GetHeart(), 2);
    mail->Accept("gift-2");
    network->FinishDeletions(true);
    EXPECT_EQ(GameConstan.GetHeart(), 3);
}

TEST_F(Hearts, MessagesCanArriveAfterTheListHasClosed) {
    OpenPopup("friends");
    play.Advance(1s);
    TopPopup()->HidePopup();
    play.Advance(1s);
    // An empty inbox makes the result of the new request visible, since the list had six messages
    // before.
    network->inbox.clear();
    mail->Load();
    EXPECT_TRUE(mail->Messages().empty());
}

TEST_F(Hearts, AcceptsOnlyAsManyHeartsAsFit) {
    GameConstan.SetHeart(3);
    mail->AcceptAll();
    // The two gifts accepted above are still waiting for their deletion. If they weren't counted,
    // this call would accept the other two as well, although 3 + 2 hearts are the limit.
    mail->AcceptAll();
    network->FinishDeletions(true);
    EXPECT_EQ(GameConstan.GetHeart(), 5);  // a player can't have more
    EXPECT_EQ(mail->GiftCount(), 2);
    GameConstan.SetHeart(0);
    // Two of the four gifts are left, so 0 + 2 = 2. A higher number would mean that requests were
    // counted as gifts.
    mail->AcceptAll();
    network->FinishDeletions(true);
    EXPECT_EQ(GameConstan.GetHeart(), 2) << "friends' requests are no gifts";
}

TEST_F(Hearts, RequestsDisappearOnceTheHeartIsSent) {
    // Both friends get a message, but only one is reported as reached. The other's request has to
    // stay in the list, and that friend can still be sent a heart.
    network->delivered = {"friend of ask-2"};
    mail->AnswerAll();
    network->FinishDeletions(true);
    EXPECT_EQ(network->sent.size(), 2u);
    EXPECT_EQ(mail->RequestCount(), 1);
    EXPECT_FALSE(HeartMail::CanSendTo("friend of ask-2", /*isRequest=*/false));
    EXPECT_TRUE(HeartMail::CanSendTo("friend of ask-1", /*isRequest=*/false));
    // A friend who has received a heart can get the next one a day later.
    play.now = play.now + 24 * 60 * 60;
    EXPECT_TRUE(HeartMail::CanSendTo("friend of ask-2", /*isRequest=*/false));
    mail->SendTo({"Ann"}, /*isRequest=*/true);
    // One title for each call: AnswerAll reaches both friends with a single message.
    EXPECT_EQ(network->titles, (std::vector<std::string>{"Send for Lives!", "Ask for Lives!"}));
}

TEST_F(Hearts, LateMessagesAreIgnoredAfterLoggingOut) {
    network->isInboxSlow = true;
    mail->Load();
    Storage().DeleteKey("fb_id");
    mail->Load();
    // This response was requested while the player was still logged in. It must not fill the list
    // again for someone who has left.
    network->pendingInbox();
    EXPECT_TRUE(mail->Messages().empty());
}

// The list of the best chefs also contains the goal of the level, as if it were a player.
TEST(BestChefs, TheGoalRanksBelowBetterAndEqualScores) {
    constexpr int Goal = DataScore::TopChefId;
    struct Case {
        std::vector<DataScore> best;  // player, score, rank
        int goalScore;
        std::vector<std::pair<int, int>> rows;  // player, rank
    };
    constexpr int Player = 9, MaxRows = 5;
    std::vector<DataScore> twoScores{{7, 300, 1}, {Player, 120, 2}}, twentyScores;
    // Player i has 1000 - i points: 999, 998, 997 and so on, with the ranks 1, 2, 3.
    for (int i = 1; i <= 20; ++i) twentyScores.push_back({i, 1000 - i, i});
    // In the last case, the goal of 998 equals the score of player 2 and comes third, so everyone
    // after it moves down by one and player 9 gets rank 10. Of the five rows, the last goes to the
    // player, who would otherwise be missing from the list.
    for (auto& [best, goalScore, rows] :
         {Case{twoScores, 200, {{7, 1}, {Goal, 2}, {Player, 3}}},
          Case{twoScores, 100, {{7, 1}, {Player, 2}, {Goal, 3}}},
          Case{twoScores, 400, {{Goal, 1}, {7, 2}, {Player, 3}}},
          Case{{{Player, 50, 1}}, 60, {{Goal, 1}, {Player, 2}}},
          Case{twentyScores, 998, {{1, 1}, {2, 2}, {Goal, 3}, {3, 4}, {Player, 10}}}}) {
        std::vector<std::pair<int, int>> shown;
        for (const DataScore& row : WithTopChef(best, goalScore, Player, MaxRows))
            shown.emplace_back(row.id, row.rank);
        // The goal score differs in all cases, so it is enough to identify the one that failed.
        EXPECT_EQ(shown, rows) << goalScore;
    }
}

namespace {
struct FriendsOnScreen : Devices {
    ~FriendsOnScreen() override { TheSocialNetwork() = nullptr; }
    // Starts the game on the map at level 20 with the dialogs of a new player out of the way. A
    // network has to be set before this call if the friends' tab should appear. The ASSERT inside
    // leaves only this function, so a test continues even if the map didn't open.
    void OpenMap(const char* username = "") {  // "": not logged in
        SwitchTo("tablet");
        Storage().SetString("fb_id", username);
        Storage().SetString("fb_name", username);
        UserDataUtils::SetInt("FirstInteraction", 1);  // has accepted the privacy policy
        UserDataUtils::SetInt("Levels1", 20);          // the current level in world 1
        SkipMapTutorials();
        UserDataUtils::SetString("MAX_LEVEL", "20-1");
        UserDataUtils::SetString("TimeLogin", play.now.ToString());  // today's gift has been taken
        TheStage().Open("Loading");
        ASSERT_TRUE(session.WaitForScene("Map1"));
        play.Advance(2s);
    }
    // Refers to `play` from the base class, which is constructed earlier.
    PlaySession session{play};
};
}  // namespace

TEST_F(FriendsOnScreen, TheFriendsTabIsHiddenWithoutANetwork) {
    OpenMap();
    EXPECT_FALSE(play.IsShown("tab-friends"));
}

TEST_F(FriendsOnScreen, FriendsAreListedAndExchangeHearts) {
    UseTestFriends();
    OpenMap("noah");
    MyFacebookUtil::Instance()->DoGetFriendsInfo();
    play.Advance(1s);
    EXPECT_EQ(MyFacebookUtil::Instance()->friends.size(), 5u);
    // Two hearts leave room for three: one from the single gift below, the others from the button
    // that accepts everything.
    GameConstan.SetHeart(2);
    ASSERT_TRUE(play.IsShown("tab-friends"));
    // Popups can lie on top of each other and would catch the taps. Each gets a second to close
    // before the next one is looked up.
    for (UIPopup* open = TopPopup(); open; open = TopPopup()) {
        open->HidePopup();
        play.Advance(1s);
    }
    play.Tap("tab-friends");
    ASSERT_TRUE(session.WaitFor("button-send"));
    SaveScreenshot("friends");
    EXPECT_FALSE(play.Find<Button>("button-send")->interactable)
        << "the button should be disabled while no friend is selected";
    play.Tap("button-all");
    play.Tap("button-send");
    play.Advance(0.5s);
    SaveScreenshot("sent");
    EXPECT_EQ(play.Find<Text>("note/words")->PlainText(), Translate("FriendsSent"));
    EXPECT_FALSE(HeartMail::CanSendTo("lina", /*isRequest=*/false));
    EXPECT_TRUE(play.IsShown("friend/sent"));
    play.Tap("tab-ask");
    EXPECT_FALSE(play.IsShown("note")) << "the tooltip should disappear when the player changes tabs";
    play.Advance(0.5s);
    SaveScreenshot("ask");
    play.Tap("button-all");
    play.Tap("button-send");
    play.Tap("tab-inbox");
    play.Advance(0.5s);
    SaveScreenshot("inbox");
    // Noted before the taps, because the test friends decide how many requests there are.
    const int requests = HeartMail::Instance()->RequestCount();
    for (const char* row : {"gift", "ask"}) {
        play.Tap(std::string(row) + "/button");
        play.Advance(0.5s);
    }
    // Only the gift brings a heart. Answering the request costs none and removes it from the list.
    EXPECT_EQ(GameConstan.GetHeart(), 3);
    EXPECT_EQ(HeartMail::Instance()->RequestCount(), requests - 1);
    play.Tap("button-accept-all");
    play.Advance(0.5s);
    EXPECT_EQ(GameConstan.GetHeart(), 5);
    SaveScreenshot("accepted");
}

TEST_F(FriendsOnScreen, SaysThatTheGameServerIsDown) {
    UseTestFriends();
    // Replaces all responses of the game server, while the social network continues to work. The
    // popup has to tell the two apart.
    server.overrideResponse = [](const HttpServer::Request&) { return HttpResponse{500, "", ""}; };
    OpenMap("noah");
    for (bool isServerDown : {true, false}) {
        // The message must go away when the popup is opened again with a working server, without a
        // restart of the game.
        if (!isServerDown) server.overrideResponse = nullptr;
        OpenPopup("friends");
        play.Advance(2s);
        EXPECT_EQ(play.IsShown("friends/away"), isServerDown);
        SaveScreenshot(isServerDown ? "away" : "back");
        play.Find("friends")->Get<UIPopup>()->HidePopup();
        play.Advance(1s);
    }
}

TEST_F(FriendsOnScreen, QuickTapsSendOnlyOneMessage) {
    Network& network = UseNetwork();
    network.people = {{"lina", "Lina"}, {"tom", "Tom"}};
    // The first message is still unanswered when the second tap comes, which is the moment when a
    // duplicate could be sent.
    network.isSlow = true;
    OpenMap("noah");
    for (UIPopup* open = TopPopup(); open; open = TopPopup()) {
        open->HidePopup();
        play.Advance(1s);
    }
    play.Tap("tab-friends");
    ASSERT_TRUE(session.WaitFor("button-send"));
    play.Tap("button-all");
    play.Tap("button-send");
    play.Tap("button-send");
    EXPECT_EQ(network.sent, (std::vector<std::string>{"lina", "tom"}));
    play.Tap("tab-ask");
    // The friends were ticked on the other tab, and that selection must not carry over to
    // requests.
    play.Tap("button-send");
    EXPECT_EQ(network.sent.size(), 2u) << "nothing should be sent while no friend is selected on this tab";
    play.Tap("tab-inbox");
    // The response arrives while another tab is open. It must be recorded, as checked at the end,
    // but must not bring the button of the first tab back.
    network.pendingSend();
    play.Advance(1s);
    EXPECT_TRUE(play.IsShown("button-accept-all"));
    for (const char* button : {"button-accept-all", "button-help-all"})
        EXPECT_FALSE(play.Find<Button>(button)->interactable)
            << "the button should be disabled while the inbox is empty";
    EXPECT_FALSE(play.IsShown("button-send"));
    EXPECT_FALSE(HeartMail::CanSendTo("lina", /*isRequest=*/false));
    // Hearts and requests have separate limits, so a heart sent to lina doesn't prevent asking her
    // for one.
    EXPECT_TRUE(HeartMail::CanSendTo("lina", /*isRequest=*/true));
}

TEST_F(FriendsOnScreen, AnExpiredLoginIsRenewedAtTheStart) {
    Network& network = UseNetwork();
    for (bool isExpired : {false, true}) {
        network.isLoggedIn = !isExpired;
        OpenMap("noah");
        // Both rounds use the same network, so the counter goes from 0 to 1: a valid login is left
        // alone, an expired one is renewed once.
        EXPECT_EQ(network.loginRequests, isExpired);
    }
    MyFacebookUtil::Instance()->RenewLogin();
    EXPECT_FALSE(MyFacebookUtil::IsLoginUnsynced())
        << "a renewed login is not a new one that could be undone";
}

TEST_F(FriendsOnScreen, FriendsAreLoadedOnceTheNetworkCanListThem) {
    Network& network = UseNetwork();
    network.canListFriends = false;
    OpenMap("noah");
    bool areLoaded = false;
    // The test asks just once. The callback may report success only after the game itself has
    // tried again, within the 15 seconds below.
    MyFacebookUtil::Instance()->DoGetFriendsInfo([&](bool succeeded) { areLoaded = succeeded; });
    play.Advance(2s);
    EXPECT_FALSE(areLoaded);
    network.canListFriends = true;
    play.Advance(15s);
    EXPECT_TRUE(areLoaded);
}

TEST_F(FriendsOnScreen, FriendsAppearAmongTheBestChefs) {
    UseTestFriends();
    OpenMap();
    int sentScores = 0;
    server.overrideResponse = [&](const HttpServer::Request& request) {
        // Adds 1 for each request that submits a score and 0 for others.
        sentScores += request.path.ends_with("highscore_level_add");
        return std::optional<HttpResponse>();  // the server responds as usual
    };
    ASSERT_TRUE(LoadLevel(/*restaurant=*/1, /*level=*/8, /*rank=*/1));
    TheStage().Open("Donut");
    ASSERT_TRUE(play.AdvanceUntil([] { return GameSetting.isStartGame; }, 20s));
    OpenPopup("win");
    play.Advance(4s);
    // The same win screen is refreshed twice, first without a login and then with one, when the
    // five rows appear.
    for (bool isLoggedIn : {false, true}) {
        if (isLoggedIn) Storage().SetString("fb_id", "noah");
        OpenPopup("no-internet")->HidePopup();  // the win screen refreshes the list when a screen above it closes
        play.Advance(2s);
        SaveScreenshot("win");
        EXPECT_EQ(play.IsShown("score-list/logged-out"), !isLoggedIn);
        Node* list = play.Find("score-list");
        ASSERT_TRUE(list);
        EXPECT_EQ(list->GetAll<FriendsItem>().size(), isLoggedIn ? 5u : 0u);
        // The list is requested again after the login, but the user id is unchanged, so the score
        // must not be submitted a second time.
        EXPECT_EQ(sentScores, 1) << "the score should be sent only once for a player";
    }
    // The score also counts for an account that the player logs in to afterwards.
    const int64_t account = server.Players().Add("", "ella").id;
    GameSetting.Current_Coins = 250;  // the score in this level
    // Logging out first separates ella from the player before. The new user id then makes the game
    // submit the score again, this time for her account.
    for (const char* username : {"", "ella"}) {
        Storage().SetString("fb_id", username);
        if (*username) Storage().SetInt("SYNC_USER_ID", static_cast<int>(account));
        OpenPopup("no-internet")->HidePopup();
        play.Advance(2s);
    }
    // "1-8-1": restaurant, level and star.
    EXPECT_EQ(server.Players().RecordScore(account, "1-8-1", /*score=*/0), 250)
        << "a score of 0 should change nothing and return the best one";
}

TEST_F(FriendsOnScreen, FriendsWhoPlayAreRankedByTheirOwnScores) {
    UseTestFriends();
    std::vector<std::pair<int64_t, int64_t>> best;  // player id, score; in the end, the list that noah gets
    // ella comes first, so that her score is on the server when noah asks for the list.
    for (auto [name, score] : {std::pair{"ella", "900"}, {"noah", "500"}}) {
        SwitchTo(name);
        Storage().SetString("fb_id", name);
        Storage().SetString("SYNC_USERNAME", name);
        UserDataUtils::SetInt("Levels1", 4);
        Sync();
        // Looked up in each round, because SwitchTo restarts the game.
        auto& sender = *UserDataSyncBehavior::Instance();
        const std::map<std::string, std::string> level{
            {"rest_id", "1"}, {"tier", "1"}, {"level", "3"}, {"score", score}, {"login_type", "1"}};
        GameServer::Send(sender, "highscore_level_add", level, [](const ServerReply&) {});
        play.Advance(1s);
        // Drops ella's list, so the check below sees the one that noah received.
        best.clear();
        GameServer::Send(sender, "highscore_level_get_friend", level, [&](const ServerReply& reply) {
            for (const Json& row : reply.data.Items()) best.emplace_back(row["id"].Int(), row["score"].Int());
        });
        play.Advance(1s);
    }
    EXPECT_TRUE(std::ranges::count(best, std::pair{server.Players().FindByName("ella")->id, int64_t{900}}));
}

TEST_F(FriendsOnScreen, PlayersOfTwoGamesSendEachOtherHearts) {
    UseTestFriends();
    using Inbox = std::set<std::pair<std::string, bool>>;  // sender; true for a heart, false for a request
    // Loads the inbox after the sync, when the server knows the player. A set makes the comparison
    // independent of the order of the messages.
    auto startOn = [&](const char* device, const char* username) {  // returns the player's inbox
        SwitchTo(device);
        Storage().SetString("fb_id", username);
        Storage().SetString("SYNC_USERNAME", username);
        Sync();
        HeartMail::Instance()->Load();
        play.Advance(1s);
        Inbox inbox;
        for (const HeartMessage& message : HeartMail::Instance()->Messages())
            inbox.emplace(message.from.id, message.isGift);
        return inbox;
    };
    // The test friends add these two messages to the inbox of any player here, in addition to
    // those of real players.
    const Inbox invented{{"amara", false}, {"tom", true}};
    // ella has to exist on the server before noah can send her anything.
    startOn("ella's computer", "ella");
    startOn("noah's computer", "noah");
    for (bool isRequest : {false, true}) {
        HeartMail::Instance()->SendTo({"ella"}, isRequest);
        play.Advance(1s);
    }
    EXPECT_EQ(HeartMail::Instance()->Messages().size(), invented.size())
        << "a real friend answers by herself";

    EXPECT_EQ(startOn("ella's computer", "ella"),
              (Inbox{{"amara", false}, {"tom", true}, {"noah", false}, {"noah", true}}));
    GameConstan.SetHeart(1);
    HeartMail::Instance()->AcceptAll();
    HeartMail::Instance()->AnswerAll();
    play.Advance(1s);
    // 1 + 2 = 3: one heart from the invented tom and one from noah.
    EXPECT_EQ(GameConstan.GetHeart(), 3);
    // What ella accepted and answered on the computer is gone from the server, so her phone shows
    // just the invented messages.
    EXPECT_EQ(startOn("ella's phone", "ella"), invented) << "each heart should count on one device only";
    // AnswerAll has answered noah's request with a heart, while accepting his gift sends nothing
    // back.
    EXPECT_EQ(startOn("noah's computer", "noah"), (Inbox{{"amara", false}, {"tom", true}, {"ella", true}}));
}

TEST_F(FriendsOnScreen, SaysThatNobodyWasReached) {
    Network& network = UseNetwork();
    // `delivered` stays empty, so the network accepts the message but reports that it reached
    // nobody.
    network.people = {{"lina", "Lina"}};
    OpenMap("noah");
    OpenPopup("friends");
    ASSERT_TRUE(session.WaitFor("button-send"));
    play.Tap("button-all");
    play.Tap("button-send");
    play.Advance(0.5s);
    SaveScreenshot("refused");
    EXPECT_EQ(play.Find<Text>("note/words")->PlainText(), Translate("Retry"));
    EXPECT_TRUE(play.Find<Button>("button-send")->interactable) << "the friend should still be ticked";
}

TEST_F(FriendsOnScreen, MarkersOnTheMapHideNoLevel) {
    UseNetwork().canListFriends = false;  // the friends below stay
    SwitchTo("tablet");
    SkipMapTutorials();
    Storage().SetString("fb_id", "noah");
    UserDataUtils::SetString("TimeLogin", play.now.ToString());  // today's gift has been taken
    for (const World& world : Worlds) {
        SCOPED_TRACE(world.id);
        auto& friends = MyFacebookUtil::Instance()->friends;
        friends.clear();
        // Eight friends on each level crowd the map, so markers have to be spread around a level
        // without covering it. LevelsBefore turns the level into the number counted through all
        // worlds.
        for (int level = 2; level <= world.levelCount; ++level)
            for (int i = 0; i < 8; ++i)
                friends.push_back(
                    {{"lina", "Lina"}, 1, BestLevel::Parse(std::to_string(LevelsBefore(world.id) + level))});
        UserDataUtils::SetInt("Levels" + std::to_string(world.id), world.levelCount);
        TheStage().Open("Map" + std::to_string(world.id));
        play.Advance(1s);
        std::vector<Rect> markers;  // all levels and markers are on the same land
        // Bounds are relative to the node, so its position is added to compare them with the
        // positions of the levels.
        for (Node* node : TheStage().Find("friend-marker")->Parent()->Children())
            markers.push_back({node->Bounds().origin + node->position, node->Bounds().size});
        // Fails if markers are missing or merged. With 70 levels, there are 69 * 8 = 552.
        ASSERT_EQ(markers.size(), friends.size());
        for (int level = 1; level <= world.levelCount; ++level) {
            // A marker may overlap the edge of a level's button, but not its middle.
            const Vec2 middle = ManageLevel::Instance()->LevelButton(level)->mapPosition;
            EXPECT_TRUE(std::ranges::none_of(markers, [&](const Rect& marker) {
                return marker.Contains(middle);
            })) << level;
        }
    }
}
