// Friends: hearts sent and received, and the list of the best chefs.
#include "app/LevelSetup.h"
#include "platform/base/Json.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Text.h"
#include "social/FriendsItem.h"
#include "social/GameServer.h"
#include "social/HeartMail.h"
#include "social/HighScores.h"
#include "social/MyFacebookUtil.h"
#include "social/TestFriends.h"
#include "support/Devices.h"
#include "support/PlaySession.h"
#include "support/SaveScreenshot.h"
#include "support/SkipMapTutorials.h"

namespace {
// A friends network that answers when the test tells it to.
struct Network : Friends {
    std::vector<FriendMessage> inbox;
    std::vector<std::function<void(bool)>> deletions;
    std::vector<std::string> delivers, sent, titles;
    std::vector<Person> people;
    std::function<void()> pending, pendingInbox;  // the latest responses, while the connection is slow
    bool isSlow = false, isInboxSlow = false;

    void LogIn(std::function<void(std::optional<Person>)>) override {}
    void List(std::function<void(std::vector<Person>)> callback) override { callback(people); }
    void Send(const std::vector<std::string>& to, const std::string& title, const std::string&,
              const std::string&, std::function<void(std::vector<std::string>)> callback) override {
        titles.push_back(title);
        sent.insert(sent.end(), to.begin(), to.end());
        if (isSlow) pending = [=] { callback(to); };
        else callback(delivers);
    }
    void Inbox(std::function<void(std::optional<std::vector<FriendMessage>>)> callback) override {
        if (isInboxSlow) pendingInbox = [=, this] { callback(inbox); };
        else callback(inbox);
    }
    void Delete(const std::string& message, std::function<void(bool)> callback) override {
        deletions.push_back([=, this](bool done) {
            if (done) std::erase_if(inbox, [&](auto& one) { return one.id == message; });
            callback(done);
        });
    }
    void Answer(bool done) {
        for (auto& one : std::exchange(deletions, {})) one(done);
    }
};

struct Hearts : testing::Test {
    Hearts() {
        auto ownedNetwork = std::make_unique<Network>();
        network = ownedNetwork.get();
        TheFriends() = std::move(ownedNetwork);
        Storage().SetString("fb_id", "me");
        for (int i = 1; i <= 4; ++i) Write("gift-" + std::to_string(i), R"({"type":"send_lives"})");
        Write("broken", "{\"type");
        Write("ask-1", R"({"type":"ask_lives"})");
        Write("ask-2", R"({"type":"ask_lives"})");
        post->Load();
    }
    ~Hearts() override { TheFriends() = nullptr; }
    void Write(const std::string& id, const std::string& data) {
        network->inbox.push_back({id, {"friend of " + id, "<size=90>Ann"}, data});
    }
    Playthrough play{{}};
    Network* network = nullptr;
    Ref<HeartMail> post = HeartMail::Instance();
};
}  // namespace

TEST_F(Hearts, AGiftCountsOnceHoweverOftenItIsTapped) {
    EXPECT_EQ(post->Messages().size(), 6u) << "a damaged message must not hide the others";
    EXPECT_EQ(post->Messages()[0].from.name, "Ann");
    GameConstan.SetHeart(1);
    post->Accept("gift-1");
    post->Accept("gift-1");
    EXPECT_EQ(GameConstan.GetHeart(), 1) << "the network has not confirmed the gift yet";
    network->Answer(true);
    EXPECT_EQ(GameConstan.GetHeart(), 2);
    post->Accept("gift-2");
    network->Answer(false);
    EXPECT_EQ(GameConstan.GetHeart(), 2);
    post->Accept("gift-2");
    network->Answer(true);
    EXPECT_EQ(GameConstan.GetHeart(), 3);
}

TEST_F(Hearts, OnlyAsManyAreAcceptedAsThereIsRoomFor) {
    GameConstan.SetHeart(3);
    post->AcceptAll();
    post->AcceptAll();
    network->Answer(true);
    EXPECT_EQ(GameConstan.GetHeart(), 5);
    EXPECT_EQ(post->Count(true), 2);
}

TEST_F(Hearts, ARequestDisappearsOnceTheHeartIsSent) {
    network->delivers = {"friend of ask-2"};
    post->AnswerAll();
    network->Answer(true);
    EXPECT_EQ(network->sent.size(), 2u);
    EXPECT_EQ(post->Count(false), 1);
    EXPECT_FALSE(HeartMail::CanSendTo("friend of ask-2", false));
    EXPECT_TRUE(HeartMail::CanSendTo("friend of ask-1", false));
    play.now = play.now + 86400;
    EXPECT_TRUE(HeartMail::CanSendTo("friend of ask-2", false));
    post->SendTo({"Ann"}, true);
    EXPECT_EQ(network->titles, (std::vector<std::string>{"Send for Lives!", "Ask for Lives!"}));
}

TEST_F(Hearts, AfterLoggingOutTheyAreNotShownHoweverLateTheyArrive) {
    network->isInboxSlow = true;
    post->Load();
    Storage().DeleteKey("fb_id");
    post->Load();
    network->pendingInbox();
    EXPECT_TRUE(post->Messages().empty());
}

TEST(BestChefs, TheGoalRanksAboveTheFirstPlayerWhoMissedIt) {
    constexpr int Goal = DataScore::TopChef;
    struct Case {
        std::vector<DataScore> best;
        int goal;
        std::vector<std::pair<int, int>> rows;  // player, place
    };
    std::vector<DataScore> two{{7, 300, 1}, {9, 120, 2}}, twenty;
    for (int i = 1; i <= 20; ++i) twenty.push_back({i, 1000 - i, i});
    for (auto& [best, goal, rows] :
         {Case{two, 200, {{7, 1}, {Goal, 2}, {9, 3}}}, Case{two, 100, {{7, 1}, {9, 2}, {Goal, 3}}},
          Case{two, 400, {{Goal, 1}, {7, 2}, {9, 3}}}, Case{{{9, 50, 1}}, 60, {{Goal, 1}, {9, 2}}},
          Case{twenty, 998, {{1, 1}, {2, 2}, {Goal, 3}, {3, 4}, {9, 10}}}}) {
        std::vector<std::pair<int, int>> shown;
        for (const DataScore& one : WithTopChef(best, goal, 9, 5)) shown.emplace_back(one.id, one.rank);
        EXPECT_EQ(shown, rows) << goal;
    }
}

namespace {
struct FriendsOnScreen : Devices {
    ~FriendsOnScreen() override { TheFriends() = nullptr; }
    void Begin(const char* loggedInAs = "") {
        Take("tablet");
        Storage().SetString("fb_id", loggedInAs);
        Storage().SetString("fb_name", loggedInAs);
        UserDataUtils::SetInt("FirstInteraction", 1);
        UserDataUtils::SetInt("Levels1", 20);
        SkipMapTutorials();
        UserDataUtils::SetString("MAX_LEVEL", "20-1");
        UserDataUtils::SetString("TimeLogin", play.now.Text());
        TheStage().Open("Loading");
        ASSERT_TRUE(session.IsIn("Map1"));
        play.Advance(2s);
    }
    PlaySession session{play};
};
}  // namespace

TEST_F(FriendsOnScreen, WithoutANetworkTheirTabIsHidden) {
    Begin();
    EXPECT_FALSE(play.IsShown("tab-friends"));
}

TEST_F(FriendsOnScreen, AppearInTheListAndExchangeHearts) {
    UseTestFriends();
    Begin("noah");
    MyFacebookUtil::Instance()->DoGetFriendsInfo();
    play.Advance(1s);
    EXPECT_EQ(MyFacebookUtil::Instance()->friends.size(), 5u);
    GameConstan.SetHeart(2);
    ASSERT_TRUE(play.IsShown("tab-friends"));
    for (UIPopup* open = TopPopup(); open; open = TopPopup()) open->HidePopup(), play.Advance(1s);
    play.Tap("tab-friends");
    ASSERT_TRUE(session.WaitFor("button-send"));
    SaveScreenshot("friends");
    EXPECT_FALSE(play.Find<Button>("button-send")->interactable) << "no friend is selected";
    play.Tap("button-all");
    play.Tap("button-send");
    play.Advance(0.5s);
    SaveScreenshot("sent");
    EXPECT_EQ(play.Find<Text>("note/words")->VisibleText(), "Sent!");
    EXPECT_FALSE(HeartMail::CanSendTo("lina", false));
    EXPECT_TRUE(play.IsShown("friend/sent"));
    play.Tap("tab-ask");
    EXPECT_FALSE(play.IsShown("note")) << "the note belongs to the other tab";
    play.Advance(0.5s);
    SaveScreenshot("ask");
    play.Tap("button-all");
    play.Tap("button-send");
    play.Tap("tab-inbox");
    play.Advance(0.5s);
    SaveScreenshot("inbox");
    play.Tap("button-accept-all");
    play.Advance(0.5s);
    EXPECT_EQ(GameConstan.GetHeart(), 5);
    SaveScreenshot("taken");
}

TEST_F(FriendsOnScreen, AreReportedAsUnreachableWhenTheirServerIs) {
    UseTestFriends();
    server.overrideResponse = [](const HttpServer::Request&) { return HttpResponse{500, "", ""}; };
    Begin("noah");
    for (bool isUnreachable : {true, false}) {
        if (!isUnreachable) server.overrideResponse = nullptr;
        OpenPopup("friends");
        play.Advance(2s);
        EXPECT_EQ(play.IsShown("friends/away"), isUnreachable);
        SaveScreenshot(isUnreachable ? "away" : "back");
        play.Find("friends")->Get<UIPopup>()->HidePopup();
        play.Advance(1s);
    }
}

TEST_F(FriendsOnScreen, GetOneMessageHoweverQuickTheTapsAndWhicheverTabIsOpen) {
    auto ownedNetwork = std::make_unique<Network>();
    Network& network = *ownedNetwork;
    network.people = {{"lina", "Lina"}, {"tom", "Tom"}};
    network.isSlow = true;
    TheFriends() = std::move(ownedNetwork);
    Begin("noah");
    for (UIPopup* open = TopPopup(); open; open = TopPopup()) open->HidePopup(), play.Advance(1s);
    play.Tap("tab-friends");
    ASSERT_TRUE(session.WaitFor("button-send"));
    play.Tap("button-all");
    play.Tap("button-send");
    play.Tap("button-send");
    EXPECT_EQ(network.sent, (std::vector<std::string>{"lina", "tom"}));
    play.Tap("tab-ask");
    play.Tap("button-send");
    EXPECT_EQ(network.sent.size(), 2u) << "no friend is selected on this tab yet";
    play.Tap("tab-inbox");
    network.pending();
    play.Advance(1s);
    EXPECT_TRUE(play.IsShown("button-accept-all"));
    for (const char* button : {"button-accept-all", "button-help-all"})
        EXPECT_FALSE(play.Find<Button>(button)->interactable) << "the inbox is empty";
    EXPECT_FALSE(play.IsShown("button-send"));
    EXPECT_FALSE(HeartMail::CanSendTo("lina", false));
    EXPECT_TRUE(HeartMail::CanSendTo("lina", true));
}

TEST_F(FriendsOnScreen, AppearAmongTheBestChefsOfAWonLevel) {
    UseTestFriends();
    Begin();
    int sent = 0;
    server.overrideResponse = [&](const HttpServer::Request& request) {
        sent += request.path.ends_with("highscore_level_add");
        return std::optional<HttpResponse>();
    };
    ASSERT_TRUE(PrepareAttempt(1, 8, 1));
    TheStage().Open("Donut");
    ASSERT_TRUE(play.AdvanceUntil([] { return GameSetting.isStartGame; }, 20s));
    OpenPopup("win");
    play.Advance(4s);
    for (bool isLoggedIn : {false, true}) {
        if (isLoggedIn) Storage().SetString("fb_id", "noah");
        OpenPopup("no-internet")->HidePopup();  // any screen on top
        play.Advance(2s);
        SaveScreenshot("win");
        EXPECT_EQ(play.IsShown("score-list/logged-out"), !isLoggedIn);
        Node* list = play.Find("score-list");
        ASSERT_TRUE(list);
        EXPECT_EQ(list->GetAll<FriendsItem>().size(), isLoggedIn ? 5u : 0u);
        EXPECT_EQ(sent, 1);
    }
    const int64_t account =
        server.Players().Add("", "ella").id;  // this login belongs to another player on the game server
    GameSetting.Current_Coins = 250;
    for (const char* login : {"", "ella"}) {
        Storage().SetString("fb_id", login);
        if (*login) Storage().SetInt("SYNC_USER_ID", static_cast<int>(account));
        OpenPopup("no-internet")->HidePopup();
        play.Advance(2s);
    }
    EXPECT_EQ(server.Players().RecordScore(account, "1-8-1", 0), 250);
}

TEST_F(FriendsOnScreen, AreRankedByTheirOwnScoresIfTheyPlayToo) {
    UseTestFriends();
    std::vector<std::pair<int64_t, int64_t>> best;
    for (auto [name, score] : {std::pair{"ella", "900"}, {"noah", "500"}}) {
        Take(name);
        Storage().SetString("fb_id", name);
        Storage().SetString("SYNC_USERNAME", name);
        UserDataUtils::SetInt("Levels1", 4);
        Sync();
        auto& asker = *UserDataSyncBehavior::Instance();
        const std::map<std::string, std::string> level{
            {"rest_id", "1"}, {"tier", "1"}, {"level", "3"}, {"score", score}, {"login_type", "1"}};
        GameServer::Send(asker, "highscore_level_add", level, [](const ServerReply&) {});
        play.Advance(1s);
        best.clear();
        GameServer::Send(asker, "highscore_level_get_friend", level, [&](const ServerReply& reply) {
            for (const Json& one : reply.data.Items()) best.emplace_back(one["id"].Int(), one["score"].Int());
        });
        play.Advance(1s);
    }
    EXPECT_TRUE(std::ranges::count(best, std::pair{server.Players().FindName("ella")->id, int64_t{900}}));
}
