#include "level/ResumableLevelAndUI.h"

#include "content/ResourceSubstitutionManager.h"
#include "core/CoroutineTools.h"
#include "data/NativeDataManager.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"
#include "level/LevelManager.h"
#include "level/LevelViewBase.h"
#include "level/MapLevelBase.h"

namespace vistoro {

namespace {

constexpr float SecondsBetweenSaves = 3;

} // namespace

void ModTimeData::Describe(engine::Type<ModTimeData>& type)
{
    type.Field("time", &ModTimeData::time);
}

void ResumableLevelAndUI::OnOpenComplete()
{
    const auto picture = ResourceSubstitutionManager::Instance().GetMapPictureAsset(MapLevelBase()->MapID());
    if (picture && !picture->IsAvailable()) {
        // The end of the level shows it. As long as its screen waits, a download that has failed is tried again.
        picture->PictureAsset().OnceSaved({ LevelViewBase().Get(), [] {} });
        picture->TryDownLoadAssets(true);
    }
    timeData = NativeDataManager::GetNativeData<ModTimeData>(timeRecord);
    CoroutineTools::Instance()->AddUpdateFunction({ this, &ResumableLevelAndUI::UpdateTime });
    LevelAndUIBase::OnOpenComplete(); // it may pass the map at once
}

void ResumableLevelAndUI::UpdateTime()
{
    timeData->time += engine::Clock::Step();
    sinceSaved += engine::Clock::Step();
    if (sinceSaved > SecondsBetweenSaves) {
        sinceSaved = 0;
        timeData->Save(false);
    }
}

void ResumableLevelAndUI::OnPassed()
{
    CoroutineTools::Instance()->RemoveUpdateFunction({ this, &ResumableLevelAndUI::UpdateTime });
    timeData->time = 0;
    timeData->Save(true);
}

void ResumableLevelAndUI::UnLoadLevel(engine::Action completion, bool hasLoadFailed)
{
    LevelAndUIBase::UnLoadLevel(std::move(completion), hasLoadFailed);
    LevelManager::Instance()->UploadVitalityCount();
    CoroutineTools::Instance()->RemoveUpdateFunction({ this, &ResumableLevelAndUI::UpdateTime });
    if (timeData) {
        timeData->Save(true);
    }
}

} // namespace vistoro
