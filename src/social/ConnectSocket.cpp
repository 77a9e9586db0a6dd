#include "social/ConnectSocket.h"

#include <sstream>
#include <utility>

#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/device/Settings.h"
#include "platform/net/HttpClient.h"
#include "platform/scene/Stage.h"

REGISTER_COMPONENT(ConnectSocket);

namespace {
// Both in real time, which Stage::timeScale doesn't slow or stop.
constexpr float PollSeconds = 0.5f, RetrySeconds = 3;
constexpr int MaxReconnectAttempts = 5;

// Responses are JSONP, a function call with one string: ___eio[0]("...");
std::string UnwrapJsonp(const std::string& body) {
    size_t first = body.find('('), last = body.rfind(')');
    return first < last && last != std::string::npos
               ? Json::Parse(body.substr(first + 1, last - first - 1)).Text()
               : "";
}
}  // namespace

std::string ConnectSocket::Url() const {
    const std::string& server = TheSettings().serverAddress;
    std::string host = server.substr(0, server.find('/', server.find("://") + 3));
    // "j=0" asks for responses in JSONP.
    return host + "/socket.io/?EIO=4&transport=polling&j=0" + (sessionId.empty() ? "" : "&sid=" + sessionId);
}

void ConnectSocket::OnStart() { Open(); }
void ConnectSocket::OnDestroy() {
    if (!sessionId.empty()) Send(SocketPacket::Closed);
}

void ConnectSocket::Send(const std::string& packet) const {
    // A JSONP client posts the packet in the form field "d". The request belongs to a persistent node, so that it
    // outlives this component.
    Http().Post(Url(), {{"d", packet}}).Then(TheStage().Persistent(), [](const HttpResponse&) {});
}

void ConnectSocket::Emit(const char* event, const char* message) const {
    if (connected) Send(SocketPacket::Event + Json(Json::List{event, message}).Serialize());
}
// Test messages with fixed, meaningless values.
void ConnectSocket::SendChatMessage() { Emit("chat message", "hello!!!"); }
void ConnectSocket::SendTimerMessage() { Emit("timer", "12321312"); }

void ConnectSocket::Open() {
    sessionId.clear();  // the server responds to a request without a session by opening one
    Poll();
}

void ConnectSocket::Poll() {
    Http().Get(Url()).Then(*this, [this](const HttpResponse& response) {
        std::istringstream packets(response.Ok() ? UnwrapJsonp(response.body) : "");
        // An empty response is an error, too: a server without news sends the packet Noop.
        if (packets.peek() == EOF) return HandleDisconnect();
        for (std::string packet; std::getline(packets, packet, SocketPacket::Separator);)
            HandlePacket(packet);
        if (!sessionId.empty()) After(RealSeconds(PollSeconds), "poll", [this] { Poll(); });
    });
}

void ConnectSocket::HandlePacket(const std::string& packet) {
    using namespace SocketPacket;
    if (packet.starts_with(Opened)) {
        sessionId = Json::Parse(packet.substr(1))["sid"].Text();
        Send(Connect);
    } else if (packet == Ping) {
        Send(Pong);
    } else if (packet.starts_with(Connect)) {
        connected = true;
        Log(std::exchange(reconnectAttempts, 0) ? "Reconnected" : "Connected");
    } else if (packet.starts_with(Event)) {
        Json event = Json::Parse(packet.substr(2));  // ["chat message", "hello!!!"]
        if (event[0].Text() == "chat message") Log("OnChatMessage : " + event[1].Text());
    } else if (packet.starts_with(ConnectError)) {
        LogWarning("server error!");
    } else if (packet == Closed || packet == Disconnect) {
        HandleDisconnect();
    }
}

void ConnectSocket::HandleDisconnect() {
    sessionId.clear();
    if (std::exchange(connected, false)) Log("Disconnected");
    else LogWarning("Internal error!");  // no connection was open
    if (reconnectAttempts == MaxReconnectAttempts) return Log("ReconnectFailed");
    ++reconnectAttempts;
    Log("Reconnecting");
    auto reconnect = [this] {
        Log("ReconnectAttempt");
        Open();
    };
    After(RealSeconds(RetrySeconds), "reconnect", reconnect);
}
