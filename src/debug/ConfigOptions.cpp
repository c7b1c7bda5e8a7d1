#include "content/TypesMapConfig.h"
#include "data/AllConfigData.h"
#include "data/AllConfigManager.h"
#include "data/GameConfig.h"
#include "debug/Subjects.h"
#include "engine/storage/Files.h"

#include <optional>

namespace vistoro {

namespace {

/// Where the level lists come from, and which ones the game plays.
struct ConfigOptions {
    static void Describe(engine::Type<ConfigOptions>& type)
    {
        constexpr const char* Group = "配置信息";
        Kept(type, "ConfigEnv", &SROptions::DeBugData::cheatEnv).Category("配置").Label("配置拉取环境");
        type.Property("GameGeneration", &ConfigOptions::GameGeneration).Category("info").Label("主线配置的Generation");
        type.Property("LoadeConfigInfo", &ConfigOptions::LoadeConfigInfo).Category(Group).Label("当前加载的配置信息");
        type.Property("ShowRemoteConfigInfo", &ConfigOptions::ShowRemoteConfigInfo)
            .Category(Group)
            .Label("当前云控的配置信息");
    }

    /// None: the game plays the lists that ship with it.
    static std::optional<AllConfigData> Fetched()
    {
        const std::string path = AllConfigManager::StoredPath();
        return engine::Files::Exists(path) ? std::optional(AllConfigData::Read(path)) : std::nullopt;
    }

    std::string GameGeneration() const { return Fetched().value_or(AllConfigData()).normalGeneration; }

    std::string LoadeConfigInfo() const
    {
        const auto lists = Fetched();
        return lists ? "normal:" + lists->normalGeneration + "premium:" + lists->premiumGeneration
                + "challenge:" + lists->challengeGeneration + "events:" + lists->eventsGeneration
                + "whereIs:" + lists->whereIsGeneration
                     : "读取包里的配置";
    }

    std::string ShowRemoteConfigInfo() const
    {
        const auto paths = GameConfig::GetConfig<TypesMapConfig>();
        const bool isDebug = AllConfigManager::IsDebug();
        const std::pair<const char*, const std::string&> lists[] = {
            { "normal:", isDebug ? paths->normal_debug : paths->normal },
            { "premium:", isDebug ? paths->premium_debug : paths->premium },
            { "events:", isDebug ? paths->events_debug : paths->events },
            { "challenge:", isDebug ? paths->challenge_debug : paths->challenge },
            { "where_is:", isDebug ? paths->where_is_debug : paths->where_is },
        };
        constexpr std::string_view Mark = "generation=";
        std::string info;
        for (const auto& [name, path] : lists) {
            const std::size_t mark = path.find(Mark);
            if (mark == path.npos) {
                return "云控没有更新";
            }
            info += name + path.substr(mark + Mark.size());
        }
        return info;
    }
};

} // namespace

void AddConfigOptions()
{
    AddOptions<ConfigOptions>();
}

} // namespace vistoro
