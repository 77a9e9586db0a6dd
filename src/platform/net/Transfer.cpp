#include "platform/net/Transfer.h"

#include <algorithm>
#include <cstdlib>
#include <system_error>
#include <vector>

#include "platform/device/Device.h"
#include "platform/net/UrlEncode.h"

namespace {
constexpr uint64_t MaxBytesInMemory = 64 << 20, MaxFileBytes = 1 << 30;
constexpr long StallTimeoutSeconds = 60, ConnectTimeoutSeconds = 30;
constexpr int PartialContent = 206;  // the HTTP status of a response with the requested part of a file

// The hosts to reach without a proxy: those in the environment variable no_proxy, and always this machine.
std::string HostsWithoutProxy() {
    const char* fromEnvironment = std::getenv("no_proxy") ? std::getenv("no_proxy") : std::getenv("NO_PROXY");
    std::string hosts = fromEnvironment ? fromEnvironment : "";
    // "*" stands for all hosts, but only if it is the whole list.
    return hosts == "*" ? hosts : "localhost,127.0.0.0/8,::1," + hosts;
}
}

HttpRequest::Transfer::Transfer(HttpOptions requestOptions) : options(std::move(requestOptions)) {
    if (options.toFile.empty()) return;
    partialFile = options.toFile;
    partialFile += ".part";
    std::error_code error;
    std::filesystem::create_directories(partialFile.parent_path(), error);
    const uint64_t size = std::filesystem::file_size(partialFile, error);
    if (options.isResumable && !error) resumedBytes = size;
}

HttpRequest::Transfer::~Transfer() {
    if (!done) Close();
}

void HttpRequest::Transfer::StartFromServer(std::shared_ptr<CURLM> sharedMulti, const std::string& url,
                                            const HttpForm* form) {
    multi = std::move(sharedMulti);
    easy = curl_easy_init();
    auto set = [this](CURLoption option, auto value) { curl_easy_setopt(easy, option, value); };
    set(CURLOPT_URL, url.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    // A redirect must not lead from https to http.
    set(CURLOPT_REDIR_PROTOCOLS_STR, url.starts_with("https:") ? "https" : "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 10L);
    set(CURLOPT_NOPROXY, HostsWithoutProxy().c_str());
    set(CURLOPT_USERAGENT, ("SkilletLegend/" + TheDevice().AppVersion()).c_str());
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L);  // a request that ends doesn't wait for a DNS server that doesn't answer
    set(CURLOPT_CONNECTTIMEOUT, ConnectTimeoutSeconds);
    set(CURLOPT_TIMEOUT_MS, static_cast<long>(options.timeoutSeconds * 1000));
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);  // gives up if less than 1 byte a second arrives for StallTimeoutSeconds
    set(CURLOPT_LOW_SPEED_TIME, StallTimeoutSeconds);
    set(CURLOPT_BUFFERSIZE, 256L << 10);
    if (!partialFile.empty()) set(CURLOPT_FAILONERROR, 1L);  // keeps error pages out of the file
    if (resumedBytes > 0) set(CURLOPT_RANGE, (std::to_string(resumedBytes) + "-").c_str());
    set(CURLOPT_WRITEFUNCTION, &Transfer::Receive);
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_PRIVATE, this);
    if (form) {
        std::string fields;
        for (auto& [key, value] : *form)
            fields += (fields.empty() ? "" : "&") + UrlEncode(key) + "=" + UrlEncode(value);
        // The size has to be set first, because libcurl copies that many bytes.
        set(CURLOPT_POSTFIELDSIZE, static_cast<long>(fields.size()));
        set(CURLOPT_COPYPOSTFIELDS, fields.c_str());
    }
    curl_multi_add_handle(multi.get(), easy);
}

void HttpRequest::Transfer::StartFromFile(const std::filesystem::path& file) {
    std::error_code error;
    sourceSize = std::filesystem::file_size(file, error);
    if (!error) sourceFile.open(file, std::ios::binary);
    if (!sourceFile.is_open()) Finish(404);
}

void HttpRequest::Transfer::Step() {
    if (done) return;
    if (fakeServer) {
        HttpResponse result = fakeServer();
        if (!result.Arrived()) return Fail(result.error);
        if (Append(result.body)) Finish(result.status);
    } else if (sourceFile.is_open()) {
        static std::vector<char> bytes(512 << 10);  // the most that is read in one step
        sourceFile.read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
        if (!Append({bytes.data(), static_cast<size_t>(sourceFile.gcount())})) return;
        if (sourceFile.bad()) Fail("cannot read the file");
        else if (sourceFile.eof()) Finish(200);
    }
}

size_t HttpRequest::Transfer::Receive(char* bytes, size_t, size_t size, void* self) {
    return static_cast<Transfer*>(self)->Append({bytes, size}) ? size : 0;
}

// Continues the partial file only if the server sends the rest. Some servers ignore the range and send the whole file.
void HttpRequest::Transfer::OpenPartialFile() {
    if (Status() != PartialContent) resumedBytes = 0;
    receivedBytes = resumedBytes;
    partialStream.open(partialFile, std::ios::binary | (resumedBytes > 0 ? std::ios::app : std::ios::trunc));
}

bool HttpRequest::Transfer::Append(std::string_view bytes) {
    if (!partialFile.empty() && !partialStream.is_open()) OpenPartialFile();
    receivedBytes += bytes.size();
    if (receivedBytes > (partialFile.empty() ? MaxBytesInMemory : MaxFileBytes))
        response.error = "the response is too large";
    else if (partialFile.empty()) response.body += bytes;
    else if (!partialStream.write(bytes.data(), static_cast<std::streamsize>(bytes.size())))
        response.error = "cannot write " + partialFile.string();
    if (!response.error.empty()) options.isResumable = false;  // Close() then removes the file
    // Only for files and fake servers: with a real server, returning false makes libcurl abort the request, and
    // OnServerDone then calls Fail.
    if (!response.error.empty() && !easy) Fail(response.error);
    return response.error.empty();
}

int HttpRequest::Transfer::Status() const {
    long status = 0;
    if (easy) curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
    return static_cast<int>(status);
}

void HttpRequest::Transfer::OnServerDone(CURLcode result) {
    if (result == CURLE_OK) Append({});  // creates the file even if the body is empty
    if (result == CURLE_OK || result == CURLE_HTTP_RETURNED_ERROR) Finish(Status());
    else Fail(response.error.empty() ? curl_easy_strerror(result) : response.error);
}

void HttpRequest::Transfer::Finish(int status) {
    response.status = status;
    options.isResumable = false;  // even after an error, because the server may refuse to continue this file
    partialStream.close();        // sets the stream's error flag if the last bytes can't be written
    std::error_code error;
    if (!partialFile.empty() && response.Ok()) {
        if (partialStream) std::filesystem::rename(partialFile, options.toFile, error);
        if (!partialStream || error) return Fail("cannot write " + options.toFile.string());
    }
    Close();
}

void HttpRequest::Transfer::Fail(const std::string& reason) {
    response = {.status = 0, .error = reason, .body = ""};
    Close();
}

void HttpRequest::Transfer::Close() {
    done = true;
    fakeServer = nullptr;
    sourceFile.close();
    partialStream.close();
    std::error_code error;
    if (!partialFile.empty() && !options.isResumable)
        std::filesystem::remove(partialFile, error);  // if not renamed by Finish
    if (!easy) return;
    curl_multi_remove_handle(multi.get(), easy);
    curl_easy_cleanup(std::exchange(easy, nullptr));
}

float HttpRequest::Transfer::Progress() const {
    if (done) return response.Arrived() ? 1.0f : 0.0f;
    curl_off_t size = static_cast<curl_off_t>(sourceSize);
    if (easy) curl_easy_getinfo(easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &size);
    if (size <= 0) return 0;
    const uint64_t fileSize = resumedBytes + static_cast<uint64_t>(size);
    return std::min(1.0f, static_cast<float>(receivedBytes) / static_cast<float>(fileSize));
}
