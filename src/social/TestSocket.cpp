#include "social/TestSocket.h"

#include "platform/base/Json.h"

namespace {
// The packet types are listed in ConnectSocket.cpp.
HttpResponse PacketResponse(const std::string& packets) {
    return {200, "", "___eio[0](" + Json(packets).Serialize() + ");"};
}
}  // namespace

HttpResponse TestSocket::Handle(const HttpServer::Request& request) {
    const std::string& session = request["sid"];
    if (session.empty()) {
        std::string newSession = "s" + std::to_string(++lastSession);
        queues[newSession];
        Json opened = Json::Object{
            {"sid", newSession}, {"upgrades", Json::List{}}, {"pingInterval", 25000}, {"pingTimeout", 20000}};
        return PacketResponse("0" + opened.Serialize());
    }
    if (!queues.contains(session)) return {400, "", R"({"code":1,"message":"Session ID unknown"})"};
    if (request.form.contains("d")) {
        HandlePacket(session, request["d"]);
        return {200, "", "ok"};
    }
    std::string packets;
    for (auto& packet : std::exchange(queues[session], {}))
        packets += (packets.empty() ? "" : "\x1e") + packet;
    return PacketResponse(packets.empty() ? "6" : packets);  // 6: nothing new
}

void TestSocket::HandlePacket(const std::string& session, const std::string& packet) {
    if (packet == "1") queues.erase(session);
    else if (packet == "40")
        queues[session].push_back("40" + Json(Json::Object{{"sid", session}}).Serialize());
    else if (packet.starts_with("42"))
        for (auto& [client, packets] : queues) packets.push_back(packet);
}
