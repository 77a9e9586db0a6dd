// A test client for the live server (socket.io) that runs beside the game server: it connects, logs what it
// receives and can send two messages. It polls over HTTP, which socket.io offers to clients without WebSockets.
#pragma once
#include "platform/scene/Component.h"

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

    std::string session;  // empty until the server has opened one
    bool connected = false;
    int reconnectAttempts = 0;  // since the connection was lost
};
