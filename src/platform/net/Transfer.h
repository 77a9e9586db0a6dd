// One running request. Its data comes from a server, a file in the web folder or a stand-in, and goes into
// memory or a file.
#pragma once
#include <curl/curl.h>

#include <fstream>

#include "platform/net/HttpClient.h"

class HttpRequest::Transfer {
  public:
    explicit Transfer(HttpOptions requestOptions);
    ~Transfer();
    Transfer(const Transfer&) = delete;

    void FromServer(std::shared_ptr<CURLM> sharedMulti, const std::string& address, const HttpForm* form);
    void FromFile(const std::filesystem::path& file);
    void FromStandIn(std::function<HttpResponse()> respond) { standIn = std::move(respond); }
    void Step();  // reads more from a file or the stand-in; libcurl handles servers
    void ServerIsDone(CURLcode result);
    void Fail(const std::string& reason);

    float Progress() const;
    bool done = false;
    HttpResponse response;

  private:
    static size_t Receive(char* bytes, size_t itemSize, size_t size, void* self);
    bool Take(std::string_view bytes);
    void Finish(int status);
    void Close();

    HttpOptions options;
    std::filesystem::path partFile;
    std::ofstream part;
    uint64_t received = 0;

    std::shared_ptr<CURLM> multi;
    CURL* easy = nullptr;
    std::ifstream local;
    uint64_t localSize = 0;
    std::function<HttpResponse()> standIn;
};
