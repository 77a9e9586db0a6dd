// The work behind an HttpRequest: receives the response from a server, a file in HttpClient::webFolder or a
// test's fake server, and stores it in memory or in a file.
#pragma once
#include <curl/curl.h>

#include <cstdint>
#include <filesystem>
#include <fstream>
#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "platform/net/HttpClient.h"

class HttpRequest::Transfer {
  public:
    explicit Transfer(HttpOptions requestOptions);
    ~Transfer();
    Transfer(const Transfer&) = delete;

    void StartFromServer(std::shared_ptr<CURLM> sharedMulti, const std::string& url, const HttpForm* form);
    void StartFromFile(const std::filesystem::path& file);
    void StartFromFakeServer(std::function<HttpResponse()> respond) { fakeServer = std::move(respond); }
    void Step();                         // reads from the file or fake server; libcurl handles real servers
    void OnServerDone(CURLcode result);  // after a request to a real server
    void Fail(const std::string& reason);

    float Progress() const;
    bool HasReceivedData() const { return receivedBytes > 0; }
    bool done = false;
    HttpResponse response;

  private:
    // libcurl calls this with each part of the body. `itemSize` is always 1.
    static size_t Receive(char* bytes, size_t itemSize, size_t size, void* self);
    bool Append(std::string_view bytes);  // false if the transfer has to stop
    void OpenPartialFile();
    int Status() const;       // of the server's response; 0 if there is none yet
    void Finish(int status);  // the response is complete
    void Close();             // ends the transfer, successful or not, and frees what it used

    HttpOptions options;
    std::filesystem::path partialFile;  // renamed to options.toFile if the download succeeds
    std::ofstream partialStream;
    uint64_t resumedBytes = 0;   // the size of the partial file that an earlier request has left
    uint64_t receivedBytes = 0;  // includes resumedBytes as soon as the server continues the file

    std::shared_ptr<CURLM> multi;  // libcurl's handle for all requests together
    // At most one of these three is set, depending on where the response comes from.
    CURL* easy = nullptr;  // libcurl's handle for a request to a server
    std::ifstream sourceFile;
    std::function<HttpResponse()> fakeServer;

    uint64_t sourceSize = 0;  // of `sourceFile`, in bytes
};
