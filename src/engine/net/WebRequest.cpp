#include "engine/net/WebRequest.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/app/LastWords.h"
#include "engine/async/MainThread.h"
#include "engine/async/Routine.h"
#include "engine/async/Task.h"
#include "engine/types/Failure.h"

#include <curl/curl.h>

#include <algorithm>
#include <atomic>
#include <limits>
#include <map>
#include <mutex>
#include <optional>
#include <thread>
#include <vector>

namespace engine {

struct WebRequest::State {
    std::string url;
    std::optional<std::string> body; // none: a GET
    std::map<std::string, std::string, std::less<>> headers;
    int timeout = 0;
    std::int64_t largestAnswer = std::int64_t(64) << 20; // it is held in memory
    bool isSent = false;

    // Written by the network thread while the request runs.
    std::atomic<int> status = 0;
    std::atomic<std::int64_t> received = 0;
    std::atomic<std::int64_t> announced = -1; // -1: unknown
    std::string answer; // the main thread looks at it after the end only

    std::atomic<bool> isAborted = false;
    bool isDone = false;
    std::string failure;
};

namespace {

using StateRef = std::shared_ptr<WebRequest::State>;

constexpr char Aborted[] = "The request was aborted";
constexpr char TimedOut[] = "The request timed out";

struct Patience {
    int connect = 15, silent = 30; // seconds
};

/// On the main thread.
void Conclude(const StateRef& state, std::string failure)
{
    state->failure = std::move(failure);
    state->isDone = true;
}

/// One request as the library sees it.
class Transfer {
public:
    Transfer(StateRef request, Patience patience) : state(std::move(request)), handle(curl_easy_init())
    {
        for (const auto& [name, value] : state->headers) {
            // The library's sign for a header without a value is a semicolon.
            headers = curl_slist_append(headers, (name + (value.empty() ? ";" : ": " + value)).c_str());
        }
        Set(CURLOPT_URL, state->url.c_str());
        if (state->url.starts_with("http://127.0.0.1:")) {
            Set(CURLOPT_PROXY, ""); // none: it would look for the server on a machine of its own
        }
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        // What was asked for over a safe line never comes over one on which anybody can answer.
        Set(CURLOPT_REDIR_PROTOCOLS_STR, state->url.starts_with("http:") ? "http,https" : "https");
        // Later versions go on asking over a connection that has died, as after a night in another network.
        Set(CURLOPT_HTTP_VERSION, static_cast<long>(CURL_HTTP_VERSION_1_1));
        Set(CURLOPT_FOLLOWLOCATION, state->body ? 0L : 1L); // else its headers and its body go to anybody
        Set(CURLOPT_MAXREDIRS, 10L);
        Set(CURLOPT_NOSIGNAL, 1L); // signals and threads don't mix
        Set(CURLOPT_CONNECTTIMEOUT, static_cast<long>(patience.connect));
        Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        Set(CURLOPT_LOW_SPEED_TIME, static_cast<long>(patience.silent));
        Set(CURLOPT_TIMEOUT, static_cast<long>(state->timeout));
        Set(CURLOPT_HTTPHEADER, headers);
        Set(CURLOPT_ERRORBUFFER, error);
        Set(CURLOPT_PRIVATE, this);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_WRITEFUNCTION, &Transfer::Take);
        if (state->body) {
            Set(CURLOPT_POST, 1L);
            Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(state->body->size()));
            Set(CURLOPT_POSTFIELDS, state->body->data());
        }
    }
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;
    ~Transfer()
    {
        curl_easy_cleanup(handle);
        curl_slist_free_all(headers);
    }

    CURL* Handle() const { return handle; }
    bool IsAborted() const { return state->isAborted; }

    /// Tells the main thread.
    void Finish(CURLcode result)
    {
        NoteStatus();
        std::string failure;
        if (state->isAborted) {
            failure = Aborted;
        } else if (isTooLarge) {
            failure = "The answer is too large";
        } else if (result != CURLE_OK) {
            failure = error[0] != '\0' ? error : curl_easy_strerror(result);
        } else if (state->status >= 300) {
            failure = "The server answered with status " + std::to_string(state->status);
        }
        MainThread::Post([state = state, failure = std::move(failure)] { Conclude(state, failure); });
    }

private:
    template <class Value> void Set(CURLoption option, Value value) { curl_easy_setopt(handle, option, value); }

    static std::size_t Take(const char* data, std::size_t, std::size_t size, void* self)
    {
        auto& transfer = *static_cast<Transfer*>(self);
        WebRequest::State& state = *transfer.state;
        if (state.received == 0) {
            transfer.NoteStatus();
            curl_off_t length = -1;
            curl_easy_getinfo(transfer.handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
            state.announced = length;
        }
        const std::int64_t received = state.received + static_cast<std::int64_t>(size);
        if (std::max<std::int64_t>(received, state.announced) > state.largestAnswer) {
            transfer.isTooLarge = true;
            return 0; // ends the transfer
        }
        state.answer.append(data, size);
        state.received = received;
        return size;
    }
    void NoteStatus()
    {
        long status = 0;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        state->status = static_cast<int>(status);
    }

    OutsideWork outside;
    StateRef state;
    CURL* handle;
    curl_slist* headers = nullptr;
    char error[CURL_ERROR_SIZE] = {};
    bool isTooLarge = false;
};

/// The thread that all requests run on. The frame loop never waits for it.
class NetworkThread {
public:
    NetworkThread()
    {
        static const CURLcode prepared = curl_global_init(CURL_GLOBAL_DEFAULT);
        if (prepared != CURLE_OK) {
            throw InvalidOperation("The network library can't start");
        }
        multi = curl_multi_init();
        thread = std::thread([this] { Run(); });
    }
    ~NetworkThread()
    {
        isEnding = true;
        Wake();
        thread.join();
        running.clear();
        curl_multi_cleanup(multi);
    }

    void Add(StateRef state)
    {
        auto transfer = std::make_unique<Transfer>(std::move(state), patience);
        const std::lock_guard lock(mutex);
        added.push_back(std::move(transfer));
        Wake();
    }
    void Wake() { curl_multi_wakeup(multi); }

    Patience patience;

private:
    void Run()
    {
        LastWords::MakeRoom();
        while (!isEnding) {
            TakeAdded();
            std::vector<Transfer*> aborted;
            for (const auto& [handle, transfer] : running) {
                if (transfer->IsAborted()) {
                    aborted.push_back(transfer.get());
                }
            }
            for (Transfer* transfer : aborted) {
                Finish(*transfer, CURLE_ABORTED_BY_CALLBACK);
            }
            int count = 0;
            curl_multi_perform(multi, &count);
            while (const CURLMsg* message = curl_multi_info_read(multi, &count)) {
                if (message->msg == CURLMSG_DONE) {
                    Finish(*running.at(message->easy_handle), message->data.result);
                }
            }
            constexpr int LongestSleep = 1000; // milliseconds
            curl_multi_poll(multi, nullptr, 0, LongestSleep, nullptr);
        }
        for (const auto& [handle, transfer] : running) {
            curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L); // else it waits for a name server that doesn't answer
            curl_multi_remove_handle(multi, handle);
        }
    }
    void TakeAdded()
    {
        const std::lock_guard lock(mutex);
        for (auto& transfer : std::exchange(added, {})) {
            CURL* handle = transfer->Handle();
            curl_multi_add_handle(multi, handle);
            running.emplace(handle, std::move(transfer));
        }
    }
    void Finish(Transfer& transfer, CURLcode result)
    {
        CURL* handle = transfer.Handle();
        curl_multi_remove_handle(multi, handle);
        transfer.Finish(result);
        running.erase(handle);
    }

    CURLM* multi = nullptr;
    std::mutex mutex;
    std::vector<std::unique_ptr<Transfer>> added;
    std::map<CURL*, std::unique_ptr<Transfer>> running; // the thread's own
    std::atomic<bool> isEnding = false;
    std::thread thread;
};

struct Fault {
    int number = 0;
    std::string part;
    double seconds = 0; // held back for so long
    std::string failure; // empty: none
};

struct Faults {
    std::vector<Fault> rules;
    int lastNumber = 0;

    void Add(std::string part, double seconds, std::string failure)
    {
        rules.push_back({ ++lastNumber, std::move(part), seconds, std::move(failure) });
    }
    bool Has(int number) const
    {
        return std::any_of(rules.begin(), rules.end(), [=](const Fault& rule) { return rule.number == number; });
    }
    const Fault* For(std::string_view url) const
    {
        const auto found = std::find_if(rules.rbegin(), rules.rend(),
            [=](const Fault& rule) { return url.find(rule.part) != std::string_view::npos; });
        return found == rules.rend() ? nullptr : &*found;
    }
};

Task<> SendHeldBack(StateRef state, int rule, double seconds)
{
    const double start = Clock::UnscaledTime();
    const auto hasPassed = [start](double time) { return Clock::UnscaledTime() - start >= time; };
    const auto isTooLate = [state, hasPassed] { return state->timeout > 0 && hasPassed(state->timeout); };
    const Until isFree(
        [=] { return state->isAborted || isTooLate() || hasPassed(seconds) || !PerRun<Faults>().Has(rule); });
    co_await isFree;
    if (state->isAborted || isTooLate()) {
        Conclude(state, state->isAborted ? Aborted : TimedOut);
    } else {
        PerRun<NetworkThread>().Add(state);
    }
}

} // namespace

WebRequest::WebRequest(std::string url) : state(std::make_shared<State>())
{
    state->url = std::move(url);
}

WebRequest WebRequest::Get(std::string url)
{
    return WebRequest(std::move(url));
}

WebRequest WebRequest::Post(std::string url, std::string body, std::string_view contentType)
{
    WebRequest request(std::move(url));
    request.state->body = std::move(body);
    request.SetHeader("Content-Type", contentType);
    return request;
}

void WebRequest::SetHeader(std::string_view name, std::string_view value)
{
    constexpr std::string_view Breaks("\r\n\0", 3);
    if (name.find_first_of(Breaks) != name.npos || value.find_first_of(Breaks) != value.npos) {
        throw ArgumentFailure("A header can't hold a line break", "value");
    }
    state->headers.insert_or_assign(std::string(name), std::string(value));
}

void WebRequest::SetTimeout(int seconds)
{
    state->timeout = std::max(0, seconds);
}

void WebRequest::SetLargestAnswer(std::int64_t bytes)
{
    state->largestAnswer = bytes;
}

void WebRequest::Send()
{
    if (std::exchange(state->isSent, true)) {
        throw InvalidOperation("The request was sent already");
    }
    const Fault* fault = PerRun<Faults>().For(state->url);
    if (fault == nullptr) {
        PerRun<NetworkThread>().Add(state);
    } else if (!fault->failure.empty()) {
        MainThread::Post([state = state, failure = fault->failure] { Conclude(state, failure); });
    } else {
        Start(SendHeldBack(state, fault->number, fault->seconds));
    }
}

void WebRequest::Abort()
{
    state->isAborted = true;
    if (state->isSent && !state->isDone) {
        PerRun<NetworkThread>().Wake();
    }
}

bool WebRequest::IsDone() const
{
    return state->isDone;
}
bool WebRequest::Succeeded() const
{
    return state->isDone && state->failure.empty();
}
const std::string& WebRequest::Failure() const
{
    return state->failure;
}
int WebRequest::Status() const
{
    return state->status;
}

float WebRequest::Progress() const
{
    if (Succeeded()) {
        return 1;
    }
    const std::int64_t announced = state->announced;
    return announced <= 0 ? 0
                          : static_cast<float>(static_cast<double>(state->received) / static_cast<double>(announced));
}

std::int64_t WebRequest::ReceivedBytes() const
{
    return state->received;
}

const std::string& WebRequest::Text() const
{
    static const std::string none;
    return state->isDone ? state->answer : none;
}
std::span<const std::uint8_t> WebRequest::Bytes() const
{
    return { reinterpret_cast<const std::uint8_t*>(Text().data()), Text().size() };
}
const std::string& WebRequest::Url() const
{
    return state->url;
}

void WaitFor(Run& run, std::coroutine_handle<> task, const WebRequest& wait)
{
    WaitFor(run, task, Until([wait] { return wait.IsDone(); }));
}

void WebFaults::Delay(std::string part, double seconds)
{
    PerRun<Faults>().Add(std::move(part), seconds, {});
}
void WebFaults::Hold(std::string part)
{
    PerRun<Faults>().Add(std::move(part), std::numeric_limits<double>::infinity(), {});
}
void WebFaults::Fail(std::string part, std::string failure)
{
    PerRun<Faults>().Add(std::move(part), 0, std::move(failure));
}
void WebFaults::Clear(std::string_view part)
{
    std::erase_if(PerRun<Faults>().rules, [=](const Fault& rule) { return part.empty() || rule.part == part; });
}
void WebFaults::SetPatience(int connectSeconds, int silentSeconds)
{
    PerRun<NetworkThread>().patience = { connectSeconds, silentSeconds };
}

} // namespace engine
