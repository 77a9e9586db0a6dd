#include "start/CheatForQA.h"

#include <imgui.h>

#include "app/LevelSetup.h"
#include "app/ProcessLoading.h"
#include "level/GameManage.h"
#include "platform/store/KeyValueStore.h"
#include "platform/tester/Tester.h"
#include "social/TestServer.h"
#include "start/Housekeeping.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "state/UserDataUtils.h"
#include "worldmap/TopBarMap.h"
#include "worldmap/UIMapHandle.h"

namespace {
void EndLevel(int how) {
    if (auto level = GameManage::Instance()) level->TestButton(how);
}

void AddHearts() {
    auto bar = TopBarMap::Instance();
    if (!bar) return;
    GameConstan.AddHeart(GameConstan.maxHeart);
    bar->updateHeart();
}

void AddKeys() {  // all but the lock's own
    GameSetting.CurentKey = GameSetting._indexLevelKey - 1;
    UserDataUtils::SetInt("CurentKey" + std::to_string(GameSetting.IDWorldMap), GameSetting.CurentKey);
    if (auto bar = TopBarMap::Instance()) bar->UpdateKey();
}

void AddCards() {
    GameSetting.CurentCard = Store().GetInt("CurentCard") + 100;
    UserDataUtils::SetInt("CurentCard", GameSetting.CurentCard);
    if (auto bar = TopBarMap::Instance()) bar->UpdateCard();
}

void GoToWorld(int id) {
    const World* world = FindWorld(id);
    if (!HasScene(world->scene) || ProcessLoading::IsLoading()) return;
    GameSetting.IDWorldMap = id;
    Store().Batch([id] {
        UserDataUtils::SetInt("WorldMap", id);
        std::string levels = "Levels" + std::to_string(id);
        if (!Store().HasKey(levels)) UserDataUtils::SetInt(levels, 1);
    });
    ReadWorld();
    ProcessLoading::StartLoading(world->scene);
}

void OnMap(void (UIMapHandle::*open)()) {
    if (auto map = UIMapHandle::Instance()) (map.Get()->*open)();
}

struct Act {
    const char* name;
    void (*run)();
};

void AddSheet(const char* title, std::vector<Act> acts) {
    Tester::Sheets().push_back({title, [acts = std::move(acts)] {
                                    for (const Act& act : acts)
                                        if (ImGui::Button(act.name, {150, 0})) TheStage().AtStepEnd(act.run);
                                }});
}

// Makes the server hold the game of another device, one level on.
void CookElsewhere(TestServer& server) {
    auto player = server.Players().Find(Store().GetInt("SYNC_USER_ID"));
    if (!player) return;
    player->writer = "another device";
    std::string level = std::to_string(GameData.OnGetLevel() + 1) + "-1";
    server.Players().Write(*player, Json::Object{{"MAX_LEVEL", level}}, {}, false);
}

void DrawCloud() {
    ImGui::Text("player %d", Store().GetInt("SYNC_USER_ID"));
    ImGui::Text("last sync %s", Store().GetString("SYNC_LAST_TIME", "never").c_str());
    TestServer* server = ServerOfThisMachine();
    if (!server) return;
    ImGui::Checkbox("Lose answers", &server->losesAnswers);
    bool refuses = server->saysInstead != nullptr;
    if (ImGui::Checkbox("Refuse", &refuses))
        server->saysInstead = refuses ? [](const HttpServer::Question&) { return HttpAnswer{}; }
                                      : decltype(server->saysInstead){};
    if (ImGui::Button("Cook elsewhere", {150, 0})) TheStage().AtStepEnd([server] { CookElsewhere(*server); });
}
}  // namespace

void AddTesterSheets() {
    Tester::Sheets().push_back({"Cloud", DrawCloud});
    AddSheet("GameVar", {{"GameWin", [] { EndLevel(1); }},
                         {"GameLose", [] { EndLevel(2); }},
                         {"Add Coins", [] { GameConstan.AddCoin(5000, true); }},
                         {"Add Gems", [] { GameConstan.AddGem(100, true); }},
                         {"Add Heart", AddHearts}});
    AddSheet("Map", {{"Add Key", AddKeys},
                     {"World 1", [] { GoToWorld(1); }},
                     {"World 2", [] { GoToWorld(2); }},
                     {"World 3", [] { GoToWorld(3); }},
                     {"Delete", [] { OnMap(&UIMapHandle::ShowPopupDeletePrefs); }},
                     {"Unlock", [] { OnMap(&UIMapHandle::ShowPopupUnlock); }}});
    AddSheet("Card", {{"Add Card", AddCards},
                      {"Reset Gems", [] { GameConstan.AddGem(-GameConstan.GetGem(), true); }},
                      {"Show Key", [] { OnMap(&UIMapHandle::OnShowFindKey); }}});
}
