#include "sdk/runtime/identity/RequestBase.h"

#include "engine/app/Log.h"
#include "engine/async/Task.h"
#include "engine/types/Failure.h"
#include "engine/types/Format.h"
#include "sdk/CoroutineHelper.h"
#include "sdk/TalvoSettings.h"
#include "sdk/ZPVConfig.h"
#include "sdk/runtime/identity/Masked.h"

namespace Talvo {

namespace {

constexpr const char* TAG = "ZPV";
constexpr std::int64_t LargestAnswer = 256 << 10; // bytes; a few tokens have less than one

} // namespace

engine::Routine RequestBase::Send()
{
    return CoroutineHelper::Begin(SendRequest(shared_from_this()));
}

engine::Task<> RequestBase::SendRequest(std::shared_ptr<RequestBase> self)
{
    for (int tries = 1;; ++tries) {
        engine::WebRequest request = self->CreateRequest();
        request.SetTimeout(self->_timeOut);
        request.SetLargestAnswer(LargestAnswer);
        request.Send();
        co_await request;
        if (self->Take(request)) {
            break;
        }
        if (tries >= self->_retryTimes) {
            engine::Log::Info(std::string(TAG) + " 请求超出重试次数限制，请求失败");
            break;
        }
        co_await engine::Seconds(self->_waitTime);
    }
    if (const auto& callback = self->hasSucceeded ? self->_onSuccessCallBack : self->_onFailCallBack) {
        callback();
    }
}

bool RequestBase::Take(const engine::WebRequest& request)
{
    status = request.Status();
    std::string failure = request.Failure();
    if (request.Succeeded()) {
        try {
            RequestSuccessCallBack(request.Text());
            engine::Log::Info(engine::Format("{} {} response : {}", TAG, request.Url(), MaskedBody(request.Text())));
            hasSucceeded = true;
            return true;
        } catch (const engine::FormatFailure& damage) {
            failure = damage.what();
        }
    }
    engine::Log::Error(engine::Format("{} reqeust fail. /n [responseCode:{}, result:{}, error:{}]", TAG, status,
        status == 0 ? "ConnectionError" : "ProtocolError", failure));
    return false;
}

engine::WebRequest RequestBase::MakePost(const std::string& body) const
{
    std::string address = TalvoSettings::Instance().ZPVSetting.serviceUrl;
    if (!address.ends_with('/')) {
        address += '/';
    }
    engine::WebRequest request = engine::WebRequest::Post(address + RequestURL(), body);
    request.SetHeader("X-APP-ID", ZPVConfig::ZPV_X_APP_ID());
    return request;
}

} // namespace Talvo
