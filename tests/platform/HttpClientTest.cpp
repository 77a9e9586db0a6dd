/*
 * Runs the HTTP client against small servers in this process that answer, redirect, hang up or
 * send too much on purpose. A test starts a request, steps the stage or the client until it is
 * done, and then checks the response, the files on disk and what the server received. Two library
 * functions are replaced for the whole program, to imitate a dead DNS server and to make the
 * client accept a test certificate; other calls go on to the originals. The client's settings are
 * shared, so the fixture resets them after each test.
 */
#include <curl/curl.h>
#include <dlfcn.h>
#include <gtest/gtest.h>
#include <microhttpd.h>
#include <netdb.h>

#include <chrono>
#include <cstdint>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <thread>
#include <utility>

#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/net/HttpClient.h"
#include "platform/scene/Stage.h"
#include "support/ScopedEnvVar.h"
#include "support/TempFolder.h"
#include "support/WaitUntil.h"
#include "support/WebServer.h"

using namespace std::chrono_literals;

// libcurl calls this in place of the system's function. For this one host, no DNS server answers.
extern "C" int getaddrinfo(const char* host, const char* service, const addrinfo* hints, addrinfo** result) {
    if (host && host == std::string_view("no-dns.example")) {
        // Longer than the 2 s that TimeoutsEndTheWait allows, so a client that waits for the
        // lookup fails that test.
        std::this_thread::sleep_for(3s);
        return EAI_AGAIN;
    }
    // RTLD_NEXT finds the definition that comes after this one in the search order. A plain call
    // of getaddrinfo would end up here again and recurse without end.
    static auto original = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    return original(host, service, hints, result);
}

static std::string trustedCertificate;  // the file of a certificate that the client accepts in place of the usual ones

// The client calls this last for each request, after setting its options.
extern "C" CURLMcode curl_multi_add_handle(CURLM* multi, CURL* request) {
    // Because the client has set its options by now, this one wins. libcurl copies the path, so
    // the string may be cleared later. While it is empty, requests stay as the client made them.
    if (!trustedCertificate.empty()) curl_easy_setopt(request, CURLOPT_CAINFO, trustedCertificate.c_str());
    static auto original =
        reinterpret_cast<decltype(&curl_multi_add_handle)>(dlsym(RTLD_NEXT, "curl_multi_add_handle"));
    return original(multi, request);
}

namespace {
// Steps the stage until the request is done. If that takes too long, the test is marked as failed
// but goes on with whatever response there is.
HttpResponse WaitForResponse(const HttpRequest& request) {
    EXPECT_TRUE(WaitUntil([&] { return request.IsDone(); }, [] { TheStage().Step(); }));
    return request.Response();
}

// Adds nothing to Removable. A test destroys one of these to see that its callback goes with it.
class Owner : public Removable {};

class HttpTest : public testing::Test {
  protected:
    // Runs after a failed assertion too, so that no later test inherits the web folder, the
    // offline mode or the fake server.
    ~HttpTest() override {
        Http().webFolder = originalWebFolder;
        Http().offline = false;
        Http().fakeServer = nullptr;
    }
    // Empties the client's web folder and keeps the old value in one step. File URLs therefore
    // fail until a test sets a folder of its own.
    const std::filesystem::path originalWebFolder = std::exchange(Http().webFolder, {});
    TempFolder folder;
    std::string lastRequest;
    // Must be declared after lastRequest, which its handler writes to: members are destroyed in
    // reverse order, so the string outlives the server. The handler returns the raw response,
    // including the status line and headers.
    WebServer server{[this](const std::string& request) -> std::string {
        lastRequest = request;
        // If the response is empty, the server hangs up after 0.3 s.
        if (request.starts_with("GET /silent")) return "";
        // The connection ends before all 50 bytes have arrived.
        if (request.starts_with("GET /cut")) return "HTTP/1.1 200 OK\r\nContent-Length: 50\r\n\r\nhalf";
        // Big enough for a test to catch the download while it is only partly done.
        if (request.starts_with("GET /big"))
            return WebServer::Response("200 OK", std::string(3'000'000, 'x'));
        if (request.starts_with("GET /missing")) return WebServer::Response("404 Not Found", "no such page");
        if (request.starts_with("GET /redirect"))  // to a file on this machine, which the client must not read
            return "HTTP/1.1 302 Found\r\nConnection: close\r\nContent-Length: 0\r\nLocation: "
                   "file:///etc/hostname\r\n\r\n";
        return WebServer::Response("200 OK", "hello");
    }};
};

TEST_F(HttpTest, DistinguishesAnErrorPageFromNoResponse) {
    struct Case {
        const char* path;
        int status;  // 0: no valid response
        const char* body;
    };
    for (auto [path, status, body] : {Case{"/", 200, "hello"}, Case{"/missing", 404, "no such page"},
                                      Case{"/cut", 0, ""}, Case{"/silent", 0, ""}, Case{"/redirect", 0, ""}}) {
        // The timeout is far above the 0.3 s after which the server hangs up, so "/silent" tests a
        // closed connection here and not a timeout.
        HttpResponse response = WaitForResponse(Http().Get(server.address + path, {.timeoutSeconds = 5}));
        EXPECT_EQ(response.status, status) << path;
        EXPECT_EQ(response.body, body) << path;
        // The error text is empty exactly if there was a valid response. A 404 page counts as one,
        // so it has a status and a body but no error.
        EXPECT_EQ(response.error.empty(), status != 0) << path << ": " << response.error;
    }
    EXPECT_EQ(WaitForResponse(Http().Get("http://127.0.0.1:1/")).status, 0);  // no server listens on port 1
    const HttpResponse ftpResponse = WaitForResponse(Http().Get("ftp://127.0.0.1/x"));
    EXPECT_EQ(ftpResponse.error, curl_easy_strerror(CURLE_UNSUPPORTED_PROTOCOL))
        << "only HTTP should be allowed";
}

// An HTTPS host that redirects all requests to the URL `target`.
MHD_Result Redirect(void* target, MHD_Connection* connection, auto...) {
    MHD_Response* response = MHD_create_response_from_buffer(0, nullptr, MHD_RESPMEM_PERSISTENT);
    // `target` is the pointer that was given to MHD_start_daemon, so the string must exist for as
    // long as the host runs.
    MHD_add_response_header(response, MHD_HTTP_HEADER_LOCATION, static_cast<std::string*>(target)->c_str());
    const MHD_Result result = MHD_queue_response(connection, MHD_HTTP_FOUND, response);
    // Gives up only the reference from the creation. The queued response holds its own until it
    // has been sent.
    MHD_destroy_response(response);
    return result;
}

// The checksums of downloads come from the same host, so they protect nobody from a false host.
TEST_F(HttpTest, RefusesHostsWithoutAValidCertificateAndRedirectsToHttp) {
    const std::string file = folder / "host.pem";  // the key and the certificate, which nobody has signed
    // The key goes to host.pem and the certificate to host.pem.crt. The subjectAltName has to
    // match the address in the URL: otherwise the client would still refuse the host after the
    // certificate is trusted, and the redirect would never be tested.
    const std::string create =
        "openssl req -x509 -newkey rsa:2048 -nodes -subj /CN=127.0.0.1 "
        "-addext subjectAltName=IP:127.0.0.1 -keyout '" +
        file + "' -out '" + file + ".crt' 2>/dev/null";
    ASSERT_EQ(std::system(create.c_str()), 0);
    const std::string key = *ReadFile(file), certificate = *ReadFile(file + ".crt");
    // Port 0 lets the system choose a free port, which is then read back from the daemon.
    MHD_Daemon* host = MHD_start_daemon(MHD_USE_TLS | MHD_USE_INTERNAL_POLLING_THREAD, 0, nullptr, nullptr,
                                        &Redirect, &server.address, MHD_OPTION_HTTPS_MEM_KEY, key.c_str(),
                                        MHD_OPTION_HTTPS_MEM_CERT, certificate.c_str(), MHD_OPTION_END);
    ASSERT_TRUE(host);
    const int port = MHD_get_daemon_info(host, MHD_DAEMON_INFO_BIND_PORT)->port;
    const std::string url = "https://127.0.0.1:" + std::to_string(port);
    // The certificate isn't trusted yet, so the connection fails before the host can send its
    // redirect.
    EXPECT_EQ(WaitForResponse(Http().Get(url)).error, curl_easy_strerror(CURLE_PEER_FAILED_VERIFICATION));
    trustedCertificate = file + ".crt";
    // The different error shows that the certificate now passes and that the redirect to plain
    // HTTP is what fails.
    EXPECT_EQ(WaitForResponse(Http().Get(url)).error, curl_easy_strerror(CURLE_UNSUPPORTED_PROTOCOL));
    EXPECT_EQ(lastRequest, "") << "the client should not follow a redirect from https to http";
    // This variable affects the requests of all tests, so it must not stay set.
    trustedCertificate.clear();
    MHD_stop_daemon(host);
}

// The test server also acts as the proxy. Requests through a proxy contain the whole URL, others only the path.
TEST_F(HttpTest, BypassesTheProxyForThisMachine) {
    // This no_proxy doesn't list this machine; the client should add it.
    ScopedEnvVar proxy{"http_proxy", server.address}, noProxy{"no_proxy", "intranet.example"};
    // The host need not exist: the client hands the whole URL to the proxy, and only what arrives
    // there matters.
    WaitForResponse(Http().Get("http://elsewhere.example/"));
    EXPECT_TRUE(lastRequest.starts_with("GET http://elsewhere.example/")) << lastRequest;
    WaitForResponse(Http().Get(server.address + "/here"));
    EXPECT_TRUE(lastRequest.starts_with("GET /here")) << lastRequest;
}

TEST_F(HttpTest, TimeoutsEndTheWait) {
    // Shorter than the 0.3 s after which the server hangs up, so it must be the timeout that ends
    // this request.
    HttpResponse response = WaitForResponse(Http().Get(server.address + "/silent", {.timeoutSeconds = 0.1f}));
    EXPECT_NE(response.error.find("Timeout"), std::string::npos) << response.error;
    const auto start = std::chrono::steady_clock::now();
    WaitForResponse(Http().Get("http://no-dns.example", {.timeoutSeconds = 0.1f}));
    EXPECT_LT(std::chrono::steady_clock::now() - start, 2s)
        << "the game should not stand still until DNS gives up";
}

TEST_F(HttpTest, FormsKeepTheOrderOfTheirFields) {
    WaitForResponse(
        Http().Post(server.address + "/api2/login", {{"user_id", "0"}, {"name", "Jö & Co=1"}, {"a", ""}}));
    EXPECT_TRUE(lastRequest.starts_with("POST /api2/login")) << lastRequest;
    EXPECT_NE(lastRequest.find("application/x-www-form-urlencoded"), std::string::npos);
    // The ö becomes its two UTF-8 bytes C3 B6 and a space becomes %20. The & and = within a value
    // are escaped so that they don't split the field, and an empty value keeps its name and equals
    // sign.
    EXPECT_TRUE(lastRequest.ends_with("\r\n\r\nuser_id=0&name=J%C3%B6%20%26%20Co%3D1&a=")) << lastRequest;
}

TEST_F(HttpTest, DownloadsReportProgressAndAreNeverPartial) {
    auto download = [&](const char* path, const char* file) {
        return Http().Get(server.address + path, {.toFile = folder / file});
    };
    HttpRequest big = download("/big", "new/big");
    float progress = 0;
    bool sawProgress = false;
    // Steps by hand instead of calling WaitForResponse, because these checks must hold after every
    // step.
    while (!big.IsDone()) {
        EXPECT_TRUE(Http().HasRequests());
        TheStage().Step();
        EXPECT_GE(big.Progress(), progress);
        progress = big.Progress();
        sawProgress |= progress > 0 && progress < 1;
        // The file may appear under its final name only when it is complete. The folder "new"
        // doesn't exist beforehand, so the client has to create it.
        EXPECT_EQ(exists(folder / "new/big"), big.IsDone());
        usleep(100);
    }
    EXPECT_FALSE(Http().HasRequests());
    EXPECT_TRUE(sawProgress);
    EXPECT_EQ(progress, 1);
    EXPECT_EQ(file_size(folder / "new/big"), 3'000'000u);

    WriteFileAtomically(folder / "kept", "old");
    // Neither a cut connection, an error page nor a cancelled request may replace the old file or
    // leave a partial one beside it.
    WaitForResponse(download("/cut", "kept"));
    WaitForResponse(download("/missing", "kept"));
    static_cast<void>(download("/big", "kept"));  // cancelled at once, because nothing keeps the request
    EXPECT_EQ(ReadFile(folder / "kept"), "old");
    EXPECT_FALSE(exists(folder / "kept.part"));
    // No folder can be created in /proc, so the request fails although the server responds.
    const char* unwritableFile = "/proc/nowhere/file";
    EXPECT_EQ(WaitForResponse(Http().Get(server.address, {.toFile = unwritableFile})).status, 0);
}

TEST_F(HttpTest, ResumedDownloadsCountWhatAnEarlierRequestReceived) {
    constexpr size_t PartSize = 1'500'000;
    const std::string part(PartSize, 'a'), rest(PartSize, 'b');
    WebServer host([&](const std::string&) { return WebServer::Response("206 Partial Content", rest); });
    const HttpOptions options{.toFile = folder / "file", .isResumable = true};
    // Stands for the partial file of an earlier request, which the client continues because of
    // isResumable.
    WriteFileAtomically(folder / "file.part", part);
    const HttpRequest request = Http().Get(host.address, options);
    float firstProgress = 0;
    while (!request.IsDone()) {
        TheStage().Step();
        // Takes the first progress that isn't 0. Since 1.5 of the 3 MB are there from the start,
        // it has to be above 0.5.
        if (firstProgress == 0) firstProgress = request.Progress();
        usleep(100);
    }
    EXPECT_GT(firstProgress, 0.5f);
    EXPECT_LT(firstProgress, 1);
    // Not EXPECT_EQ, which would print megabytes of text on failure.
    EXPECT_TRUE(ReadFile(folder / "file") == part + rest);

    std::ofstream(folder / "file.part").close();
    // With the 1,500,000 bytes that the host adds, the total passes 2^30. The size of the response
    // alone would be acceptable, so the client has to count the existing part as well.
    resize_file(folder / "file.part", (uintmax_t{1} << 30) - 1);  // just below the limit; needs no room on the disk
    EXPECT_EQ(WaitForResponse(Http().Get(host.address, options)).error, "the response is too large");
    // If it stayed, the next attempt would resume from it and fail again.
    EXPECT_FALSE(exists(folder / "file.part"));
}

// A faulty host could otherwise fill the player's memory or disk.
TEST_F(HttpTest, ResponsesThatAreTooLargeAreRefused) {
    // Without a web folder, the file URLs below would fail for another reason than their size.
    Http().webFolder = folder.path;
    const std::filesystem::path hosted = folder / "hosted", saved = folder / "saved";
    create_symlink("/dev/null", folder / "saved.part");  // the client writes there until the download is complete
    // An empty path keeps the response in memory. Each hosted file is one byte larger than the
    // limit: 64 MiB + 1 = 67,108,865 bytes in memory, 1024 MiB + 1 on disk.
    for (auto& [megabytes, toFile] : {std::pair{64, std::filesystem::path()}, {1024, saved}}) {
        std::ofstream(hosted).close();
        resize_file(hosted, (uintmax_t{1} << 20) * megabytes + 1);  // needs no room on the disk
        const HttpRequest request = Http().Get("file://" + hosted.string(), {.toFile = toFile});
        while (!request.IsDone()) Http().Step();
        EXPECT_EQ(request.Response().error, "the response is too large") << megabytes;
    }
    EXPECT_FALSE(exists(saved));
}

TEST_F(HttpTest, CallbacksNeverRunAfterTheirOwnerIsGone) {
    auto owner = std::make_unique<Owner>();
    Owner other;
    std::string calls;
    // Nothing here holds these requests, but unlike the dropped download to "kept", those with a
    // living owner still complete.
    Http().Get(server.address).Then(*owner, [&](const HttpResponse&) { calls += "gone "; });
    Http().Get(server.address).Then(other, [&](const HttpResponse& response) { calls += response.body; });
    Http().Get(server.address).Then(other, [](const HttpResponse&) { throw std::runtime_error("a fault"); });
    owner.reset();
    EXPECT_TRUE(WaitUntil([&] { return !calls.empty(); }, [] { TheStage().Step(); }));
    // Gives the other two responses time to arrive, so that a callback that wrongly runs late is
    // noticed.
    for (int step = 0; step < 50; ++step) {
        TheStage().Step();
        usleep(1000);
    }
    EXPECT_EQ(calls, "hello");
    EXPECT_EQ(TakeLoggedErrors().size(), 1u) << "the exception of the last callback should be logged";
}

TEST_F(HttpTest, FileUrlsReachOnlyTheWebFolder) {
    WriteFileAtomically(folder / "host/gr/version", "{}");
    // The name begins with "host" too, so comparing the paths as plain text would let it through.
    WriteFileAtomically(folder / "host2/secret", "secret");  // beside the web folder "host"
    auto get = [&](const char* path) {
        return WaitForResponse(Http().Get("file://" + (folder / path).string()));
    };
    EXPECT_EQ(get("host/gr/version").status, 0) << "file URLs should fail if no web folder is set";
    Http().webFolder = folder / "host";
    EXPECT_EQ(get("host/gr/version").body, "{}");
    EXPECT_EQ(get("host/none").status, 404);
    EXPECT_EQ(get("host/gr").status, 404);
    // This path lies within the web folder by name, but leads out of it once the link is resolved.
    create_symlink(folder / "host2", folder / "host/link");
    for (const char* outside : {"host2/secret", "host/../host2/secret", "host/link/secret"})
        EXPECT_EQ(get(outside).status, 0) << outside;
}

TEST_F(HttpTest, AFakeServerRespondsOneStepLater) {
    // Returns the URL and the first value, to show that both arrive. at() throws if the form is
    // empty, so requests to this server need a field.
    Http().fakeServer = [](const std::string& url, const HttpForm& form) {
        return HttpResponse{200, "", url + form.at(0).second};
    };
    HttpRequest request = Http().Post("https://game/", {{"level", "7"}});
    EXPECT_FALSE(request.IsDone());
    TheStage().Step();
    EXPECT_EQ(request.Response().body, "https://game/7");

    Http().offline = true;
    // The status is 0 without any step, although the fake server is still set.
    EXPECT_EQ(Http().Get("https://game/").Response().status, 0);
    EXPECT_FALSE(Http().HasNetwork());
}
}
