#include "social/TestSocket.h"

#include "platform/base/Json.h"

namespace {
HttpAnswer Packets(const std::string& packets) {
    return {200, "", "___eio[0](" + Json(packets).Write() + ");"};
}
}  // namespace

HttpAnswer TestSocket::Answer(const HttpServer::Question& question) {
    const std::string& session = question["sid"];
    if (session.empty()) {
        std::string fresh = "s" + std::to_string(++last);
        waiting[fresh];
        Json opened = Json::Object{
            {"sid", fresh}, {"upgrades", Json::List{}}, {"pingInterval", 25000}, {"pingTimeout", 20000}};
        return Packets("0" + opened.Write());
    }
    if (!waiting.contains(session)) return {400, "", R"({"code":1,"message":"Session ID unknown"})"};
    if (question.form.contains("d")) {
        Take(session, question["d"]);
        return {200, "", "ok"};
    }
    std::string all;
    for (auto& packet : std::exchange(waiting[session], {})) all += (all.empty() ? "" : "\x1e") + packet;
    return Packets(all.empty() ? "6" : all);  // 6: nothing new
}

void TestSocket::Take(const std::string& session, const std::string& packet) {
    if (packet == "1") waiting.erase(session);
    else if (packet == "40") waiting[session].push_back("40" + Json(Json::Object{{"sid", session}}).Write());
    else if (packet.starts_with("42"))
        for (auto& [one, packets] : waiting) packets.push_back(packet);
}
