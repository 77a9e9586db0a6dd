// A small web server inside the game, for stand-ins for real services. Only this machine can reach it. Like
// HttpClient, it runs between two steps of the main loop: it needs no thread and no fixed port, and a test
// that steps the game also steps the server. A response takes a few steps.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "platform/net/HttpClient.h"

class HttpServer {
  public:
    struct Request {
        std::string path;                         // "/api2/user_sync_data"
        std::map<std::string, std::string> form;  // fields of the query string and of a posted form
        const std::string& operator[](const std::string& field) const;  // "" if it was not sent
    };
    using Handler = std::function<HttpResponse(const Request&)>;  // status 0 closes the connection

    explicit HttpServer(Handler handler);  // throws if this machine has no free port
    ~HttpServer();

    const std::string& Address() const { return address; }  // "http://127.0.0.1:41234"

  private:
    struct Data;
    std::shared_ptr<Data> data;
    std::string address;
};
