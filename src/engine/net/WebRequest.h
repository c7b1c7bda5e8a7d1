#pragma once

#include "engine/async/Waits.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>

namespace engine {

/// One GET or POST, answered in memory. Copies mean the same request.
///
///     WebRequest request = WebRequest::Get(url);
///     request.SetTimeout(90);
///     request.Send();
///     co_await request; // ends with or without success
///     if (request.Succeeded()) ...
///
/// It may also be looked at once a frame. The handle may be dropped: the request
/// runs on. Only http and https are spoken, also after a redirect, and the
/// server's certificate is checked. A POST follows no redirect: what it holds is
/// for that one server.
class WebRequest : public Wait {
public:
    static WebRequest Get(std::string url);
    static WebRequest Post(std::string url, std::string body, std::string_view contentType = "application/json");

    /// Replaces a header of the same name. `ArgumentFailure` for line breaks.
    void SetHeader(std::string_view name, std::string_view value);
    /// For the whole request, in seconds; 0: none. In every case it ends when
    /// there is no connection after 15 seconds or no new byte for 30.
    void SetTimeout(int seconds);
    void SetLargestAnswer(std::int64_t bytes); ///< 64 MB unless it is set
    void Send(); ///< once

    /// Ends it as a failure in a later frame.
    void Abort();

    bool IsDone() const;
    bool Succeeded() const;
    /// What went wrong, in words; empty before the end and after a success. A
    /// status of 300 and above, an abort, and an answer that is shorter than announced or
    /// too large are failures.
    const std::string& Failure() const;
    int Status() const; ///< 0 before the answer has begun
    float Progress() const; ///< 0 to 1; 0 while the length is unknown
    std::int64_t ReceivedBytes() const;

    /// The answer, also that of an error status; empty before the end.
    const std::string& Text() const;
    std::span<const std::uint8_t> Bytes() const;
    const std::string& Url() const;

    bool IsOver() const { return IsDone(); }

    struct State;

private:
    explicit WebRequest(std::string url);
    std::shared_ptr<State> state;
};

void WaitFor(Run& run, std::coroutine_handle<> task, const WebRequest& wait);

/// Bad networks on demand, for tests and play scripts. A rule holds for every
/// request sent from now on whose address contains `part`; the newest wins.
class WebFaults {
public:
    static void Delay(std::string part, double seconds); ///< sent only after this much unscaled time
    static void Hold(std::string part); ///< not sent before `Clear`
    static void Fail(std::string part, std::string failure = "The connection was lost");
    static void Clear(std::string_view part = {}); ///< the rules for this part; empty: all
    /// How long a connection may take to open, and then to give no byte.
    static void SetPatience(int connectSeconds, int silentSeconds);
};

} // namespace engine
