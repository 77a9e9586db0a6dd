#include "platform/base/Log.h"
#include "platform/net/HttpServer.h"
#include "support/EmptyStage.h"

class HttpServerTest : public EmptyStage {};

TEST_F(HttpServerTest, GetsWholeFormsAndAnswersBetweenSteps) {
    HttpServer::Question heard;
    HttpServer server([&](const HttpServer::Question& question) -> HttpAnswer {
        heard = question;
        if (question.path == "/hangs-up") return {};
        if (question.path == "/breaks") throw std::runtime_error("a fault of the service");
        return {418, "", "I am a teapot"};
    });
    auto finish = [&](const HttpRequest& request) {
        for (int steps = 0; steps < 3000 && !request.Done(); ++steps) Advance(1 / 60.0);
        return request.Answer();
    };
    std::string large(300'000, '&');
    HttpAnswer answer =
        finish(Http().Post(server.Address() + "/a/b?name=J%C3%B6", {{"one", "1 + 1 = 2"}, {"large", large}}));
    EXPECT_EQ(answer.status, 418);
    EXPECT_EQ(answer.body, "I am a teapot");
    EXPECT_EQ(heard.path, "/a/b");
    EXPECT_EQ(heard["name"], "Jö");
    EXPECT_EQ(heard["one"], "1 + 1 = 2");
    EXPECT_EQ(heard["large"], large);
    EXPECT_EQ(heard["nothing"], "");
    EXPECT_EQ(finish(Http().Get(server.Address() + "/hangs-up")).status, 0);
    EXPECT_EQ(finish(Http().Get(server.Address() + "/breaks")).status, 500);
    EXPECT_EQ(TakeLoggedErrors().size(), 1u);
}
