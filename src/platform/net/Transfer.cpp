#include "platform/net/Transfer.h"

#include "platform/device/Device.h"
#include "platform/net/UrlEncode.h"

namespace {
constexpr uint64_t MaxBytesInMemory = 64 << 20, MaxFileBytes = 1 << 30;
constexpr long SilenceTimeout = 60, ConnectTimeout = 30;

// Hosts to reach without a proxy: those in the system's no_proxy variable, and always this machine.
std::string HostsWithoutProxy() {
    const char* fromSystem = std::getenv("no_proxy") ? std::getenv("no_proxy") : std::getenv("NO_PROXY");
    std::string hosts = fromSystem ? fromSystem : "";
    return hosts == "*" ? hosts : "localhost,127.0.0.0/8,::1," + hosts;
}
}

HttpRequest::Transfer::Transfer(HttpOptions requestOptions) : options(std::move(requestOptions)) {
    if (options.toFile.empty()) return;
    partFile = options.toFile;
    partFile += ".part";
    std::error_code error;
    std::filesystem::create_directories(partFile.parent_path(), error);
    part.open(partFile, std::ios::binary | std::ios::trunc);
}

HttpRequest::Transfer::~Transfer() {
    if (!done) Close();
}

void HttpRequest::Transfer::FromServer(std::shared_ptr<CURLM> sharedMulti, const std::string& address,
                                       const HttpForm* form) {
    multi = std::move(sharedMulti);
    easy = curl_easy_init();
    auto set = [this](CURLoption option, auto value) { curl_easy_setopt(easy, option, value); };
    set(CURLOPT_URL, address.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, address.starts_with("https:") ? "https" : "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 10L);
    set(CURLOPT_NOPROXY, HostsWithoutProxy().c_str());
    set(CURLOPT_USERAGENT, ("SkilletLegend/" + TheDevice().AppVersion()).c_str());
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_CONNECTTIMEOUT, ConnectTimeout);
    set(CURLOPT_TIMEOUT_MS, static_cast<long>(options.timeout * 1000));
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    set(CURLOPT_LOW_SPEED_TIME, SilenceTimeout);
    set(CURLOPT_BUFFERSIZE, 256L << 10);
    set(CURLOPT_WRITEFUNCTION, &Transfer::Receive);
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_PRIVATE, this);
    if (form) {
        std::string fields;
        for (auto& [key, value] : *form)
            fields += (fields.empty() ? "" : "&") + UrlEncode(key) + "=" + UrlEncode(value);
        set(CURLOPT_POSTFIELDSIZE, static_cast<long>(fields.size()));
        set(CURLOPT_COPYPOSTFIELDS, fields.c_str());
    }
    curl_multi_add_handle(multi.get(), easy);
}

void HttpRequest::Transfer::FromFile(const std::filesystem::path& file) {
    std::error_code error;
    localSize = std::filesystem::file_size(file, error);
    if (!error) local.open(file, std::ios::binary);
    if (!local.is_open()) Finish(404);
}

void HttpRequest::Transfer::Step() {
    if (done) return;
    if (standIn) {
        HttpResponse result = standIn();
        if (!result.Arrived()) return Fail(result.error);
        if (Take(result.body)) Finish(result.status);
    } else if (local.is_open()) {
        std::vector<char> bytes(512 << 10);
        local.read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
        if (!Take({bytes.data(), static_cast<size_t>(local.gcount())})) return;
        if (local.bad()) Fail("the file cannot be read");
        else if (local.eof()) Finish(200);
    }
}

size_t HttpRequest::Transfer::Receive(char* bytes, size_t, size_t size, void* self) {
    return static_cast<Transfer*>(self)->Take({bytes, size}) ? size : 0;
}

bool HttpRequest::Transfer::Take(std::string_view bytes) {
    received += bytes.size();
    if (received > (partFile.empty() ? MaxBytesInMemory : MaxFileBytes))
        response.error = "the answer is too large";
    else if (partFile.empty()) response.body += bytes;
    else if (!part.write(bytes.data(), static_cast<std::streamsize>(bytes.size())))
        response.error = "cannot write " + partFile.string();
    if (!response.error.empty() && !easy) Fail(response.error);  // libcurl transfers fail in ServerIsDone
    return response.error.empty();
}

void HttpRequest::Transfer::ServerIsDone(CURLcode result) {
    long status = 0;
    curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
    if (result == CURLE_OK) Finish(static_cast<int>(status));
    else Fail(response.error.empty() ? curl_easy_strerror(result) : response.error);
}

void HttpRequest::Transfer::Finish(int status) {
    response.status = status;
    part.close();
    std::error_code error;
    if (!partFile.empty() && response.Ok()) {
        if (part) std::filesystem::rename(partFile, options.toFile, error);
        if (!part || error) return Fail("cannot write " + options.toFile.string());
    }
    Close();
}

void HttpRequest::Transfer::Fail(const std::string& reason) {
    response = {0, reason, ""};
    Close();
}

void HttpRequest::Transfer::Close() {
    done = true;
    standIn = nullptr;
    local.close();
    part.close();
    std::error_code error;
    if (!partFile.empty()) std::filesystem::remove(partFile, error);
    if (!easy) return;
    curl_multi_remove_handle(multi.get(), easy);
    curl_easy_cleanup(std::exchange(easy, nullptr));
}

float HttpRequest::Transfer::Progress() const {
    if (done) return response.Arrived() ? 1.0f : 0.0f;
    curl_off_t size = static_cast<curl_off_t>(localSize);
    if (easy) curl_easy_getinfo(easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &size);
    return size <= 0 ? 0 : std::min(1.0f, static_cast<float>(received) / static_cast<float>(size));
}
