#include "platform/net/HttpServer.h"

#include <arpa/inet.h>
#include <microhttpd.h>

#include <cstdint>
#include <stdexcept>
#include <utility>

#include "platform/net/Digest.h"
#include "platform/scene/Stage.h"

namespace {
constexpr size_t MaxBodyBytes = 8 << 20;
constexpr unsigned MaxConnections = 32, IdleSeconds = 30;

struct IncomingRequest {
    HttpServer::Request request;
    MHD_PostProcessor* formParser = nullptr;
    size_t bodyBytes = 0;
};

// libmicrohttpd calls this several times for a long value, with one part each time. `name` is null if the
// field has no name.
MHD_Result AddFormField(void* incoming, MHD_ValueKind, const char* name, const char*, const char*,
                        const char*, const char* data, uint64_t, size_t size) {
    if (name) static_cast<IncomingRequest*>(incoming)->request.form[name].append(data, size);
    return MHD_YES;
}

MHD_Result AddQueryField(void* incoming, MHD_ValueKind, const char* name, const char* value) {
    static_cast<IncomingRequest*>(incoming)->request.form[name] = value ? value : "";
    return MHD_YES;
}

void FreeRequest(void*, MHD_Connection*, void** context, MHD_RequestTerminationCode) {
    std::unique_ptr<IncomingRequest> incoming(static_cast<IncomingRequest*>(std::exchange(*context, nullptr)));
    if (incoming && incoming->formParser) MHD_destroy_post_processor(incoming->formParser);
}

MHD_Result Send(MHD_Connection* connection, const HttpResponse& response) {
    MHD_Response* mhdResponse = MHD_create_response_from_buffer(
        response.body.size(), const_cast<char*>(response.body.data()), MHD_RESPMEM_MUST_COPY);
    MHD_Result sent = MHD_queue_response(connection, static_cast<unsigned>(response.status), mhdResponse);
    MHD_destroy_response(mhdResponse);
    return sent;
}
}  // namespace

struct HttpServer::Data {
    Handler handler;
    MHD_Daemon* daemon = nullptr;
    std::string password = NewUuid();
    bool isPaused = false;

    // Other users of this machine and web pages could otherwise fill the disk. libcurl takes the password from the URL.
    bool IsFromGame(MHD_Connection* connection) const {
        char* given = nullptr;
        MHD_free(MHD_basic_auth_get_username_password(connection, &given));  // the result is the user's name
        const bool isRight = given && given == password;
        MHD_free(given);
        return isRight;
    }

    // libmicrohttpd calls this after the headers of a request (`*context` is then null), for each chunk of its body,
    // and at the end (with size 0). GET and POST are handled alike.
    static MHD_Result Handle(void* self, MHD_Connection* connection, const char* path, const char*,
                             const char*, const char* data, size_t* size, void** context) {
        if (!*context) {
            if (!static_cast<Data*>(self)->IsFromGame(connection)) return MHD_NO;
            auto* incoming = new IncomingRequest{.request = {path, {}}};
            *context = incoming;
            MHD_get_connection_values(connection, MHD_GET_ARGUMENT_KIND, &AddQueryField, incoming);
            // Null if the body is not a form; the body is then ignored.
            incoming->formParser = MHD_create_post_processor(connection, 4096, &AddFormField, incoming);
            return MHD_YES;
        }
        auto& incoming = *static_cast<IncomingRequest*>(*context);
        if (*size > 0) {
            if ((incoming.bodyBytes += *size) > MaxBodyBytes) return MHD_NO;
            if (incoming.formParser) MHD_post_process(incoming.formParser, data, *size);
            *size = 0;  // tells libmicrohttpd that all of the data has been processed
            return MHD_YES;
        }
        HttpResponse response{.status = 500, .error = "", .body = "the server failed to handle this request"};
        // If the handler throws, the error is logged and the response above is sent.
        Stage::CallAndLogErrors(nullptr,
                                [&] { response = static_cast<Data*>(self)->handler(incoming.request); });
        // A handler returns status 0 to close the connection without a response. Arrived() is then false.
        return response.Arrived() ? Send(connection, response) : MHD_NO;
    }
};

HttpServer::HttpServer(Handler handler) : data(std::make_shared<Data>(std::move(handler))) {
    sockaddr_in loopback{};
    loopback.sin_family = AF_INET;
    loopback.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    data->daemon = MHD_start_daemon(MHD_NO_FLAG, 0, nullptr, nullptr, &Data::Handle, data.get(),
                                    MHD_OPTION_SOCK_ADDR, &loopback, MHD_OPTION_CONNECTION_LIMIT,
                                    MaxConnections, MHD_OPTION_CONNECTION_TIMEOUT, IdleSeconds,
                                    MHD_OPTION_NOTIFY_COMPLETED, &FreeRequest, nullptr, MHD_OPTION_END);
    if (!data->daemon) throw std::runtime_error("cannot start the local web server");
    int port = MHD_get_daemon_info(data->daemon, MHD_DAEMON_INFO_BIND_PORT)->port;
    url = "http://game:" + data->password + "@127.0.0.1:" + std::to_string(port);
    // The client never drops this call, so it must not keep the server alive.
    Http().onStep.emplace_back([weakData = std::weak_ptr(data)] {
        if (auto server = weakData.lock(); server && !server->isPaused) MHD_run(server->daemon);
    });
}

HttpServer::~HttpServer() { MHD_stop_daemon(data->daemon); }

void HttpServer::SetPaused(bool isPaused) { data->isPaused = isPaused; }

const std::string& HttpServer::Request::operator[](const std::string& field) const {
    static const std::string none;
    auto found = form.find(field);
    return found == form.end() ? none : found->second;
}
