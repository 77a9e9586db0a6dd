#include "social/TestSocket.h"

#include "platform/base/Json.h"
#include "social/ConnectSocket.h"

namespace {
using namespace SocketPacket;

HttpResponse PacketResponse(const std::string& packets) {  // JSONP, a function call with one string
    return {200, "", "___eio[0](" + Json(packets).Serialize() + ");"};
}
}  // namespace

HttpResponse TestSocket::Handle(const HttpServer::Request& request) {
    const std::string& session = request["sid"];
    if (session.empty()) {  // a new client
        std::string newSession = "s" + std::to_string(++lastSession);
        queues[newSession];
        Json opened = Json::Object{
            {"sid", newSession}, {"upgrades", Json::List{}}, {"pingInterval", 25000}, {"pingTimeout", 20000}};
        return PacketResponse(Opened + opened.Serialize());
    }
    if (!queues.contains(session)) return {400, "", R"({"code":1,"message":"Session ID unknown"})"};
    if (request.form.contains("d")) {  // the client sends a packet; otherwise it fetches those that wait for it
        HandlePacket(session, request["d"]);
        return {200, "", "ok"};
    }
    std::string packets;
    for (auto& packet : std::exchange(queues[session], {}))
        packets += (packets.empty() ? "" : std::string(1, Separator)) + packet;
    return PacketResponse(packets.empty() ? Nothing : packets);
}

void TestSocket::HandlePacket(const std::string& session, const std::string& packet) {
    if (packet == Closed) queues.erase(session);
    else if (packet == Join)  // the client connects
        queues[session].push_back(Join + Json(Json::Object{{"sid", session}}).Serialize());
    else if (packet.starts_with(Event))
        for (auto& [client, packets] : queues) packets.push_back(packet);
}
