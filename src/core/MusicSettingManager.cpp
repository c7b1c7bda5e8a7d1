#include "core/MusicSettingManager.h"

#include "core/FileTools.h"
#include "core/GameLog.h"
#include "core/MusicManager.h"
#include "core/SerializeTools.h"
#include "core/StorageTool.h"
#include "engine/app/App.h"
#include "engine/storage/Files.h"
#include "sdk/TalvoSDK.h"

namespace vistoro {

namespace {

std::string SettingsPath()
{
    return GameDefine::dataRootPath() + "/" + GameDefine::MusicSettingDataFile;
}

} // namespace

void MusicSettingData::Describe(engine::Type<MusicSettingData>& type)
{
    type.Field("IsMusicMute", &MusicSettingData::IsMusicMute);
    type.Field("IsAudioMute", &MusicSettingData::IsAudioMute);
    type.Field("IsVibrate", &MusicSettingData::IsVibrate);
}

void MusicSettingManager::LoadMusicSetting(MusicManager& music)
{
    engine::App::Guard(&StorageTool::ClearLocalData<MusicSettingData>); // of old versions
    MusicSettingData data;
    if (engine::Files::Exists(SettingsPath())) {
        try {
            data = SerializeTools::JsonStringToObj<MusicSettingData>(FileTools::ReadTextFile(SettingsPath()));
        } catch (const engine::Failure& failure) {
            GameLog::LogError("The sound settings can't be read, so nothing is muted: " + std::string(failure.what()));
            return;
        }
    } else {
        SaveMusicSetting(false, false, false);
    }
    music.isMusicMute = data.IsMusicMute;
    music.isAudioMute = data.IsAudioMute;
    music.isVibrateMute = data.IsVibrate;
    Talvo::TalvoSDK::SetAdsMuted(data.IsMusicMute);
}

void MusicSettingManager::SaveMusicSetting(bool isMusicMute, bool isAudioMute, bool isVibrateMute)
{
    const MusicSettingData data { isMusicMute, isAudioMute, isVibrateMute };
    FileTools::WriteTextFile(SettingsPath(), SerializeTools::JsonObjToString(data, false));
}

} // namespace vistoro
