// Tests the online tools for testers: a client for the chat server, and copies of saved games in an
// online spreadsheet.
#include <gtest/gtest.h>

#include <string>

#include "platform/net/HttpClient.h"
#include "social/ConnectSocket.h"
#include "social/SaveGG.h"
#include "state/Items.h"
#include "support/Devices.h"

namespace {
struct Testers : Devices {
    ~Testers() override { Http().offline = false; }
};
}  // namespace

TEST_F(Testers, TheChatReconnectsWhenOnlineAgain) {
    SwitchTo("tablet");
    testing::internal::CaptureStderr();
    testing::internal::CaptureStdout();
    auto& socket = TheStage().Persistent().AddChild("socket").Add<ConnectSocket>();
    play.Advance(2s);
    socket.SendChatMessage();
    play.Advance(2s);
    Http().offline = true;
    play.Advance(5s);
    EXPECT_FALSE(socket.IsConnected());
    Http().offline = false;
    play.Advance(8s);
    EXPECT_TRUE(socket.IsConnected());
    std::string output = testing::internal::GetCapturedStdout() + testing::internal::GetCapturedStderr();
    size_t position = 0;
    for (const char* line :
         {"Connected", "OnChatMessage : hello!!!", "Disconnected", "Reconnecting", "Reconnected"})
        EXPECT_NE(position = output.find(line, position), std::string::npos) << line << " in " << output;
}

TEST_F(Testers, CopiesAreRestoredCompletelyOrNotAtAll) {
    SwitchTo("tablet");
    auto cloudCopy = SaveGG::Instance();
    GameConstan.SetCoin(300);
    UserDataUtils::SetInt("Meat_Up", 2);
    for (int gems : {1, 2}) {  // the first save adds a row to the spreadsheet, the second replaces it
        GameConstan.SetGem(gems);
        cloudCopy->SaveCurrent();
        play.Advance(1s);
    }
    GameConstan.SetCoin(5);
    GameConstan.SetGem(5);
    UserDataUtils::SetInt("Meat_Up", 3);
    cloudCopy->Fetch();
    play.Advance(1s);
    EXPECT_EQ(GameConstan.GetCoin(), 5) << "fetching a copy should not restore it yet";
    for (const char* damaged : {"x", "", "9"}) {
        std::string intact = Storage().GetString("coffeeTemp");  // the fetched upgrade level of the coffee, 1 to 3
        Storage().SetString("coffeeTemp", damaged);
        EXPECT_FALSE(cloudCopy->LoadServer());  // applies the fetched copy if it is valid
        EXPECT_EQ(GameConstan.GetCoin(), 5);
        Storage().SetString("coffeeTemp", intact);
    }
    EXPECT_TRUE(cloudCopy->LoadServer());
    EXPECT_EQ(GameConstan.GetCoin(), 300);
    EXPECT_EQ(GameConstan.GetGem(), 2);
    EXPECT_EQ(UpgradeLevel("Meat_Up"), 2);
}
