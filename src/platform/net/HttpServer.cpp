#include "platform/net/HttpServer.h"

#include <arpa/inet.h>
#include <microhttpd.h>

#include <stdexcept>

#include "platform/scene/Stage.h"

namespace {
constexpr size_t LargestForm = 8 << 20;

struct Incoming {
    HttpServer::Question question;
    MHD_PostProcessor* post = nullptr;
    size_t size = 0;
};

MHD_Result TakeFormField(void* incoming, MHD_ValueKind, const char* name, const char*, const char*,
                         const char*, const char* part, uint64_t, size_t size) {
    static_cast<Incoming*>(incoming)->question.form[name].append(part, size);
    return MHD_YES;
}

MHD_Result TakeAddressField(void* incoming, MHD_ValueKind, const char* name, const char* value) {
    static_cast<Incoming*>(incoming)->question.form[name] = value ? value : "";
    return MHD_YES;
}

void Forget(void*, MHD_Connection*, void** known, MHD_RequestTerminationCode) {
    std::unique_ptr<Incoming> incoming(static_cast<Incoming*>(std::exchange(*known, nullptr)));
    if (incoming && incoming->post) MHD_destroy_post_processor(incoming->post);
}

MHD_Result Send(MHD_Connection* connection, const HttpAnswer& answer) {
    MHD_Response* response = MHD_create_response_from_buffer(
        answer.body.size(), const_cast<char*>(answer.body.data()), MHD_RESPMEM_MUST_COPY);
    MHD_Result sent = MHD_queue_response(connection, static_cast<unsigned>(answer.status), response);
    MHD_destroy_response(response);
    return sent;
}
}  // namespace

struct HttpServer::Data {
    Answers answers;
    MHD_Daemon* daemon = nullptr;

    // libmicrohttpd calls this for the header of a request, for each chunk of its body, and once more at its end.
    static MHD_Result Handle(void* self, MHD_Connection* connection, const char* path, const char*,
                             const char*, const char* part, size_t* size, void** known) {
        if (!*known) {
            auto* incoming = new Incoming{.question = {path, {}}};
            *known = incoming;
            MHD_get_connection_values(connection, MHD_GET_ARGUMENT_KIND, &TakeAddressField, incoming);
            incoming->post = MHD_create_post_processor(connection, 4096, &TakeFormField, incoming);
            return MHD_YES;
        }
        auto& incoming = *static_cast<Incoming*>(*known);
        if (*size > 0) {
            if ((incoming.size += *size) > LargestForm) return MHD_NO;
            if (incoming.post) MHD_post_process(incoming.post, part, *size);
            *size = 0;
            return MHD_YES;
        }
        HttpAnswer answer{500, "", "this request cannot be answered"};
        Stage::Guard(nullptr, [&] { answer = static_cast<Data*>(self)->answers(incoming.question); });
        return answer.Arrived() ? Send(connection, answer) : MHD_NO;
    }
};

HttpServer::HttpServer(Answers answers) : data(std::make_shared<Data>(std::move(answers))) {
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    data->daemon =
        MHD_start_daemon(MHD_NO_FLAG, 0, nullptr, nullptr, &Data::Handle, data.get(), MHD_OPTION_SOCK_ADDR,
                         &place, MHD_OPTION_NOTIFY_COMPLETED, &Forget, nullptr, MHD_OPTION_END);
    if (!data->daemon) throw std::runtime_error("this machine has no port for a service of its own");
    int port = MHD_get_daemon_info(data->daemon, MHD_DAEMON_INFO_BIND_PORT)->port;
    address = "http://127.0.0.1:" + std::to_string(port);
    TheStage().EachStep(Stage::Phase::Input, [running = std::weak_ptr(data)] {
        if (auto server = running.lock()) MHD_run(server->daemon);
    });
}

HttpServer::~HttpServer() { MHD_stop_daemon(data->daemon); }

const std::string& HttpServer::Question::operator[](const std::string& field) const {
    static const std::string none;
    auto found = form.find(field);
    return found == form.end() ? none : found->second;
}
