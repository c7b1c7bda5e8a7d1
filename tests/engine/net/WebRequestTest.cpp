#include "support/TestApp.h"

#include "engine/async/Routine.h"
#include "engine/async/Task.h"
#include "engine/net/Network.h"
#include "engine/net/WebRequest.h"
#include "engine/types/Failure.h"

#include <httplib.h>

#include <atomic>
#include <thread>

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

namespace engine {
namespace {

/// Stopping a server that has not quite begun has no effect.
void WaitForStart(const httplib::Server& server)
{
    while (!server.is_running()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

/// Sends one fixed text to whoever connects, whatever they ask, then hangs up.
class RawServer {
public:
    explicit RawServer(std::string text, bool hangsUp = true)
        : text(std::move(text)),
          hangsUp(hangsUp),
          listener(socket(AF_INET, SOCK_STREAM, 0))
    {
        sockaddr_in address {};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        bind(listener, reinterpret_cast<sockaddr*>(&address), size);
        listen(listener, 8);
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
        thread = std::thread([this] { Serve(); });
    }
    ~RawServer()
    {
        shutdown(listener, SHUT_RDWR);
        thread.join();
        close(listener);
    }

    std::string url;

private:
    void Serve()
    {
        std::vector<int> open;
        for (int client = 0; (client = accept(listener, nullptr, nullptr)) >= 0;) {
            char request[4096];
            [[maybe_unused]] const auto asked = recv(client, request, sizeof request, 0);
            send(client, text.data(), text.size(), MSG_NOSIGNAL);
            if (hangsUp) {
                close(client);
            } else {
                open.push_back(client);
            }
        }
        for (const int client : open) {
            close(client);
        }
    }

    std::string text;
    bool hangsUp;
    int listener;
    std::thread thread;
};

class WebRequestTest : public test::AppTest {
protected:
    WebRequestTest()
    {
        server.Get("/text", [](const httplib::Request& request, httplib::Response& response) {
            response.set_content("hello " + request.get_header_value("X-Name"), "text/plain");
        });
        server.Post("/echo", [](const httplib::Request& request, httplib::Response& response) {
            response.set_content(request.get_header_value("Content-Type") + " " + request.body, "text/plain");
        });
        server.Get("/slow", [this](const httplib::Request&, httplib::Response& response) {
            response.set_content_provider(100'000, "text/plain", [this](auto offset, auto, auto& sink) {
                const std::string part(50'000, 'x');
                if (offset > 0) {
                    while (!mayGoOn && server.is_running()) {
                        std::this_thread::sleep_for(std::chrono::milliseconds(1));
                    }
                }
                return sink.write(part.data(), part.size());
            });
        });
        server.Get("/together", [this](const httplib::Request&, httplib::Response& response) {
            ++arrived;
            for (int i = 0; i < 60'000 && arrived < 4; ++i) {
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
            }
            response.status = arrived >= 4 ? 200 : 503;
        });
        server.Get("/to-file", [](const httplib::Request&, httplib::Response& response) {
            response.set_redirect("file:///etc/hostname");
        });
        server.Post("/moved",
            [](const httplib::Request&, httplib::Response& response) { response.set_redirect("/echo", 307); });
        server.Get(
            "/moved", [](const httplib::Request&, httplib::Response& response) { response.set_redirect("/text"); });
        const int port = server.bind_to_any_port("127.0.0.1");
        base = "http://127.0.0.1:" + std::to_string(port);
        thread = std::thread([this] { server.listen_after_bind(); });
        WaitForStart(server);
    }
    ~WebRequestTest() override
    {
        mayGoOn = true;
        app.reset(); // a kept connection would hold the server up
        server.stop();
        thread.join();
    }

    void Wait(const std::function<bool()>& condition) { ASSERT_TRUE(app->StepUntil(condition)); }
    WebRequest Ended(WebRequest request)
    {
        request.Send();
        Wait([&] { return request.IsDone(); });
        return request;
    }

    httplib::Server server;
    std::string base;
    std::thread thread;
    std::atomic<bool> mayGoOn = false;
    std::atomic<int> arrived = 0;
};

TEST_F(WebRequestTest, GetsAndPosts)
{
    WebRequest get = WebRequest::Get(base + "/moved");
    get.SetHeader("X-Name", "you");
    EXPECT_THROW(get.SetHeader("X-Name", "you\r\nX-Other: injected"), ArgumentFailure);
    get = Ended(get);
    EXPECT_TRUE(get.Succeeded()) << get.Failure();
    EXPECT_EQ(get.Status(), 200);
    EXPECT_EQ(get.Text(), "hello you");
    EXPECT_EQ(get.Progress(), 1);

    const std::string body("{\"zero\":\"\0\"}", 12);
    EXPECT_EQ(Ended(WebRequest::Post(base + "/echo", body)).Text(), "application/json " + body);
    const WebRequest moved = Ended(WebRequest::Post(base + "/moved", "for this server only"));
    EXPECT_FALSE(moved.Succeeded());
    EXPECT_EQ(moved.Status(), 307);
}

TEST_F(WebRequestTest, ShowsProgressAndAborts)
{
    WebRequest request = WebRequest::Get(base + "/slow");
    request.Send();
    Wait([&] { return request.ReceivedBytes() == 50'000; });
    EXPECT_FALSE(request.IsDone());
    EXPECT_EQ(request.Status(), 200);
    EXPECT_FLOAT_EQ(request.Progress(), 0.5f);
    request.Abort();
    EXPECT_FALSE(request.IsDone()); // in a later frame
    Wait([&] { return request.IsDone(); });
    EXPECT_FALSE(request.Succeeded());
    EXPECT_EQ(request.Failure(), "The request was aborted");
}

TEST_F(WebRequestTest, RunsAtLeastFourAtOnce)
{
    std::vector<WebRequest> requests;
    for (int i = 0; i < 4; ++i) {
        requests.push_back(WebRequest::Get(base + "/together"));
        requests.back().Send();
    }
    for (const WebRequest& request : requests) {
        Wait([&] { return request.IsDone(); });
        EXPECT_TRUE(request.Succeeded()) << request.Failure();
    }
}

TEST_F(WebRequestTest, BadAnswersAreFailures)
{
    const RawServer cutOff("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nonly this");
    const RawServer cutChunk("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n64\r\nonly this");
    const RawServer endless("HTTP/1.1 200 OK\r\nContent-Length: 99000000000\r\n\r\nand so on", false);
    const RawServer silent("", false);
    const RawServer toFtp("HTTP/1.1 302 Found\r\nLocation: ftp://127.0.0.1/file\r\nContent-Length: 0\r\n\r\n");
    std::string dead;
    {
        const RawServer gone("");
        dead = gone.url;
    }
    EXPECT_EQ(Ended(WebRequest::Get(endless.url)).Failure(), "The answer is too large");
    WebRequest small = WebRequest::Get(base + "/text");
    small.SetLargestAnswer(5);
    EXPECT_EQ(Ended(small).Failure(), "The answer is too large");
    WebFaults::SetPatience(1, 1);
    for (const std::string& url : { cutOff.url, cutChunk.url, silent.url, toFtp.url, dead, base + "/missing",
             base + "/to-file", std::string("file:///etc/hostname"), std::string(), std::string("http://") }) {
        const WebRequest request = Ended(WebRequest::Get(url));
        EXPECT_FALSE(request.Succeeded()) << url;
        EXPECT_FALSE(request.Failure().empty()) << url;
        EXPECT_EQ(request.Text().find("localhost"), std::string::npos) << url;
    }
}

TEST_F(WebRequestTest, TimesOutAsAWhole)
{
    WebRequest request = WebRequest::Get(base + "/slow");
    request.SetTimeout(3); // a busy machine needs a moment for the first half
    request = Ended(request);
    EXPECT_FALSE(request.Succeeded());
    EXPECT_EQ(request.ReceivedBytes(), 50'000);
}

TEST_F(WebRequestTest, RefusesAnUnknownCertificate)
{
    const std::string key = (dataFolder / "key.pem").string(), certificate = (dataFolder / "certificate.pem").string();
    const std::string make = "openssl req -x509 -newkey rsa:2048 -nodes -days 2 -subj /CN=127.0.0.1 -addext "
                             "subjectAltName=IP:127.0.0.1 -keyout '"
        + key + "' -out '" + certificate + "' 2>/dev/null";
    ASSERT_EQ(std::system(make.c_str()), 0);
    httplib::SSLServer secure(certificate.c_str(), key.c_str());
    secure.Get(
        "/", [](const httplib::Request&, httplib::Response& response) { response.set_content("ok", "text/plain"); });
    const std::string url = "https://127.0.0.1:" + std::to_string(secure.bind_to_any_port("127.0.0.1")) + "/";
    std::thread serving([&] { secure.listen_after_bind(); });
    WaitForStart(secure);

    const WebRequest refused = Ended(WebRequest::Get(url));
    EXPECT_FALSE(refused.Succeeded());
    EXPECT_NE(refused.Failure().find("certificate"), std::string::npos) << refused.Failure();

    secure.stop();
    serving.join();
}

Task<> Fetch(std::string url, std::string* log)
{
    WebRequest request = WebRequest::Get(url);
    request.SetTimeout(90);
    request.Send();
    co_await request;
    *log += request.Succeeded() ? request.Text() : request.Failure();
}

TEST_F(WebRequestTest, TasksWaitAndFaultsInterfere)
{
    std::string delayed, held, heldTooLong, failed;
    WebFaults::Delay("?delayed", 5);
    WebFaults::Hold("?held");
    WebFaults::Fail("?failed", "no luck");
    Start(Fetch(base + "/text?delayed", &delayed));
    Start(Fetch(base + "/text?held", &held));
    Start(Fetch(base + "/text?failed", &failed));
    EXPECT_EQ(failed, ""); // never inside the call
    Step(2);
    EXPECT_EQ(failed, "no luck");
    Step(1, 4.5);
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    Step();
    EXPECT_EQ(delayed + held, "");
    Step(1, 1);
    Wait([&] { return delayed == "hello "; });
    EXPECT_EQ(held, "");
    WebFaults::Clear("?held");
    Wait([&] { return held == "hello "; });

    WebFaults::Hold("?held");
    Start(Fetch(base + "/text?held", &heldTooLong));
    Step(3, 45);
    Wait([&] { return !heldTooLong.empty(); });
    EXPECT_EQ(heldTooLong, "The request timed out");
}

TEST_F(WebRequestTest, EndsWithTheProgram)
{
    std::string log;
    WebFaults::Hold("?held");
    Start(Fetch(base + "/text?held", &log));
    Start(Fetch(base + "/slow", &log));
    Step(2);
    Restart(); // without waiting for the answer
    Step(2);
    EXPECT_EQ(log, "");
}

TEST_F(WebRequestTest, ReachabilityCanBeSet)
{
    Network::SetReachability(Reachability::None);
    EXPECT_FALSE(Network::IsAvailable());
    Network::SetReachability(Reachability::Carrier);
    EXPECT_TRUE(Network::IsAvailable());
    Restart();
    EXPECT_NE(Network::GetReachability(), Reachability::Carrier); // the device's own again
}

} // namespace
} // namespace engine
