// Requests to web servers. They run in the background; responses arrive on the main thread, between two
// steps.
//
//     HttpRequest request = Http().Get(address, {.timeout = 15});        // in a Task
//     co_await Until([&] { return request.Done(); });
//     if (request.Response().Ok()) Read(request.Response().body);
//
//     Http().Post(address, {{"user_id", "0"}}).Then(*this, [this](const HttpResponse& response) { ... });
//
// A request is cancelled when its last holder is gone; a hidden node, for example, ends its tasks. With Then,
// the request belongs to the given owner, and the callback never runs after the owner is gone.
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
    std::string error;  // why none arrived: no connection, timeout ...
    std::string body;   // error pages included; empty if written to a file

    bool Arrived() const { return status != 0; }
    bool Ok() const { return status >= 200 && status < 300; }
};

struct HttpOptions {
    float timeout = 0;               // seconds for the whole request; 0: until nothing arrives for a minute
    std::filesystem::path toFile{};  // receives the complete body, but never an error page
};

using HttpForm = std::vector<std::pair<std::string, std::string>>;  // fields are sent in this order

class HttpRequest {
  public:
    HttpRequest() = default;  // done, without a response
    bool Done() const;
    float Progress() const;  // 0 to 1; stays 0 if the server does not send the size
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

    HttpRequest Get(const std::string& address, HttpOptions options = {});
    HttpRequest Post(const std::string& address, const HttpForm& form, HttpOptions options = {});
    void Step();  // called by the stage in every step

    bool HasNetwork() const;  // true if a network interface is up, or if no network is needed

    std::filesystem::path webFolder;  // the only folder file:// addresses may point into; from the settings
    std::optional<std::filesystem::path> FileOf(const std::string& address) const;  // nullopt if outside it
    bool offline = false;  // simulates a missing network: every new request fails

    // Lets a test or a stand-in server answer instead of the network, one step after the request.
    std::function<HttpResponse(const std::string& address, const HttpForm& form)> standIn;

  private:
    friend class HttpRequest;
    HttpRequest Start(const std::string& address, const HttpForm* form, HttpOptions options);

    struct Data;
    std::unique_ptr<Data> data;
};

HttpClient& Http();
