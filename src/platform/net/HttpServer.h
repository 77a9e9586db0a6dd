// A small web server inside the program, for services that stand in for real ones. It is reached from this machine only and
// works between two steps of the main loop like HttpClient: no thread, no fixed port, and a test that steps the game steps
// the server, too. A request is answered after a few steps.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "platform/net/HttpClient.h"

class HttpServer {
  public:
    struct Question {
        std::string path;                         // "/api2/user_sync_data"
        std::map<std::string, std::string> form;  // fields of the address and of a posted form
        const std::string& operator[](const std::string& field) const;  // "" if it was not sent
    };
    using Answers = std::function<HttpAnswer(const Question&)>;  // status 0 hangs up

    explicit HttpServer(Answers answers);  // throws if this machine has no free port
    ~HttpServer();

    const std::string& Address() const { return address; }  // "http://127.0.0.1:41234"

  private:
    struct Data;
    std::shared_ptr<Data> data;
    std::string address;
};
