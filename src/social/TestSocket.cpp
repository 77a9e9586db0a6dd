/*
 * Answers socket.io polling requests with one packet queue per session. A request without "sid"
 * opens a session, one with "d" delivers a packet, and any other collects what is queued. Nothing
 * is pushed, so an event reaches a client only at its next fetch.
 */
#include "social/TestSocket.h"

#include <utility>

#include "platform/base/Json.h"
#include "social/ConnectSocket.h"

namespace {
using namespace SocketPacket;

HttpResponse PacketResponse(const std::string& packets) {  // JSONP, a function call with one string
    return {.status = 200, .error = "", .body = "___eio[0](" + Json(packets).Serialize() + ");"};
}
}  // namespace

HttpResponse TestSocket::Handle(const HttpServer::Request& request) {
    const std::string& session = request["sid"];
    if (session.empty()) {  // a new client
        std::string newSession = "s" + std::to_string(++lastSessionNumber);
        // The entry itself marks the session as known, even while its queue is empty.
        pendingPackets[newSession] = {};
        Json opened = Json::Object{
            {"sid", newSession}, {"upgrades", Json::List{}}, {"pingInterval", 25000}, {"pingTimeout", 20000}};
        return PacketResponse(Opened + opened.Serialize());
    }
    if (!pendingPackets.contains(session))
        return {.status = 400, .error = "", .body = R"({"code":1,"message":"Session ID unknown"})"};
    if (request.form.contains("d")) {  // the client sends a packet; without "d", it fetches its pending packets
        HandlePacket(session, request["d"]);
        return {.status = 200, .error = "", .body = "ok"};
    }
    std::string packets;
    // Empties the queue while reading it, so a packet is handed out once, even if the response
    // gets lost.
    for (auto& packet : std::exchange(pendingPackets[session], {}))
        packets += (packets.empty() ? "" : std::string(1, Separator)) + packet;
    return PacketResponse(packets.empty() ? Noop : packets);
}

// Expects a known session, because [] would create a missing one. After Closed, further requests
// with that session get status 400.
void TestSocket::HandlePacket(const std::string& session, const std::string& packet) {
    if (packet == Closed) pendingPackets.erase(session);
    else if (packet == Connect)
        pendingPackets[session].push_back(Connect + Json(Json::Object{{"sid", session}}).Serialize());
    else if (packet.starts_with(Event))  // goes to all clients, including the sender
        for (auto& [client, packets] : pendingPackets) packets.push_back(packet);
}
