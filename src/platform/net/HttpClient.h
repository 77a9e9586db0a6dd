// Sends requests to web servers without blocking the game. Responses arrive on the main thread, between two updates
// of the game.
//
//     HttpRequest request = Http().Get(url, {.timeoutSeconds = 15});     // in a coroutine
//     co_await Until([&] { return request.IsDone(); });
//     if (request.Response().Ok()) Read(request.Response().body);
//
//     Http().Post(url, {{"user_id", "0"}}).Then(*this, [this](const HttpResponse& response) { ... });
//
// A request is cancelled when the last copy of its HttpRequest is destroyed, for example when a coroutine ends
// because its node becomes inactive. After Then, a request is cancelled only if the owner (here *this) is removed
// before the response arrives; the callback is then not called.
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
    std::string error;  // why `status` is 0: no connection, timeout ...
    std::string body;   // also of error pages; always empty if HttpOptions::toFile is set

    bool Arrived() const { return status != 0; }
    bool Ok() const { return status >= 200 && status < 300; }
};

struct HttpOptions {
    float timeoutSeconds = 0;        // for the whole request; 0: no limit, as long as data keeps arriving
    std::filesystem::path toFile{};  // the body is written there, unless it is incomplete or an error page
    // If the connection breaks, what has arrived is kept beside `toFile`, and the next request for the same file
    // fetches only the rest. The caller must verify the complete file, and use another `toFile` for another version.
    bool isResumable = false;
};

using HttpForm = std::vector<std::pair<std::string, std::string>>;  // fields are sent in this order

class [[nodiscard("a request that nobody keeps is cancelled")]] HttpRequest {
  public:
    HttpRequest() = default;  // counts as done, without a response
    bool IsDone() const;
    float Progress() const;  // 0 to 1; stays 0 until the end if the server doesn't send the size
    bool HasReceivedData() const;
    const HttpResponse& Response() const;  // incomplete until IsDone()
    // Calls back when the request is done, even if it has failed.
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
    // Continues all requests and delivers responses. The stage calls this in every step of the game. While the
    // game is in the background, there are no steps, and the main loop calls it.
    void Step();
    std::vector<std::function<void()>> onStep;  // the servers inside the game, which run whenever this client does
    bool HasRequests() const;                   // some requests aren't done yet

    // True if this machine is connected to a network; doesn't check whether servers can be reached. Also true if
    // `webFolder` is set, because the web host is then a folder on this machine.
    bool HasNetwork() const;

    // The only folder from which file:// URLs may be read. It is empty unless Settings::webAddress is such a URL.
    std::filesystem::path webFolder;
    // The path of a file:// URL. nullopt for other URLs and for files outside `webFolder`.
    std::optional<std::filesystem::path> LocalFile(const std::string& url) const;
    bool offline = false;  // for tests: simulates a missing network, so all new requests fail

    // For tests: if set, this answers all requests. The response arrives in the next step.
    std::function<HttpResponse(const std::string& url, const HttpForm& form)> fakeServer;

  private:
    friend class HttpRequest;
    HttpRequest Start(const std::string& url, const HttpForm* form, HttpOptions options);  // a null form means GET

    struct Data;
    std::unique_ptr<Data> data;
};

HttpClient& Http();
