#include "data/QualityConfig.h"

#include "core/FileUtil.h"
#include "core/GameLog.h"
#include "engine/json/JsonConvert.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

namespace vistoro {

using engine::Files;

namespace {

std::string CachePath()
{
    return engine::Folders::Persistent() + "/quality_config.json";
}

} // namespace

void QualityConfig::Describe(engine::Type<QualityConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("memory_low", &QualityConfig::memory_low);
    type.Field("memory_medium", &QualityConfig::memory_medium);
    type.Field("low_view_max", &QualityConfig::low_view_max).Range(3, 100);
    type.Field("normal_view_max", &QualityConfig::normal_view_max).Range(3, 100);
}

void QualityConfig::OnInitDefaultValue()
{
    if (Files::Exists(CachePath())) {
        try {
            GameLogExtension::Log(*this, "从缓存读取配置");
            ReadCache();
            return;
        } catch (...) {
            GameLog::LogError(std::current_exception());
        }
    }
    GameLogExtension::Log(*this, "代码初始化默认配置");
    memory_low = 3000;
    memory_medium = 6000;
    low_view_max = 12;
    normal_view_max = 16;
}

void QualityConfig::ReadCache()
{
    engine::ReadObject(SectionType(), this, engine::Json::Parse(Files::ReadText(CachePath())),
        { engine::JsonFlavour::Compact, nullptr });
}

void QualityConfig::OnFetchConfigSuccess()
{
    GameLogExtension::Log(*this, "fetch remote config后写入缓存");
    TalvoFramework::FileUtil::WriteFile(CachePath(), ToJson());
}

} // namespace vistoro
