#include "social/HighScores.h"

#include <algorithm>
#include <cstddef>
#include <map>
#include <string>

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
constexpr size_t MaxRows = 5;
constexpr float FirstRowY = 147, RowHeight = 80;

int ToInt(const std::string& text) { return static_cast<int>(Json(text).Int()); }
int OwnScore() { return GameSetting.Current_Coins; }            // the coins earned in the level
int PlayerId() { return ToInt(UserDataSyncTask.GetUserID()); }  // 0 without a login to the game server

std::map<std::string, std::string> LevelFields() {
    return {{"rest_id", std::to_string(GameSetting.IDRestaurant)},
            {"tier", std::to_string(GameSetting.RankLevel)},  // the star that was played for
            {"level", std::to_string(CheckLevelRest())}};
}
}  // namespace

// The top chef is an invented player whose score is the goal of the level.
std::vector<DataScore> WithTopChef(std::vector<DataScore> scores, int goalScore, int playerId, size_t maxRows) {
    auto goalPosition = std::ranges::find_if(scores, [&](auto& entry) { return entry.score < goalScore; });
    auto goalRank = static_cast<int>(goalPosition - scores.begin()) + 1;
    for (auto entry = goalPosition; entry != scores.end(); ++entry)
        entry->rank = static_cast<int>(entry - scores.begin()) + 2;  // ranks begin at 1, and the goal is ahead
    scores.insert(goalPosition, {DataScore::TopChefId, goalScore, goalRank});
    auto player = std::ranges::find(scores, playerId, &DataScore::id);
    if (player != scores.end() && player - scores.begin() >= static_cast<ptrdiff_t>(maxRows))
        scores[maxRows - 1] = *player;  // the player always gets a row
    if (scores.size() > maxRows) scores.resize(maxRows);
    return scores;
}

void HighScores::ShowOwnScore() {
    wasLoggedIn = MyFacebookUtil::IsLoginFB();
    node().SetActive(TheSocialNetwork() != nullptr);
    if (TheSocialNetwork()) {
        ShowPart(*this, "logged-out", !wasLoggedIn);
        SetText(*this, "logged-out/score", OwnScore());
        if (wasLoggedIn) ShowScores({{.id = PlayerId(), .score = OwnScore(), .rank = 1}});
    }
}

void HighScores::Refresh() {
    if (MyFacebookUtil::IsLoginFB() == wasLoggedIn) return;
    ShowOwnScore();
    if (!GameConstan.HasInternet()) return;
    // Without a player id, the score can't be sent; for the same player, it isn't sent twice.
    if (PlayerId() == 0 || PlayerId() == scoreSentForPlayerId) FetchScores();
    else SendScore();  // then fetches the scores, too
}

void HighScores::ShowAndSendScore() {
    ShowOwnScore();
    if (PlayerId() != 0 && GameConstan.HasInternet()) SendScore();
}

void HighScores::SendScore() {
    scoreSentForPlayerId = PlayerId();
    auto fields = LevelFields();
    fields["score"] = std::to_string(OwnScore());
    GameServer::Send(*this, "highscore_level_add", fields, [this](const ServerReply&) { FetchScores(); });
}

void HighScores::FetchScores() {
    if (!MyFacebookUtil::IsLoginFB()) return;
    auto fetch = [this] {
        auto fields = LevelFields();
        fields.emplace("login_type", "1");  // logged in by user name, not by device id
        GameServer::Send(*this, "highscore_level_get_friend", fields, [this](const ServerReply& reply) {
            std::vector<DataScore> scores;
            auto& friends = MyFacebookUtil::Instance()->friends;
            // The server sends the highest score first.
            for (const Json& entry : reply.data.Items()) {
                DataScore score{.id = ToInt(entry["id"].Text()),
                                .score = ToInt(entry["score"].Text()),
                                .rank = static_cast<int>(scores.size()) + 1};
                if (score.id == PlayerId() || std::ranges::count(friends, score.id, &InfoFriends::serverId))
                    scores.push_back(score);
            }
            if (!scores.empty()) ShowScores(scores);
        });
    };
    MyFacebookUtil::Instance()->DoGetFriendsInfo([self = Ref(this), fetch](bool loaded) {
        if (self && loaded) fetch();
    });
}

void HighScores::ShowScores(const std::vector<DataScore>& scores) {
    for (Node* row : node().Children())
        if (row->Get<FriendsItem>()) row->Remove();
    float y = FirstRowY;
    // Despite its name, getScore returns the goal of the level, in points.
    for (const DataScore& score : WithTopChef(scores, getScore(), PlayerId(), MaxRows)) {
        FriendsItem& row =
            FriendsItem::AddRow(score.id == DataScore::TopChefId ? "score-goal" : "score-row", node());
        row.node().position.y = y;
        y -= RowHeight;
        SetText(row, "score", score.score);
        row.SetRank(score.rank);
        if (score.id == DataScore::TopChefId) continue;
        auto& friends = MyFacebookUtil::Instance()->friends;
        auto match = std::ranges::find(friends, score.id, &InfoFriends::serverId);
        if (score.id == PlayerId()) row.ShowPlayer();
        else if (match != friends.end()) row.ShowPerson(match->person);
    }
}

void HighScores::LogIn() {
    AudioManage::PlayButtonNormalClick();
    OpenPopup("friends-login");
}

void HighScores::Fields(FieldList& f) { f.Action("LogIn", &HighScores::LogIn); }
