#include "data/GameQuality.h"

#include "core/GameLog.h"
#include "data/GameConfig.h"
#include "data/QualityConfig.h"
#include "engine/app/App.h"
#include "engine/device/Device.h"
#include "engine/types/EnumNames.h"

namespace vistoro {

namespace {

struct State {
    EGameQuality quality = EGameQuality::LOW;
    bool isInit = false;
    GameQuality::EngineSettings settings;
};

State& TheState()
{
    return engine::PerRun<State>();
}

} // namespace

void GameQuality::Init()
{
    if (!TheState().isInit) {
        CheckGameQualityFromDevice();
    }
}

void GameQuality::CheckGameQualityFromDevice()
{
    CheckHardwareByMemorySize(TheState().quality);
    SetGameSettingByQuality();
    GameLog::LogFormat("[Quality] {0}", engine::EnumName(TheState().quality));
    TheState().isInit = true;
}

bool GameQuality::CheckHardwareByMemorySize(EGameQuality& quality)
{
    const auto config = GameConfig::GetConfig<QualityConfig>();
    const int memory = engine::Device::Facts().memory;
    GameLog::LogFormat("[Quality] ramSize={0}(M)", memory);
    GameLog::LogFormat("[Quality] SystemMemoryLowSizeBoundary={0}(M)", config->memory_low);
    GameLog::LogFormat("[Quality] SystemMemoryMediumSizeBoundary={0}(M)", config->memory_medium);
    quality = memory <= config->memory_low ? EGameQuality::LOW
        : memory > config->memory_medium   ? EGameQuality::HIGH
                                           : EGameQuality::MEDIUM;
    return true;
}

void GameQuality::SetGameSettingByQuality()
{
    EngineSettings& settings = TheState().settings;
    if (TheState().quality == EGameQuality::LOW) {
        settings.qualityLevel = 0; // and nothing raises it again
    }
    settings.shaderDetailLimit = TheState().quality == EGameQuality::LOW ? 200 : 600;
    settings.targetFrameRate = 60;
}

EGameQuality GameQuality::Quality()
{
    Init();
    return TheState().quality;
}

void GameQuality::SetQuality(EGameQuality value)
{
    TheState().quality = value;
    TheState().isInit = true;
    SetGameSettingByQuality();
}

const GameQuality::EngineSettings& GameQuality::Settings()
{
    return TheState().settings;
}

} // namespace vistoro
