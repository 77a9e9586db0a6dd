#include "social/HighScores.h"

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Image.h"
#include "popups/Parts.h"
#include "popups/UIPopup.h"
#include "social/FriendsItem.h"
#include "social/GameServer.h"
#include "social/MyFacebookUtil.h"
#include "social/UserDataSyncBehavior.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/LevelRules.h"

REGISTER_COMPONENT(HighScores);

namespace {
constexpr size_t Rows = 5;
constexpr float FirstRow = 147, RowHeight = 80;

int Number(const std::string& text) { return static_cast<int>(Json(text).Int()); }
int OwnNumber() { return Number(UserDataSyncTask.GetUserID()); }

std::map<std::string, std::string> ThisLevel() {
    return {{"rest_id", std::to_string(GameSetting.IDRestaurant)},
            {"tier", std::to_string(GameSetting.RankLevel)},
            {"level", std::to_string(CheckLevelRest())}};
}
}  // namespace

std::vector<DataScore> WithTopChef(std::vector<DataScore> best, int goal, int own, size_t rows) {
    auto below = std::ranges::find_if(best, [&](auto& one) { return one.score < goal; });
    auto place = static_cast<int>(below - best.begin()) + 1;
    for (auto one = below; one != best.end(); ++one) one->rank = static_cast<int>(one - best.begin()) + 2;
    best.insert(below, {DataScore::TopChef, goal, place});
    auto player = std::ranges::find(best, own, &DataScore::id);
    if (player != best.end() && player - best.begin() >= static_cast<ptrdiff_t>(rows))
        best[rows - 1] = *player;
    if (best.size() > rows) best.resize(rows);
    return best;
}

void HighScores::Show() {
    isLoggedIn = MyFacebookUtil::IsLoginFB();
    node().SetActive(TheFriends() != nullptr);
    if (TheFriends()) {
        ShowPart(*this, "logged-out", !isLoggedIn);
        Say(*this, "logged-out/score", GameSetting.Current_Coins);
        if (isLoggedIn) List({{OwnNumber(), GameSetting.Current_Coins, 1}});
    }
}

void HighScores::Refresh() {
    if (MyFacebookUtil::IsLoginFB() == isLoggedIn) return;
    Show();
    if (!GameConstan.HasInternet()) return;
    if (OwnNumber() == 0 || OwnNumber() == sentAs) Ask();
    else Send();
}

void HighScores::Begin() {
    Show();
    if (OwnNumber() != 0 && GameConstan.HasInternet()) Send();
}

void HighScores::Send() {
    sentAs = OwnNumber();
    auto score = ThisLevel();
    score["score"] = std::to_string(GameSetting.Current_Coins);
    GameServer::Ask(*this, "highscore_level_add", score, [this](const ServerReply&) { Ask(); });
}

void HighScores::Ask() {
    if (!MyFacebookUtil::IsLoginFB()) return;
    auto known = [this] {
        auto level = ThisLevel();
        level.emplace("login_type", "1");
        GameServer::Ask(*this, "highscore_level_get_friend", level, [this](const ServerReply& reply) {
            std::vector<DataScore> best;
            auto& friends = MyFacebookUtil::Instance()->friends;
            for (const Json& one : reply.data.Items()) {
                DataScore score{Number(one["id"].Text()), Number(one["score"].Text()),
                                static_cast<int>(best.size()) + 1};
                if (score.id == OwnNumber() || std::ranges::count(friends, score.id, &InfoFriends::number))
                    best.push_back(score);
            }
            if (!best.empty()) List(best);
        });
    };
    MyFacebookUtil::Instance()->DoGetFriendsInfo([self = Ref(this), known](bool answered) {
        if (self && answered) known();
    });
}

void HighScores::List(const std::vector<DataScore>& best) {
    for (Node* old : node().Children())
        if (old->Get<FriendsItem>()) old->Remove();
    float height = FirstRow;
    for (const DataScore& one : WithTopChef(best, getScore(), OwnNumber(), Rows)) {
        FriendsItem& row = FriendsItem::Add(one.id == DataScore::TopChef ? "score-goal" : "score-row", node());
        row.node().at.y = std::exchange(height, height - RowHeight);
        Say(row, "score", one.score);
        row.SetRank(one.rank);
        if (one.id == DataScore::TopChef) continue;
        auto& friends = MyFacebookUtil::Instance()->friends;
        auto known = std::ranges::find(friends, one.id, &InfoFriends::number);
        if (one.id == OwnNumber()) row.ShowPlayer();
        else if (known != friends.end()) row.ShowPerson(known->person);
    }
}

void HighScores::LogIn() {
    AudioManage::PlayButtonNormalClick();
    OpenPopup("friends-login");
}

void HighScores::Fields(FieldList& f) { f.Action("LogIn", &HighScores::LogIn); }
