/*
 * Plays through claiming a gift code, with a small web server in the test program that stands in
 * for the online table. A test puts the server's answer into tableResponse, opens a screen and
 * waits for the game to react. Game time moves only when the test advances it, but the answer
 * arrives in real time, so the tests wait with AwaitWeb() or WaitInRealTime() before they look at
 * the result.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <string>
#include <utility>
#include <vector>

#include "meta/GiftCode.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Text.h"
#include "platform/widgets/TextInput.h"
#include "state/GameConstan.h"
#include "state/UserDataSyncTask.h"
#include "support/QuietMap.h"
#include "support/SaveScreenshot.h"
#include "support/WebServer.h"

namespace {
constexpr int Unused = 0, Used = 1;  // states of a code in the online table

struct GiftCodes : QuietMap {
    // Runs before the members are destroyed, so the settings stop pointing to the server while it
    // still exists. Removing the folder keeps tables of this test out of the next one.
    ~GiftCodes() override {
        TheSettings().webAddress = previousAddress;
        std::filesystem::remove_all(TheDevice().DataFolder() / "tables");
    }
    // Builds one row of the table as a JSON object. The caller adds the square brackets and the
    // commas between rows.
    static std::string Row(int state, const std::string& device, const std::string& code = "DONUT2026") {
        return R"({"code": ")" + code + R"(", "amountCoin": 500, "amountGem": 5, "state": )" +
               std::to_string(state) + R"(, "deviceID": ")" + device + "\"}";
    }
    // Each step sleeps for 10 ms and advances the game by 20 ms. A wait of 500 ms thus takes 50
    // steps and moves the game on by one second.
    void WaitInRealTime(std::chrono::duration<double> time) {  // the server runs in a thread of its own
        for (int i = 0; i < time / 10ms; ++i) {
            usleep(10'000);
            play.Advance(0.02s);
        }
    }
    // The wait ends when another screen has opened or the code is marked as wrong. A code that was
    // refused therefore returns "gift-code".
    std::string Claim() {  // returns the name of the topmost screen afterwards
        OpenScreen("gift-code");
        play.Find<TextInput>("code-field")->SetValue("DONUT2026");
        play.Tap("gift-code/button-claim");
        play.AwaitWeb([&] { return TopPopupName() != "gift-code" || play.IsShown("gift-code/wrong"); });
        play.Advance(0.5s);
        return TopPopupName();
    }

    // The order of these three members matters: the server's function reads tableResponse, and
    // previousAddress is initialized last because it needs the address of the running server.
    std::string tableResponse;  // to requests for the table of codes
    // Reads tableResponse anew for each request, so a test can change the table while the server
    // runs.
    WebServer server{[this](const std::string& request) {
        return request.find("GiftCode") == std::string::npos ? WebServer::Response("404 Not Found", "")
                                                             : tableResponse;
    }};
    std::string previousAddress = std::exchange(TheSettings().webAddress, server.address);
};
}  // namespace

TEST_F(GiftCodes, CodesWorkOnceAndOnlyOnTheirOwnDevice) {
    const std::string device = TheDevice().Id();
    OpenQuietMap();
    struct Case {
        const char* name;
        std::string rows, expectedPopup;
        const char* status = "200 OK";
    };
    // The cases share one game and must stay in this order: the case that ends with "reward" uses
    // up the code, and the two after it rely on that.
    for (auto& [name, rows, expectedPopup, status] : std::vector<Case>{
             {"unknown", "[]", "gift-code"},
             {"used", "[" + Row(Used, device) + "]", "gift-code"},
             {"belongs to another device", "[" + Row(Unused, "x") + "]", "gift-code"},
             {"login page of a hotel's Wi-Fi", "<html>Welcome to our hotel</html>", "no-internet"},
             {"overloaded host", "", "no-internet", "503 Service Unavailable"},
             {"used by another device, but not by this one",
              "[" + Row(Used, "x") + "," + Row(Unused, device) + "]", "reward"},
             {"used again, although the table still says unused", "[" + Row(Unused, device) + "]",
              "gift-code"},
             {"with another saved game", "[" + Row(Unused, device) + "]", "gift-code"}}) {
        SCOPED_TRACE(name);
        // The device remembers used codes even if another saved game replaces the player's progress.
        if (name == std::string_view("with another saved game"))
            UserDataSyncTask.ForceUseDataFromServer(R"({"Levels1": 14})", /*clearAllOldData=*/1);
        // Removes what the previous case left behind, so that only the response below counts.
        std::filesystem::remove_all(TheDevice().DataFolder() / "tables");
        tableResponse = WebServer::Response(status, rows);
        // Read only now, because the saved game that was loaded above may have changed the
        // balance.
        const int coins = GameConstan.GetCoin();
        EXPECT_EQ(Claim(), expectedPopup);
        if (expectedPopup == "reward") {
            EXPECT_EQ(ValueIfKilledNow(&GameConstanState::GetCoin), coins + 500)
                << "the reward should survive a crash before the player collects it";
            play.Advance(3s);
            play.Tap("button-collect");
            play.Advance(5s);
            EXPECT_EQ(GameConstan.GetCoin(), coins + 500);
        } else {
            // Tells a refused code from a failed connection, which opens "no-internet" and must
            // not call the code wrong.
            EXPECT_EQ(play.IsShown("gift-code/wrong"), expectedPopup == "gift-code");
            EXPECT_EQ(GameConstan.GetCoin(), coins);
        }
        // The next case has to start from the map, so the screens are closed one by one from the
        // top.
        while (UIPopup* open = TopPopup()) {
            open->HidePopup();
            play.Advance(0.5s);
        }
        EXPECT_FALSE(play.IsShown("note")) << "the tooltip should disappear with its screen";
    }
}

TEST_F(GiftCodes, AnAccidentalSpaceIsPointedOut) {
    tableResponse = WebServer::Response("200 OK", "[]");
    OpenQuietMap();
    OpenScreen("gift-code");
    play.Find<TextInput>("code-field")->SetValue("DONUT2026 ");
    play.Tap("gift-code/button-claim");
    ASSERT_TRUE(play.AwaitWeb([&] { return play.IsShown("note"); }));
    play.Advance(0.5s);
    SaveScreenshot("space-in-code");
    EXPECT_EQ(play.Find<Text>("note/words")->PlainText(), Translate("GiftCodeBlank"));
    play.Find<TextInput>("code-field")->SetValue("DONUT2027");
    // The old mark must be gone before the next tap, otherwise the wait below would end at once
    // without a new answer.
    ASSERT_FALSE(play.IsShown("gift-code/wrong"));
    play.Tap("gift-code/button-claim");
    EXPECT_TRUE(play.AwaitWeb([&] { return play.IsShown("gift-code/wrong"); }))
        << "the player should be able to try again";
    OpenScreen("keys-info");
    EXPECT_FALSE(play.IsShown("note")) << "the tooltip should disappear when another screen covers its own";
}

TEST_F(GiftCodes, TheSettingsShowTheButtonOnlyForUnusedCodes) {
    tableResponse = WebServer::Response("200 OK", "[" + Row(Unused, TheDevice().Id()) + "]");
    OpenQuietMap();
    OpenScreen("gift-code");
    play.Find<TextInput>("code-field")->SetValue("DONUT2026");
    play.Tap("gift-code/button-claim");
    TopPopup()->HidePopup();  // before the response arrives, so the code stays unused
    // Leaves time for the late response, which must not open a reward on the map.
    WaitInRealTime(500ms);
    EXPECT_EQ(TopPopupName(), "");
    OpenScreen("settings");
    EXPECT_TRUE(play.AwaitWeb([&] { return play.IsShown("button-gift-code"); }));
    const ModelGiftCode codeInTable{"DONUT2026", 500, 5, Unused, TheDevice().Id()};
    // Marks the code as used directly, without going through the screen and its reward.
    GiftCode::MarkUsed(codeInTable, TheStage().Persistent());
    WaitInRealTime(300ms);
    TopPopup()->HidePopup();
    play.Advance(1s);
    OpenScreen("settings");
    // A button that stays away can't be awaited, so the response gets a fixed time to arrive.
    WaitInRealTime(300ms);
    EXPECT_FALSE(play.IsShown("button-gift-code"));
    // The table gets a second row, first with a new code, then with the used code again. Each brings the button
    // back, because every row can be used once.
    for (const char* code : {"WINTER26", "DONUT2026"}) {
        // In the second round both rows hold DONUT2026. One of them counts as used, which leaves
        // the other to claim.
        tableResponse = WebServer::Response(
            "200 OK", "[" + Row(Unused, TheDevice().Id()) + "," + Row(Unused, TheDevice().Id(), code) + "]");
        TopPopup()->HidePopup();
        play.Advance(1s);
        OpenScreen("settings");
        EXPECT_TRUE(play.AwaitWeb([&] { return play.IsShown("button-gift-code"); })) << code;
    }
}
