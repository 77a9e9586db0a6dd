/*
 * Follows the player from the title screen to the first scene, which depends on what the store
 * holds. A new player has to accept first and lands in the first level; one with a won level goes
 * to the map. OpenTitle begins the start and Arrives waits up to six seconds for a scene.
 */
#include <filesystem>

#include "app/ProcessLoading.h"
#include "app/Services.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/store/KeyValueStore.h"
#include "platform/text/Language.h"
#include "state/ConnectDB.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/UserDataUtils.h"
#include "support/Playthrough.h"

namespace {
// The first seconds of the program, with what the player's store holds from before.
class Start : public testing::Test {
  protected:
    static void SetUpTestSuite() { StartServices(); }
    // These globals outlive the fixture, so the next test would otherwise begin with this one's
    // level and wallet.
    ~Start() override {
        GameSetting = {};
        GameConstan = {};
        Texts().Use("ENGLISH");
    }
    static void OpenTitle() { TheStage().Open("Loading"); }
    bool Arrives(const std::string& scene) {
        return play.AdvanceUntil([&] { return TheStage().SceneName() == scene; }, 6s);
    }
    Playthrough play{{}};
    std::string version = TheDevice().AppVersion();
};
}  // namespace

TEST_F(Start, ANewPlayerAgreesAndStandsInTheFirstLevel) {
    OpenTitle();
    play.Advance(1s);
    EXPECT_FALSE(ProcessLoading::IsLoading()) << "it waits for the player";
    std::string opened;
    TheDevice().openLink = [&](const std::string& address) { opened = address; };
    play.Tap("text-PrivacyLink");
    // The hook refers to the local string above, so it must not stay behind after the test.
    TheDevice().openLink = nullptr;
    EXPECT_TRUE(opened.ends_with("/privacy.html")) << opened;

    play.Tap("button-accept");
    EXPECT_TRUE(Arrives("Donut"));
    EXPECT_EQ(GameSetting.Num_Levels, 1);
    EXPECT_GT(GameSetting.Max_Cus, 0);

    // Clearing the settings but not the store imitates a restart: the agreement has to come from
    // the store.
    GameSetting = {};
    OpenTitle();  // the program was closed in the middle of the first level
    EXPECT_TRUE(Arrives("Donut")) << "nobody agrees twice";
}

TEST_F(Start, WhoHasWonALevelComesToTheMap) {
    UserDataUtils::SetInt("FirstInteraction", 1);
    UserDataUtils::SetInt("Levels1", 2);
    OpenTitle();
    EXPECT_TRUE(Arrives("Map1"));
}
