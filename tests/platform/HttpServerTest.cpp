/*
 * Sends requests from the client to a server in the same process and compares what the handler
 * received and what the client got back. Both advance with the steps of the stage, so the test
 * must keep stepping until a request is done.
 */
#include <gtest/gtest.h>

#include <stdexcept>
#include <string>

#include "platform/base/Log.h"
#include "platform/net/HttpServer.h"
#include "support/EmptyStage.h"

class HttpServerTest : public EmptyStage {};

TEST_F(HttpServerTest, ReceivesLargeFormsAndRespondsDuringSteps) {
    HttpServer::Request received;
    HttpServer server([&](const HttpServer::Request& request) -> HttpResponse {
        received = request;
        if (request.path == "/hang-up") return {};  // closes the connection without a response
        if (request.path == "/throw") throw std::runtime_error("a fault of the service");
        return {.status = 418, .error = "", .body = "I am a teapot"};
    });
    auto waitForResponse = [&](const HttpRequest& request) {
        // The limit makes a lost response fail the test instead of blocking it forever.
        for (int steps = 0; steps < 3000 && !request.IsDone(); ++steps) TheStage().Step();
        return request.Response();
    };
    std::string large(300'000, '&');  // three times as long when it is sent, as %26
    HttpResponse response = waitForResponse(
        Http().Post(server.Url() + "/a/b?name=J%C3%B6", {{"sum", "1 + 1 = 2"}, {"large", large}}));
    EXPECT_EQ(response.status, 418);
    EXPECT_EQ(response.body, "I am a teapot");
    EXPECT_EQ(received.path, "/a/b");
    EXPECT_EQ(received["name"], "Jö");
    EXPECT_EQ(received["sum"], "1 + 1 = 2");
    EXPECT_EQ(received["large"], large);
    EXPECT_EQ(received["missing"], "");
    EXPECT_EQ(waitForResponse(Http().Get(server.Url() + "/hang-up")).status, 0);
    // Keeps only what starts at the last colon, so the password before it is dropped.
    const std::string port = server.Url().substr(server.Url().rfind(':'));
    EXPECT_EQ(waitForResponse(Http().Get("http://127.0.0.1" + port)).status, 0) << "the password is missing";
    std::string fromElsewhere = server.Url();
    // On Linux this address also belongs to this machine, so only the server's choice of address
    // can keep the request out.
    fromElsewhere.replace(fromElsewhere.find("127.0.0.1"), 9, "127.0.0.2");
    EXPECT_EQ(waitForResponse(Http().Get(fromElsewhere)).status, 0)
        << "only 127.0.0.1 should reach the server";
    // An exception becomes a response with status 500, whereas an empty response gives 0.
    EXPECT_EQ(waitForResponse(Http().Get(server.Url() + "/throw")).status, 500);
    EXPECT_EQ(TakeLoggedErrors().size(), 1u) << "only the exception should be logged";
}
