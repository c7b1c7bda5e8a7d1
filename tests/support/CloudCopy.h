#pragma once

#include "engine/app/App.h"
#include "engine/json/Json.h"
#include "sdk/outside/LocalCloudBackend.h"

#include <gtest/gtest.h>

namespace vistoro::test {

/// What the cloud keeps of the player who is signed in, once it has heard of what happened last.
inline engine::Json CloudCopy(engine::App& app)
{
    Talvo::LocalCloudBackend& cloud = Talvo::LocalCloudBackend::Instance();
    engine::Json copy;
    bool isRead = false;
    app.StepUntil([] { return false; }, 1);
    cloud.ReadDocument("zq_users", cloud.CurrentUser()->UserId, [&](const auto& data, const std::string&) {
        copy = data.value_or(engine::Json());
        isRead = true;
    });
    EXPECT_TRUE(app.StepUntil([&] { return isRead; }));
    return copy;
}

} // namespace vistoro::test
