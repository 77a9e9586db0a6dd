#include "start/OnlineTab.h"

#include <imgui.h>

#include <functional>
#include <string>
#include <utility>

#include "app/AudioManage.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "social/BestLevel.h"
#include "social/ConnectSocket.h"
#include "social/CreateTeam.h"
#include "social/SaveGG.h"
#include "social/TestServer.h"
#include "state/AppHooks.h"
#include "state/GameConstan.h"
#include "state/StoredKeys.h"
#include "state/UserDataSyncTask.h"

namespace {
// The action runs at the end of the next step, because it may open a screen, which isn't possible while drawing.
void AddButton(const char* name, std::function<void()> action) {
    if (ImGui::Button(name)) TheStage().AtStepEnd(std::move(action));
}

void AddHeading(const char* text) {
    ImGui::Separator();
    ImGui::TextUnformatted(text);
}

// ---- The saved game ----

// Changes the saved game on the local server as if the player had continued it on another device.
void PlayOnOtherDevice() {
    TestServer& server = *LocalServer();  // not null: without a local server, the tab hides this button
    auto player = server.Players().Find(Storage().GetInt(ServerPlayerIdKey));
    if (!player) return;
    player->lastDevice = "another device";
    std::string level = std::to_string(BestLevel::OfPlayer().globalLevel + 1) + "-1";
    server.Players().Write(*player, Json::Object{{BestLevelKey, level}}, {}, /*replaceAll=*/false);
}

void DrawSavedGame() {
    ImGui::Text("player %d", Storage().GetInt(ServerPlayerIdKey));
    ImGui::Text("last sync %s", Storage().GetString(LastSyncKey, "never").c_str());
    TestServer* server = LocalServer();
    if (!server) return;
    ImGui::Checkbox("Drop responses", &server->dropsResponses);
    ImGui::SameLine();
    // An empty response closes the connection. Unlike with "Drop responses", the request isn't handled.
    bool isRefusing = server->overrideResponse != nullptr;
    if (ImGui::Checkbox("Refuse requests", &isRefusing))
        server->overrideResponse = isRefusing ? [](const HttpServer::Request&) { return HttpResponse{}; }
                                              : decltype(server->overrideResponse){};
    ImGui::SameLine();
    AddButton("Play on another device", &PlayOnOtherDevice);
}

// Testers copy the level, the wallet and some upgrades to another device: "Save" uploads them. On the other device,
// "Fetch" downloads the copy, and "Load" applies it. This copy has nothing to do with cloud saves.
void DrawOnlineCopy() {
    auto copy = SaveGG::Instance();
    AddButton("Fetch", [=] { copy->Fetch(); });
    ImGui::SameLine();
    AddButton("Load", [=] { copy->LoadServer(); });
    ImGui::SameLine();
    AddButton("Save", [=] { copy->SaveCurrent(); });
    if (ImGui::BeginTable("copy", 3)) {  // each value by name, as last fetched, and in the game on this device
        for (const SaveGG::Value& value : SaveGG::Values()) {
            ImGui::TableNextColumn();
            ImGui::TextUnformatted(value.column);
            ImGui::TableNextColumn();
            ImGui::TextUnformatted(Storage().GetString(value.copyKey).c_str());
            ImGui::TableNextColumn();
            ImGui::Text("%d", SaveGG::CurrentValue(value));
        }
        ImGui::EndTable();
    }
}

// ---- The live server (socket.io) ----

void DrawSocket() {
    static Ref<ConnectSocket> socket;
    if (!socket)
        return AddButton("Connect",
                         [] { socket = TheStage().Persistent().AddChild("socket").Add<ConnectSocket>(); });
    ImGui::TextUnformatted(socket->IsConnected() ? "connected" : "not connected");
    AddButton("Chat message", [] { socket->SendChatMessage(); });  // both messages have a fixed text
    ImGui::SameLine();
    AddButton("Timer", [] { socket->SendTimerMessage(); });
    ImGui::SameLine();
    AddButton("Close", [] { socket->node().Remove(); });
}

// ---- Teams and achievements ----

void DrawChoice(const char* name, const std::string& chosen, std::function<void()> previous,
                std::function<void()> next) {
    ImGui::PushID(name);
    AddButton("<", std::move(previous));
    ImGui::SameLine();
    AddButton(">", std::move(next));
    ImGui::SameLine();
    ImGui::Text("%s %s", name, chosen.c_str());
    ImGui::PopID();
}

void DrawTeam() {
    static CreateTeam team;  // its "level" is the number of stars that players need to join
    DrawChoice(
        "type", team.Type(), [] { team.PrevTeamType(); }, [] { team.NextTeamType(); });
    DrawChoice(
        "level", std::to_string(team.RequiredStars()), [] { team.PrevLevel(); }, [] { team.NextLevel(); });
    ImGui::TextUnformatted(CreateTeam::URL_CREATE_TEAM().c_str());
}

// The game has no achievements on the platform's game service: the button only reports a missing connection.
void onClickGGPlayAchievement() {
    AudioManage::PlayButtonClick();
    if (!GameConstan.HasInternet()) AppHooks.ShowNoInternet();
}
}  // namespace

void DrawOnlineTab() {
    AddHeading("Saved game");
    DrawSavedGame();
    AddHeading("Live server");
    DrawSocket();
    AddHeading("Team");
    DrawTeam();
    AddHeading("Achievements");
    AddButton("Show", &onClickGGPlayAchievement);
    AddHeading("Online copy and current values");
    DrawOnlineCopy();
}
