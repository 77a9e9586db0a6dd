// A local web server for one test, on a free port. The test supplies the function that handles the requests, which
// runs on the server's own thread.
#pragma once
#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <functional>
#include <iterator>
#include <stdexcept>
#include <string>
#include <thread>
#include <utility>

class WebServer {
  public:
    // The function receives the request, "GET /path HTTP/1.1 ...", and returns the response with its headers. If the
    // response is empty, the server hangs up after 0.3 seconds.
    explicit WebServer(std::function<std::string(const std::string&)> handle) : handler(std::move(handle)) {
        sockaddr_in endpoint{};
        endpoint.sin_family = AF_INET;
        endpoint.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof endpoint;
        if (bind(listener, reinterpret_cast<sockaddr*>(&endpoint), size) != 0 || listen(listener, 8) != 0)
            throw std::runtime_error("cannot open a port for the test's web server");
        getsockname(listener, reinterpret_cast<sockaddr*>(&endpoint), &size);
        address = "http://127.0.0.1:" + std::to_string(ntohs(endpoint.sin_port));
        thread = std::thread([this] { Serve(); });
    }
    ~WebServer() {
        shutdown(listener, SHUT_RDWR);
        thread.join();
        close(listener);
    }
    static std::string Response(const std::string& status, const std::string& body) {  // status: "200 OK"
        return "HTTP/1.1 " + status +
               "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
    }
    std::string address;  // "http://127.0.0.1:PORT"

  private:
    static constexpr size_t ChunkSize = 1 << 20;
    void Serve() {
        for (int client; (client = accept(listener, nullptr, nullptr)) >= 0; close(client)) {
            // Waits for the request, or until the test is over: a client that gave up may never send one.
            pollfd sockets[] = {{client, POLLIN, 0}, {listener, 0, 0}};
            poll(sockets, std::size(sockets), /*timeout=*/-1);
            std::string request(1 << 16, '\0');
            const ssize_t size = recv(client, request.data(), request.size(), MSG_DONTWAIT);
            if (size <= 0) continue;
            request.resize(static_cast<size_t>(size));
            std::string response = handler(request);
            if (response.empty()) usleep(300'000);
            std::string_view unsent = response;
            for (ssize_t sent;
                 (sent = send(client, unsent.data(), std::min(unsent.size(), ChunkSize), MSG_NOSIGNAL)) > 0;) {
                unsent.remove_prefix(static_cast<size_t>(sent));
                if (unsent.empty()) break;
                usleep(200'000);  // slows down large responses, so that tests can see the progress
            }
        }
    }
    std::function<std::string(const std::string&)> handler;
    int listener = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    std::thread thread;
};
