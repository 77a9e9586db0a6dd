#include "platform/net/HttpClient.h"

#include <ifaddrs.h>
#include <net/if.h>

#include "platform/device/Settings.h"
#include "platform/net/Transfer.h"
#include "platform/scene/Stage.h"

namespace fs = std::filesystem;

namespace {
const std::string fileKind = "file://";
}

struct HttpClient::Data {
    // Shared with the transfers, because some of them may outlive the client when the program ends.
    std::shared_ptr<CURLM> multi{curl_multi_init(), curl_multi_cleanup};
    std::vector<std::weak_ptr<HttpRequest::Transfer>> beside;  // transfers that don't use libcurl

    struct Call {
        HttpRequest request;
        Ref<Removable> owner;
        std::function<void(const HttpAnswer&)> call;
    };
    std::vector<Call> calls;
};

HttpClient::HttpClient() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    data = std::make_unique<Data>();
    TheStage().EachStep(Stage::Phase::Input, [this] { Step(); });
    const std::string& host = TheSettings().webAddress;
    if (host.starts_with(fileKind)) webFolder = host.substr(fileKind.size());
}
HttpClient::~HttpClient() = default;

HttpRequest HttpClient::Get(const std::string& address, HttpOptions options) {
    return Start(address, nullptr, std::move(options));
}

HttpRequest HttpClient::Post(const std::string& address, const HttpForm& form, HttpOptions options) {
    return Start(address, &form, std::move(options));
}

HttpRequest HttpClient::Start(const std::string& address, const HttpForm* form, HttpOptions options) {
    HttpRequest request;
    request.transfer = std::make_shared<HttpRequest::Transfer>(std::move(options));
    auto& transfer = *request.transfer;
    if (offline) return transfer.Fail("no network"), request;
    if (standIn) {
        transfer.FromStandIn(
            [this, address, fields = form ? *form : HttpForm()] { return standIn(address, fields); });
    } else if (address.starts_with(fileKind)) {
        if (auto file = FileOf(address)) transfer.FromFile(*file);
        else transfer.Fail("outside of the web folder");
    } else {
        return transfer.FromServer(data->multi, address, form), request;
    }
    data->beside.push_back(request.transfer);
    return request;
}

std::optional<fs::path> HttpClient::FileOf(const std::string& address) const {
    if (!address.starts_with(fileKind) || webFolder.empty()) return {};
    fs::path file = fs::weakly_canonical(address.substr(fileKind.size()));
    auto way = file.lexically_relative(fs::weakly_canonical(webFolder));
    if (way.empty() || *way.begin() == "..") return {};
    return file;
}

void HttpClient::Step() {
    int running = 0;
    curl_multi_perform(data->multi.get(), &running);
    while (CURLMsg* message = curl_multi_info_read(data->multi.get(), &running)) {
        HttpRequest::Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        transfer->ServerIsDone(message->data.result);
    }
    for (auto& weak : std::exchange(data->beside, {}))
        if (auto transfer = weak.lock(); transfer && !transfer->done) {
            transfer->Step();
            data->beside.push_back(weak);
        }
    for (auto& call : std::exchange(data->calls, {})) {
        if (!call.owner) continue;
        if (!call.request.Done()) data->calls.push_back(call);
        else Stage::Guard(call.owner.Get(), [&] { call.call(call.request.Answer()); });
    }
}

bool HttpClient::HasNetwork() const {
    if (offline || !webFolder.empty()) return !offline;
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return false;
    bool found = false;
    for (ifaddrs* one = all; one; one = one->ifa_next) {
        bool isUp = one->ifa_flags & IFF_RUNNING && !(one->ifa_flags & IFF_LOOPBACK);
        found |= isUp && one->ifa_addr &&
                 (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
    }
    freeifaddrs(all);
    return found;
}

bool HttpRequest::Done() const { return !transfer || transfer->done; }
float HttpRequest::Progress() const { return transfer ? transfer->Progress() : 0; }

const HttpAnswer& HttpRequest::Answer() const {
    static const HttpAnswer none;
    return transfer ? transfer->answer : none;
}

void HttpRequest::Then(Removable& owner, std::function<void(const HttpAnswer&)> call) const {
    Http().data->calls.push_back({*this, owner, std::move(call)});
}

HttpClient& Http() {
    static HttpClient client;
    return client;
}
