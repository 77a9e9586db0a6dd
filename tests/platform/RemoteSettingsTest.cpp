/*
 * Points the shared settings at a test server and checks which value RemoteSettings returns before
 * a fetch, after a good one and after an invalid one.
 */
#include <gtest/gtest.h>

#include <optional>
#include <string>
#include <utility>

#include "platform/device/Settings.h"
#include "platform/services/RemoteSettings.h"
#include "support/EmptyStage.h"
#include "support/WaitUntil.h"
#include "support/WebServer.h"

using RemoteSettingsTest = EmptyStage;

TEST_F(RemoteSettingsTest, ReplaceDefaultsAndIgnoreInvalidResponses) {
    std::string body = R"({"price": 7})";
    WebServer host([&](const std::string&) { return WebServer::Response("200 OK", body); });
    std::string previousAddress = std::exchange(TheSettings().webAddress, host.address);
    RemoteSettings remote;
    remote.defaults = Json::Object{{"price", 9}, {"name", "Mia"}};
    // Turns the callback into a return value by advancing the stage until `result` is set. No
    // answer by the end of the wait counts as a failure.
    auto fetch = [&] {
        std::optional<bool> result;
        remote.Fetch(root, [&](bool hasSucceeded) { result = hasSucceeded; });
        WaitUntil([&] { return result.has_value(); }, [] { Advance(0.02); });
        return result.value_or(false);
    };
    EXPECT_EQ(remote.Value("price").Int(), 9);
    EXPECT_TRUE(fetch());
    EXPECT_EQ(remote.Value("price").Int(), 7);
    // The response lacks "name", so its default must still apply.
    EXPECT_EQ(remote.Value("name").Text(), "Mia");
    body = "<html>";  // a Wi-Fi login page, for example
    EXPECT_FALSE(fetch());
    EXPECT_EQ(remote.Value("price").Int(), 7);
    TheSettings().webAddress = previousAddress;
}
