#pragma once

#include "engine/async/Routine.h"
#include "engine/net/WebRequest.h"

#include <functional>
#include <memory>
#include <string>

namespace Talvo {

/// One call to the publisher's backend, tried a few times. What it is about is the matter of its
/// subclasses. It is made with `std::make_shared` and lives until it is answered.
class RequestBase : public std::enable_shared_from_this<RequestBase> {
public:
    virtual ~RequestBase() = default;

    void SetRetryTimes(int times) { _retryTimes = times; } ///< tries in all
    void SetRetryWaitSeconds(double seconds) { _waitTime = seconds; }
    void SetTimeOut(int seconds) { _timeOut = seconds; }
    void SetSuccessCallBack(std::function<void()> callback) { _onSuccessCallBack = std::move(callback); }
    void SetFailCallBack(std::function<void()> callback) { _onFailCallBack = std::move(callback); }

    /// Ends after the callback.
    engine::Routine Send();
    bool Succeeded() const { return hasSucceeded; }
    /// The backend was reached and doesn't accept who we say we are.
    bool WasRefused() const { return status == 401 || status == 403; }

protected:
    virtual std::string RequestURL() const = 0; ///< the path below the backend's address
    virtual engine::WebRequest CreateRequest() const = 0;
    /// `FormatFailure` for an answer that isn't the backend's: it counts as none.
    virtual void RequestSuccessCallBack(const std::string& text) = 0;

    /// A POST with the headers that all calls have.
    engine::WebRequest MakePost(const std::string& body) const;

private:
    static engine::Task<> SendRequest(std::shared_ptr<RequestBase> self);
    bool Take(const engine::WebRequest& request);

    int _retryTimes = 3;
    double _waitTime = 5; // seconds between two tries
    int _timeOut = 90; // seconds
    std::function<void()> _onSuccessCallBack, _onFailCallBack;

    int status = 0;
    bool hasSucceeded = false;
};

} // namespace Talvo
