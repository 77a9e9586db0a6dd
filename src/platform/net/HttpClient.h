// Requests to web servers. They run beside the game; answers appear on the main thread, between two steps.
//
//     HttpRequest request = Http().Get(address, {.timeout = 15});        in a Task
//     co_await Until([&] { return request.Done(); });
//     if (request.Answer().Ok()) Read(request.Answer().body);
//
//     Http().Post(address, {{"user_id", "0"}}).Then(*this, [this](const HttpAnswer& answer) { ... });
//
// A request belongs to whoever holds it: when the last holder is gone (a hidden node ends its tasks), so is
// the request. One with Then belongs to the owner named there, and its call never runs after the owner's end.
#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "platform/base/Ref.h"

struct HttpAnswer {
    int status = 0;     // what the server says: 200, 404 ...; 0 if no whole answer came
    std::string error;  // why none came: no connection, time-out ...
    std::string body;   // also of an error page; empty when it went to a file

    bool Arrived() const { return status != 0; }
    bool Ok() const { return status >= 200 && status < 300; }
};

struct HttpOptions {
    float timeout = 0;               // seconds for the whole; 0: as long as something arrives once a minute
    std::filesystem::path toFile{};  // gets the body once it is there whole; an error page never gets there
};

using HttpForm = std::vector<std::pair<std::string, std::string>>;  // fields are sent in this order

class HttpRequest {
  public:
    HttpRequest() = default;  // done, without an answer
    bool Done() const;
    float Progress() const;  // 0 to 1; stays 0 while the server does not tell the size
    const HttpAnswer& Answer() const;
    void Cancel() { transfer.reset(); }
    void Then(Removable& owner, std::function<void(const HttpAnswer&)> call) const;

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
    void Step();  // the stage calls it in every step

    bool HasNetwork() const;  // whether there is any way out of this machine, or none is needed

    std::filesystem::path webFolder;  // the only place file:// addresses may lead to; from the settings
    std::optional<std::filesystem::path> FileOf(const std::string& address) const;  // none unless it lies in there
    bool offline = false;  // pulls the plug: every new request fails as without a network

    // A test or a stand-in server answers here in place of the network, one step after the request.
    std::function<HttpAnswer(const std::string& address, const HttpForm& form)> standIn;

  private:
    friend class HttpRequest;
    HttpRequest Start(const std::string& address, const HttpForm* form, HttpOptions options);

    struct Data;
    std::unique_ptr<Data> data;
};

HttpClient& Http();
