#include "contentserver/ContentServer.h"

#include <httplib.h>
#include <nlohmann/json.hpp>

#include <fstream>
#include <map>
#include <mutex>
#include <optional>
#include <sstream>
#include <stdexcept>
#include <thread>

namespace contentserver {

namespace fs = std::filesystem;
using httplib::Request;
using httplib::Response;

namespace {

constexpr const char* LoginPage = "<html><body>Welcome! Please log in.</body></html>";

}

struct ContentServer::Inner {
    Inner(fs::path root, fs::path accountsFile) : folder(fs::weakly_canonical(root)), accounts(std::move(accountsFile))
    {
    }

    Fault FaultOf(const std::string& path) const
    {
        const std::lock_guard lock(mutex);
        for (const auto& [part, fault] : faults) {
            if (path.find(part) != path.npos) {
                return fault;
            }
        }
        return Fault::None;
    }

    void Answer(const Request& request, Response& response)
    {
        {
            const std::lock_guard lock(mutex);
            requests.push_back(request.target);
        }
        const fs::path file = fs::weakly_canonical(folder / request.path.substr(1));
        const bool isInside = file.string().starts_with(folder.string() + "/");
        const Fault fault = FaultOf(request.path);
        if (fault == Fault::ForeignPage) {
            response.set_content(LoginPage, "text/html");
        } else if (!isInside || !fs::is_regular_file(file) || fault == Fault::NotFound) {
            response.status = 404;
        } else {
            std::stringstream text;
            text << std::ifstream(file, std::ios::binary).rdbuf();
            Send(text.str(), "application/octet-stream", request.path, fault, response);
        }
    }

    void AnswerCall(const Request& request, Response& response)
    {
        const contentserver::Accounts::Request call { request.path, request.body, request.get_header_value("X-APP-ID"),
            request.get_header_value("X-DEVICE-INFO"), request.get_header_value("X-UID"),
            request.get_header_value("X-ACCESS-TOKEN") };
        std::optional<contentserver::Accounts::Answer> wrongAnswer;
        {
            const std::lock_guard lock(mutex);
            calls.push_back(call);
            wrongAnswer = answerToCalls;
        }
        const Fault fault = FaultOf(request.path);
        if (fault == Fault::ForeignPage) {
            response.set_content(LoginPage, "text/html");
        } else if (fault == Fault::NotFound) {
            response.status = 404;
        } else {
            auto [status, text] = wrongAnswer ? *wrongAnswer : accounts.Take(call);
            response.status = status;
            Send(std::move(text), "application/json", request.path, fault, response);
        }
    }

    void Send(std::string text, const char* type, const std::string& path, Fault fault, Response& response) const
    {
        if (fault == Fault::Damaged) {
            text[text.size() / 2] ^= 0x55;
        }
        if (fault == Fault::None || fault == Fault::Damaged) {
            response.set_content(std::move(text), type);
            return;
        }
        const std::size_t length = text.size();
        response.set_content_provider(length, type,
            [this, text = std::move(text), path, fault](std::size_t offset, std::size_t left, httplib::DataSink& sink) {
                if (fault == Fault::CutOff) {
                    sink.write(text.data(), text.size() / 2);
                    return false;
                }
                const bool isSlow = FaultOf(path) == Fault::Slow;
                if (isSlow) {
                    std::this_thread::sleep_for(std::chrono::milliseconds(20));
                }
                return sink.write(
                    text.data() + offset, isSlow ? std::min<std::size_t>(left, text.size() / 50 + 1) : left);
            });
    }

    const fs::path folder;
    httplib::Server server;
    std::thread thread;
    mutable std::mutex mutex; // requests are answered on many threads
    std::map<std::string, Fault> faults;
    std::vector<std::string> requests;
    std::vector<contentserver::Accounts::Request> calls;
    std::optional<contentserver::Accounts::Answer> answerToCalls; // none: the accounts' own
    contentserver::Accounts accounts;
};

ContentServer::ContentServer(fs::path folder, fs::path accountsFile)
    : inner(std::make_unique<Inner>(std::move(folder), std::move(accountsFile)))
{
    inner->server.Post(
        ".*", [this](const Request& request, Response& response) { inner->AnswerCall(request, response); });
    inner->server.Get(".*", [this](const Request& request, Response& response) { inner->Answer(request, response); });
    inner->server.set_keep_alive_max_count(1); // idle connections would hold up the end
    const int port = inner->server.bind_to_any_port("127.0.0.1");
    if (port <= 0) {
        throw std::runtime_error("no port is free for the content server");
    }
    address = "http://127.0.0.1:" + std::to_string(port) + "/";
    inner->thread = std::thread([this] { inner->server.listen_after_bind(); });
    while (!inner->server.is_running()) { // stopping one that has not quite begun has no effect
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

ContentServer::~ContentServer()
{
    inner->server.stop();
    inner->thread.join();
}

std::string ContentServer::RemoteValues() const
{
    std::ifstream file(inner->folder / "remote_values.json");
    nlohmann::json values = file ? nlohmann::json::parse(file) : nlohmann::json::object();
    const nlohmann::json hosts = { { "main", address }, { "fallback", address },
        { "replace", { "https://content.vistoro.example/", address } } };
    values["zq_cdn_config"] = hosts.dump(); // each value is a text that holds JSON itself
    return values.dump();
}

void ContentServer::SetFault(const std::string& part, Fault fault)
{
    const std::lock_guard lock(inner->mutex);
    inner->faults[part] = fault;
}

std::vector<std::string> ContentServer::Requests() const
{
    const std::lock_guard lock(inner->mutex);
    return inner->requests;
}

std::vector<Accounts::Request> ContentServer::Calls() const
{
    const std::lock_guard lock(inner->mutex);
    return inner->calls;
}

void ContentServer::SetAnswerToCalls(std::optional<Accounts::Answer> answer)
{
    const std::lock_guard lock(inner->mutex);
    inner->answerToCalls = std::move(answer);
}

Accounts& ContentServer::GetAccounts()
{
    return inner->accounts;
}

} // namespace contentserver
