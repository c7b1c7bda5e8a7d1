#include "data/RestoreProgressManager.h"

#include "core/ViewMgr.h"
#include "data/FireStorePlayerData.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Log.h"
#include "engine/storage/Preferences.h"
#include "engine/types/Type.h"
#include "home/BackgroundView.h"
#include "sdk/outside/CloudBackend.h"
#include "services/FirebaseUtil.h"

namespace vistoro {

using engine::Preferences;

namespace {

constexpr const char* IsShowedRestoreProgressView = "IsShowedRestoreProgressView";
constexpr const char* NoNeedShowView = "NoNeedShowView";

} // namespace

void RestoreProgressManager::Describe(engine::Type<RestoreProgressManager>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::CreateOnNewSceneObject));
}

void RestoreProgressManager::OnCreate()
{
    ComponentSingleton::OnCreate();
    if (!Preferences::GetBool(IsShowedRestoreProgressView) && !Preferences::GetBool(NoNeedShowView)) {
        StartRoutine(Check());
    }
}

engine::Task<> RestoreProgressManager::Check()
{
    co_await engine::Until([] { return FirebaseUtil::CurrentUser().has_value(); });
    const engine::Ref<RestoreProgressManager> self = this;
    FireStorePlayerData::FetchUserData(
        [self](const FireStorePlayerData& cloud) {
            if (self) {
                self->OnAnswer(PlayerDataMgr::Instance().playerData->GetMainLevel() < cloud.GetMainLevel());
            }
        },
        [](const std::string&) { engine::Log::Info("恢复失败"); });
}

void RestoreProgressManager::OnAnswer(bool isCloudAhead)
{
    IsCanShowRestoreView = isCloudAhead;
    if (isCloudAhead) {
        TryShowProgressView();
    } else {
        Preferences::SetBool(NoNeedShowView, true);
    }
}

void RestoreProgressManager::TryShowProgressView() { }

} // namespace vistoro
