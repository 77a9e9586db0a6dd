// A test client for the socket.io server that runs beside the game server: it connects, logs chat messages and can
// send two fixed messages. It polls over HTTP, which socket.io offers to clients without WebSockets.
#pragma once
#include <string>

#include "platform/scene/Component.h"

// Packet types of socket.io: the digits that a packet starts with. A server without news sends Noop. It answers
// Connect with Connect.
namespace SocketPacket {
inline constexpr const char *Opened = "0", *Closed = "1", *Ping = "2", *Pong = "3", *Noop = "6",
                            *Connect = "40", *Disconnect = "41", *Event = "42", *ConnectError = "44";
inline constexpr char Separator = '\x1e';  // between the packets of a response
}  // namespace SocketPacket

class ConnectSocket : public Component {
  public:
    void SendChatMessage();
    void SendTimerMessage();
    bool IsConnected() const { return connected; }

    void OnStart() override;
    void OnDestroy() override;

  private:
    std::string Url() const;
    void Send(const std::string& packet) const;
    void Emit(const char* event, const char* message) const;
    void Open();
    void Poll();
    void HandlePacket(const std::string& packet);
    void HandleDisconnect();

    std::string sessionId;  // empty until the server has sent it
    bool connected = false;
    int reconnectAttempts = 0;  // since the last successful connection
};
