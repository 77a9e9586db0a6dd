// Sends requests to web servers in the background. Responses arrive on the main thread, between two steps.
//
//     HttpRequest request = Http().Get(url, {.timeout = 15});            // in a Task
//     co_await Until([&] { return request.IsDone(); });
//     if (request.Response().Ok()) Read(request.Response().body);
//
//     Http().Post(url, {{"user_id", "0"}}).Then(*this, [this](const HttpResponse& response) { ... });
//
// A request is cancelled when the last HttpRequest that refers to it is destroyed, for example when a task
// ends because its node is hidden. With Then, it is cancelled when the owner is removed, and the callback is
// not called.
#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "platform/base/Ref.h"

struct HttpResponse {
    int status = 0;     // HTTP status: 200, 404 ...; 0 if no complete response arrived
    std::string error;  // why no response arrived: no connection, timeout ...
    std::string body;   // also of error pages; empty if it was written to a file

    bool Arrived() const { return status != 0; }
    bool Ok() const { return status >= 200 && status < 300; }
};

struct HttpOptions {
    float timeoutSeconds = 0;        // for the whole request; 0: no limit, as long as data keeps arriving
    std::filesystem::path toFile{};  // the body is written there, unless it is incomplete or an error page
};

using HttpForm = std::vector<std::pair<std::string, std::string>>;  // fields are sent in this order

class HttpRequest {
  public:
    HttpRequest() = default;  // counts as done, without a response
    bool IsDone() const;
    float Progress() const;  // 0 to 1; stays 0 until the end if the server doesn't send the size
    const HttpResponse& Response() const;
    void Cancel() { transfer.reset(); }
    void Then(Removable& owner, std::function<void(const HttpResponse&)> callback) const;

  private:
    friend class HttpClient;
    class Transfer;
    std::shared_ptr<Transfer> transfer;
};

class HttpClient {
  public:
    HttpClient();
    ~HttpClient();

    HttpRequest Get(const std::string& url, HttpOptions options = {});
    HttpRequest Post(const std::string& url, const HttpForm& form, HttpOptions options = {});
    void Step();  // called by the stage in every step

    bool HasNetwork() const;  // also true if `webFolder` makes a network unnecessary

    // file:// URLs must lie in this folder. It is empty unless Settings::webAddress is such a URL.
    std::filesystem::path webFolder;
    std::optional<std::filesystem::path> LocalFile(const std::string& url) const;  // nullopt if outside it
    bool offline = false;  // simulates a missing network: all new requests fail

    // For tests: answers all requests instead of the network. The response arrives in the next step.
    std::function<HttpResponse(const std::string& url, const HttpForm& form)> fakeServer;

  private:
    friend class HttpRequest;
    HttpRequest Start(const std::string& url, const HttpForm* form, HttpOptions options);

    struct Data;
    std::unique_ptr<Data> data;
};

HttpClient& Http();
