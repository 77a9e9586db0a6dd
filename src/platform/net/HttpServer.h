// A small web server inside the game, for services that are simulated locally. Only this machine can reach it, at a
// port chosen by the system, and only the game knows the password in Url(). It works on the main thread, in each step of
// HttpClient, so a test that advances the game also runs the server. A response takes a few steps.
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
        const std::string& operator[](const std::string& field) const;  // "" if the field is missing
    };
    // If the status of the response is 0, the server closes the connection without a response.
    using Handler = std::function<HttpResponse(const Request&)>;

    explicit HttpServer(Handler handler);  // throws if the server cannot be started
    ~HttpServer();

    void SetPaused(bool isPaused);  // for tests: while it is paused, requests wait

    const std::string& Url() const { return url; }  // "http://game:PASSWORD@127.0.0.1:41234", so never log it

  private:
    struct Data;
    std::shared_ptr<Data> data;
    std::string url;
};
