#include "sdk/runtime/identity/FirebaseUtil.h"

#include "engine/app/App.h"
#include "sdk/CoroutineHelper.h"

namespace Talvo {

namespace {

struct Start {
    FirebaseUtil::Answers answers;
    bool isAvailable = false;
};

Start& State()
{
    return engine::PerRun<Start>();
}

} // namespace

void FirebaseUtil::Init(Answers answers)
{
    State().answers = std::move(answers);
    CloudBackend::Current().Start([](bool isAvailable) {
        State().isAvailable = isAvailable;
        if (isAvailable) {
            CoroutineHelper::StartDelayedWithFrame(1, [] { State().answers.firebaseId({}); });
        }
        State().answers.deps(isAvailable);
    });
}

bool FirebaseUtil::IsFirebaseInitialized()
{
    return State().isAvailable;
}

void FirebaseUtil::SetAutoFetchFcmToken(bool) { }
void FirebaseUtil::StartFetchFcmToken() { }

} // namespace Talvo
