/*
 * Fetches settings from a web server run by the test, which first sends valid JSON and then HTML.
 * Received values take precedence over defaults, and a failed fetch leaves the earlier values in
 * place.
 */
#include "platform/device/Settings.h"
#include "platform/services/RemoteSettings.h"
#include "support/Await.h"
#include "support/EmptyStage.h"
#include "support/WebServer.h"

using Peers = EmptyStage;

TEST_F(Peers, RemoteSettingsReplaceTheirDefaultsAndSurviveABrokenResponse) {
    std::string body = R"({"price": 7})";
    // The handler captures `body` by reference, so assigning to it later changes the next
    // response.
    WebServer host([&](const std::string&) { return WebServer::Response("200 OK", body); });
    std::string before = std::exchange(TheSettings().webAddress, host.address);
    RemoteSettings remote;
    remote.defaults = Json::Object{{"price", 9}, {"name", "Mia"}};
    auto fetch = [&] {
        std::optional<bool> fetched;
        remote.Fetch(root, [&](bool good) { fetched = good; });
        Await([&] { return fetched.has_value(); }, [] { Advance(0.02); });
        return fetched.value_or(false);
    };
    EXPECT_EQ(remote.Value("price").Int(), 9);
    EXPECT_TRUE(fetch());
    EXPECT_EQ(remote.Value("price").Int(), 7);
    EXPECT_EQ(remote.Value("name").Text(), "Mia");
    body = "<html>";
    EXPECT_FALSE(fetch());
    EXPECT_EQ(remote.Value("price").Int(), 7);
    // The settings are shared with other tests.
    TheSettings().webAddress = before;
}
