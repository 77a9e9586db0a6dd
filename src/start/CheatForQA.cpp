#include "start/CheatForQA.h"

#include <imgui.h>

#include <string>
#include <utility>
#include <vector>

#include "ads/AllAdsController.h"
#include "app/LevelSetup.h"
#include "app/Packs.h"
#include "app/ProcessLoading.h"
#include "level/GameManage.h"
#include "platform/debug/DebugWindow.h"
#include "platform/scene/Stage.h"
#include "platform/services/Notifications.h"
#include "popups/UIPopup.h"
#include "start/OnlineTab.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/Restaurants.h"
#include "state/StoredKeys.h"
#include "state/UserDataUtils.h"
#include "worldmap/ManageLevel.h"
#include "worldmap/TopBarMap.h"
#include "worldmap/UIMapHandle.h"

namespace {
constexpr int Win = 1, Loss = 2;  // as in GameManage::TestButton()

void EndLevel(int result) {
    if (auto level = GameManage::Instance()) level->TestButton(result);
}

void AddHearts() {
    auto bar = TopBarMap::Instance();
    if (!bar) return;
    GameConstan.AddHeart(GameConstan.maxHeart);
    bar->updateHeart();
}

// Gives the player the keys of all levels before the next gate.
void AddKeys() {
    const int world = GameSetting.IDWorldMap;
    for (int level = 1; level < LevelProgress::NextGate(world); ++level)
        LevelProgress::AwardKey(world, level);
    if (auto bar = TopBarMap::Instance()) bar->UpdateKey();
    if (auto map = ManageLevel::Instance()) map->ShowProgress();  // there is none in the resort
}

void AddCards() {
    LevelProgress::SetCardCount(LevelProgress::CardCount() + 100);
    if (auto bar = TopBarMap::Instance()) bar->UpdateCard();
}

// From a map, first downloads a missing pack. From elsewhere, does nothing if the pack is missing.
void GoToWorld(int id) {
    if (auto map = UIMapHandle::Instance()) return map->LoadingMap(id);
    const World& world = *FindWorld(id);
    if (Packs::IsInstalled(world.pack) && ProcessLoading::StartLoading(world.scene))
        UserDataUtils::SetInt(CurrentWorldKey, id);
}

void CallOnMap(void (UIMapHandle::*function)()) {
    if (auto map = UIMapHandle::Instance()) (map.Get()->*function)();
}

// Does what happens when the player opens a notification with this content.
void OpenNotification(const char* key, Json value) {
    TheNotifications()->onOpened(Json::Object{{key, std::move(value)}});
}

struct Action {
    const char* name;
    void (*run)();
};

// Actions run at the end of the step, because they may open a screen, which isn't possible while drawing.
void AddTab(const char* title, std::vector<Action> actions) {
    DebugWindow::Tabs().push_back({title, [actions = std::move(actions)] {
                                       for (const Action& action : actions)
                                           if (ImGui::Button(action.name, {150, 0}))
                                               TheStage().AtStepEnd(action.run);
                                   }});
}

void ShowAdKeys() {  // the game's identifiers for the ad networks
    auto ads = AllAdsController::Instance();
    const AdSettings& settings = ads->Settings();
    ImGui::Text("network %s", ads->NetworkName());
    for (auto [name, key] : {std::pair{"ID_InterstitialAds", &settings.interstitial},
                             {"ID_RewardAds", &settings.reward},
                             {"IRONSOURCE_APP_KEY", &settings.ironSource}})
        ImGui::Text("%s\n%s", name, key->value_or("none").c_str());
}

// This tab starts any level, or opens the upgrade screen, of the two restaurants that are on no map.
void DrawKitchens() {
    static int level = 1, star = 1;
    ImGui::SliderInt("Level", &level, 1, 10);
    ImGui::SliderInt("Star", &star, 1, 3);
    for (const Restaurant& restaurant : Restaurants) {
        const bool isOnMap = restaurant.world != 0;
        if (isOnMap) continue;
        const std::string name(restaurant.theme);
        if (ImGui::Button(("Cook: " + name).c_str(), {150, 0}))
            TheStage().AtStepEnd(
                [&restaurant] { PlayLevel(restaurant.id, restaurant.firstLevel + level - 1, star); });
        if (ImGui::Button(("Upgrade: " + name).c_str(), {150, 0}))
            TheStage().AtStepEnd([&restaurant] {
                if (GameManage::Instance()) return;  // a running level would continue in this restaurant
                GameSetting.IDRestaurant = restaurant.id;
                OpenPopup("upgrade");
            });
    }
}
}  // namespace

void AddDebugTabs() {
    DebugWindow::Tabs().push_back({"Kitchens", DrawKitchens});
    DebugWindow::Tabs().push_back({"Online", DrawOnlineTab});
    AddTab("Messages", {{"50 gems", [] { OpenNotification("gems", 50); }},
                        {"500 coins", [] { OpenNotification("coins", 500); }},
                        {"Shop", [] { OpenNotification("iap", "gems"); }},
                        {"Upgrades", [] { OpenNotification("upgrade", /*any value*/ 1); }}});
    AddTab("GameVar", {{"GameWin", [] { EndLevel(Win); }},
                       {"GameLose", [] { EndLevel(Loss); }},
                       {"Add Coins", [] { GameConstan.AddCoin(5000, /*refresh=*/true); }},
                       {"Add Gems", [] { GameConstan.AddGem(100, /*refresh=*/true); }},
                       {"Add Heart", AddHearts}});
    AddTab("Map", {{"Add Key", AddKeys},
                   {"World 1", [] { GoToWorld(1); }},
                   {"World 2", [] { GoToWorld(2); }},
                   {"World 3", [] { GoToWorld(3); }},
                   {"Delete", [] { CallOnMap(&UIMapHandle::ShowPopupDeletePrefs); }},
                   {"Unlock", [] { CallOnMap(&UIMapHandle::ShowPopupUnlock); }}});
    AddTab("Card", {{"Add Card", AddCards},
                    {"Reset Gems", [] { GameConstan.AddGem(-GameConstan.GetGem(), /*refresh=*/true); }}});
    DebugWindow::Tabs().push_back({"Show Key", ShowAdKeys});
}
