#include "support/Playthrough.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>

#include "app/LevelSetup.h"
#include "app/Packs.h"
#include "kitchen/Foods.h"
#include "platform/base/Random.h"
#include "platform/device/Device.h"
#include "platform/scene/SceneLoader.h"
#include "platform/services/AdNetwork.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Input.h"
#include "popups/UIPopup.h"
#include "shop/GroupRewardIAP.h"
#include "social/TestServer.h"
#include "start/Services.h"
#include "state/AppHooks.h"
#include "state/ConnectDB.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "state/UserDataSyncTask.h"
#include "support/WaitUntil.h"

static constexpr int StepsPerSecond = 60;
static constexpr std::chrono::duration<double> OneStep = 1s / double{StepsPerSecond};

// The player knows the foods of the levels they have won. If all foods were new, the kitchen's stations would appear one
// after the other while the first guest is already ordering, which no player sees.
static void IntroduceEarlierFoods(const Playthrough::Start& start) {
    GameSetting.IDRestaurant = start.restaurant;
    GameSetting.Num_Levels = start.rank == 1 ? start.level - 1 : start.level;  // the last level that is won
    ConnectDB.LoadUnlockFood(start.restaurant);
    for (int food = 1; food <= MaxFoods; ++food)
        if (IsFoodNew(food)) MarkFoodIntroduced(food);
}

Playthrough::Playthrough(const Start& start) : now(start.now) {
    // Services start once, as in the game. An earlier test may have changed their hooks.
    static const AppHooksState initialHooks = [] {
        StartServices();
        return AppHooks;
    }();
    AppHooks = initialHooks;
    TheAdNetwork().reset();   // no ads
    Packs::UseBuildOutput();  // all packs count as installed
    TheRandom().Seed(start.seed);
    SetClock([this] { return now; });
    Storage().DeleteAll();
    UserDataSyncTask = {};
    const bool usesShippedTables = ConnectDB.path.filename().string().starts_with("Shipped");
    if (!usesShippedTables) ConnectDB = {};  // an earlier test may have loaded other tables
    if (auto* server = LocalServer()) server->DeleteAllPlayers();
    TheInput().CancelTouches();
    Texts().SetLanguage("ENGLISH");
    TheDevice().fakeBrowser = [](const std::string&) {};  // opens no browser
    GameSetting = {};
    if (start.restaurant) GameSetting.IDWorldMap = FindRestaurant(start.restaurant)->world;
    if (ConnectDB.tables.Empty()) ConnectDB.Connect();
    ConnectDB.LoadDataGame();
    std::filesystem::remove(TheDevice().DataFolder() / "test-payments.json");  // an earlier test's purchases
    CreateServiceComponents();
    if (start.restaurant) {
        IntroduceEarlierFoods(start);
        if (start.setUp) start.setUp();
        EXPECT_TRUE(LoadLevel(start.restaurant, start.level, start.rank));
        TheStage().Open(SceneLoader::SceneList().at(FindRestaurant(start.restaurant)->scene));
    } else if (!start.scene.empty()) {
        TheStage().Open(start.scene);
    }
}

Playthrough::~Playthrough() {
    if (GroupRewardIAP::HasQueuedRewards())
        GroupRewardIAP::Open();  // empties the queue, or the next test would show these rewards
    TheStage().Close();
    for (Node* node : TheStage().Persistent().Children()) node->Remove();
    TheStage().timeScale = 1;
    // The test may have resized the screen. WINDOW_SIZE keeps its own size for all screenshots (SaveScreenshot.h).
    if (!std::getenv("WINDOW_SIZE")) TheDevice().canvasSize = {1280, 720};
    TheStage().Step();  // destroys the removed nodes
    Storage().DeleteAll();
    GameSetting = {};
    Texts().SetLanguage("ENGLISH");  // the player may have changed it
    SetClock(nullptr);
}

void Playthrough::Tap(const std::string& name) {
    Node* node = Find(name);
    if (!node || !node->IsActive()) {
        ADD_FAILURE() << name << (node ? " is inactive" : " doesn't exist");
        return;
    }
    Vec2 position = node->ToCanvas() * node->Bounds().Centre();
    TouchTarget* hit = TheInput().TopmostTargetAt(position);
    bool isReached = false;  // whether the tap hits the node itself, a node inside it or one around it
    for (Node* ancestor = hit ? &hit->node() : nullptr; ancestor; ancestor = ancestor->Parent())
        isReached |= ancestor == node;
    for (Node* ancestor = node; ancestor && hit; ancestor = ancestor->Parent())
        isReached |= ancestor == &hit->node();
    if (!isReached)
        ADD_FAILURE() << "a tap doesn't reach " << name << ": "
                      << (hit ? "the node " + hit->node().Path() + " covers it" : "nothing can be tapped there");
    Tap(position);
}

void Playthrough::Tap(Vec2 position) {
    TheInput().Down(position);
    TheStage().Step();
    TheInput().Up(position);
    TheStage().Step();
}

void Playthrough::Drag(Vec2 from, Vec2 to, std::chrono::duration<double> time) {
    int steps = std::max(2, static_cast<int>(time.count() * StepsPerSecond));
    TheInput().Down(from);
    for (int i = 1; i <= steps; ++i) {
        TheInput().Move(Lerp(from, to, static_cast<float>(i) / static_cast<float>(steps)));
        Advance(OneStep);
    }
    TheInput().Up(to);
    TheStage().Step();
}

void Playthrough::Type(const std::string& text) {
    TheInput().Type(text);
    TheStage().Step();
}

void Playthrough::Advance(std::chrono::duration<double> time) {
    AdvanceUntil([] { return false; }, time);
}

bool Playthrough::AdvanceUntil(const std::function<bool()>& condition, std::chrono::duration<double> timeout) {
    auto steps = static_cast<int>(timeout.count() * StepsPerSecond + 0.5);
    for (int i = 0; i < steps; ++i) {
        if (condition()) return true;
        TheStage().Step();
        if (TheStage().stepCount % StepsPerSecond == 0) now = now + 1;
    }
    return condition();
}

bool Playthrough::AwaitWeb(const std::function<bool()>& condition) {
    return WaitUntil(condition, [this] { Advance(OneStep); });
}

void Playthrough::MarkDailyGiftTaken() { Storage().SetString("TimeLogin", now.ToString()); }

std::string TopPopupName() { return TopPopup() ? TopPopup()->node().name : ""; }
