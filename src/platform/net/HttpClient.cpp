#include "platform/net/HttpClient.h"

#include <ifaddrs.h>
#include <net/if.h>

#include "platform/device/Settings.h"
#include "platform/net/Transfer.h"
#include "platform/scene/Stage.h"

namespace fs = std::filesystem;

namespace {
const std::string FileScheme = "file://";
}

struct HttpClient::Data {
    // libcurl's handle for all requests together. Shared with the transfers, because some may outlive the client
    // when the program ends.
    std::shared_ptr<CURLM> multi{curl_multi_init(), curl_multi_cleanup};
    std::vector<std::weak_ptr<HttpRequest::Transfer>> transfers;  // of all requests that aren't done yet

    struct Callback {
        HttpRequest request;
        Ref<Removable> owner;
        std::function<void(const HttpResponse&)> callback;
    };
    std::vector<Callback> callbacks;
};

HttpClient::HttpClient() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    data = std::make_unique<Data>();
    // Without a limit, the photos of hundreds of friends would use up the files that the program may open.
    curl_multi_setopt(data->multi.get(), CURLMOPT_MAX_HOST_CONNECTIONS, 16L);
    TheStage().EachStep(Stage::Phase::BeforeUpdates, [this] { Step(); });
    // The address may be a folder on this machine instead of a server.
    const std::string& webHost = TheSettings().webAddress;
    if (webHost.starts_with(FileScheme)) webFolder = webHost.substr(FileScheme.size());
}
HttpClient::~HttpClient() = default;

HttpRequest HttpClient::Get(const std::string& url, HttpOptions options) {
    return Start(url, nullptr, std::move(options));
}

HttpRequest HttpClient::Post(const std::string& url, const HttpForm& form, HttpOptions options) {
    return Start(url, &form, std::move(options));
}

HttpRequest HttpClient::Start(const std::string& url, const HttpForm* form, HttpOptions options) {
    HttpRequest request;
    request.transfer = std::make_shared<HttpRequest::Transfer>(std::move(options));
    auto& transfer = *request.transfer;
    if (offline) {
        transfer.Fail("no network");
        return request;
    }
    if (fakeServer) {
        transfer.StartFromFakeServer(
            [this, url, fields = form ? *form : HttpForm()] { return fakeServer(url, fields); });
    } else if (url.starts_with(FileScheme)) {
        if (auto file = LocalFile(url)) transfer.StartFromFile(*file);
        else transfer.Fail("the file is outside the web folder");
    } else {
        transfer.StartFromServer(data->multi, url, form);
    }
    data->transfers.push_back(request.transfer);
    return request;
}

std::optional<fs::path> HttpClient::LocalFile(const std::string& url) const {
    if (!url.starts_with(FileScheme) || webFolder.empty()) return {};
    fs::path file = fs::weakly_canonical(url.substr(FileScheme.size()));
    auto relative = file.lexically_relative(fs::weakly_canonical(webFolder));
    if (relative.empty() || *relative.begin() == "..") return {};
    return file;
}

void HttpClient::Step() {
    for (auto& call : onStep) call();
    int unusedCount = 0;  // required by libcurl
    curl_multi_perform(data->multi.get(), &unusedCount);
    while (CURLMsg* message = curl_multi_info_read(data->multi.get(), &unusedCount)) {
        HttpRequest::Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        transfer->OnServerDone(message->data.result);
    }
    // The next two loops empty their list first, because fake servers and callbacks may start new requests.
    for (auto& weakTransfer : std::exchange(data->transfers, {}))
        if (auto transfer = weakTransfer.lock(); transfer && !transfer->done) {
            transfer->Step();
            if (!transfer->done) data->transfers.push_back(weakTransfer);
        }
    for (auto& pending : std::exchange(data->callbacks, {})) {
        if (!pending.owner) continue;
        if (!pending.request.IsDone()) data->callbacks.push_back(pending);
        else
            Stage::CallAndLogErrors(pending.owner.Get(), [&] { pending.callback(pending.request.Response()); });
    }
}

bool HttpClient::HasRequests() const { return !data->transfers.empty(); }

bool HttpClient::HasNetwork() const {
    if (offline) return false;
    if (!webFolder.empty()) return true;
    ifaddrs* interfaces = nullptr;
    if (getifaddrs(&interfaces) != 0) return false;
    bool found = false;
    for (ifaddrs* interface = interfaces; interface; interface = interface->ifa_next) {
        bool isUp = interface->ifa_flags & IFF_RUNNING && !(interface->ifa_flags & IFF_LOOPBACK);
        found |= isUp && interface->ifa_addr &&
                 (interface->ifa_addr->sa_family == AF_INET || interface->ifa_addr->sa_family == AF_INET6);
    }
    freeifaddrs(interfaces);
    return found;
}

bool HttpRequest::IsDone() const { return !transfer || transfer->done; }
float HttpRequest::Progress() const { return transfer ? transfer->Progress() : 0; }
bool HttpRequest::HasReceivedData() const { return transfer && transfer->HasReceivedData(); }

const HttpResponse& HttpRequest::Response() const {
    static const HttpResponse none;
    return transfer ? transfer->response : none;
}

void HttpRequest::Then(Removable& owner, std::function<void(const HttpResponse&)> callback) const {
    Http().data->callbacks.push_back({*this, owner, std::move(callback)});
}

HttpClient& Http() {
    static HttpClient client;
    return client;
}
