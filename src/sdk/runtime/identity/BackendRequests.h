#pragma once

#include "engine/json/Json.h"
#include "sdk/runtime/identity/RequestBase.h"

namespace Talvo {

/// What kind of device this is, for the publisher's services.
engine::Json DeviceInfoData();

// What the publisher's backend is asked. Each call writes what it learns into `ZPVConfig`.

/// Signs the player in by the device's secret; the first time that makes the account.
class AuthUserRequest : public RequestBase {
protected:
    std::string RequestURL() const override { return "auth/api/v1/tokens/provider/secret"; }
    engine::WebRequest CreateRequest() const override;
    void RequestSuccessCallBack(const std::string& text) override;
};

/// Trades the access token for a new one before it runs out.
class RefreshTokenRequest : public RequestBase {
protected:
    std::string RequestURL() const override { return "auth/api/v1/renewals/token"; }
    engine::WebRequest CreateRequest() const override;
    void RequestSuccessCallBack(const std::string& text) override;
};

/// Gets a new token to sign in to the cloud backend with.
class RefreshFirebaseTokenRequest : public RequestBase {
protected:
    std::string RequestURL() const override { return "auth/api/v1/renewals/firebase"; }
    engine::WebRequest CreateRequest() const override;
    void RequestSuccessCallBack(const std::string& text) override;
};

/// Tells the backend what device this is, where push messages reach it, and whether they may.
class DeviceInfoUploadRequest : public RequestBase {
public:
    void SetPushEnabled(bool value) { isPushEnabled = value; }

protected:
    std::string RequestURL() const override { return "device/api/v1/devices"; }
    engine::WebRequest CreateRequest() const override;
    void RequestSuccessCallBack(const std::string& text) override;

private:
    bool isPushEnabled = true;
};

} // namespace Talvo
