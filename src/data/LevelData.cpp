#include "data/LevelData.h"

#include "core/ILUtil.h"
#include "core/TimeUtil.h"
#include "data/CDNConst.h"
#include "data/SROptions.h"
#include "engine/app/Clock.h"
#include "engine/text/DateText.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"

namespace vistoro {

namespace {

constexpr double ShowListDays = 7;

/// Arabic and Hebrew names stand in the lists as they are drawn, like those of hidden things.
const std::string& NameIn(const Multilingual& names, ILLanguage language)
{
    switch (language) {
    case ILLanguage::Chinese:
        return names.zh;
    case ILLanguage::ChineseTW:
        return names.zh_TW;
    case ILLanguage::Japanese:
        return names.ja;
    case ILLanguage::Korean:
        return names.ko;
    case ILLanguage::French:
        return names.fr;
    case ILLanguage::German:
        return names.de;
    case ILLanguage::Russian:
        return names.ru;
    case ILLanguage::Italian:
        return names.it;
    case ILLanguage::Portuguese:
        return names.pt;
    case ILLanguage::Spanish:
        return names.es;
    case ILLanguage::Dutch:
        return names.nl;
    case ILLanguage::Vietnamese:
        return names.vi;
    case ILLanguage::Turkish:
        return names.tr;
    case ILLanguage::Indonesian:
        return names.id;
    case ILLanguage::Polish:
        return names.pl;
    case ILLanguage::Malay:
        return names.ms;
    case ILLanguage::Thai:
        return names.th;
    case ILLanguage::Greek:
        return names.el;
    case ILLanguage::Arabic:
        return names.ar;
    case ILLanguage::Hebrew:
        return names.he;
    case ILLanguage::Swedish:
        return names.sv;
    case ILLanguage::Danish:
        return names.da;
    case ILLanguage::Finnish:
        return names.fi;
    case ILLanguage::Icelandic:
        return names._is;
    case ILLanguage::Norwegian:
        return names.no;
    case ILLanguage::PortugueseBR:
        return names.pt_BR;
    case ILLanguage::Czech:
        return names.cs;
    case ILLanguage::Ukrainian:
        return names.uk;
    default:
        return names.en;
    }
}

std::string UrlOf(const char* folder, const AssetConfig& asset)
{
    return engine::Format(
        "{}/{}/{}/{}/{}", CDNConst::UrlBase(), CDNConst::Head(), CDNConst::Android, folder, asset.GetAssetUrl());
}

/// Seconds until a map opens; none when its time can't be read. The level list has told of that.
std::optional<double> SecondsUntil(const LevelData& level)
{
    const auto time = TimeUtil::FromCompactText(level.unlock_time);
    return time ? std::optional(time->SecondsSince(engine::Calendar::Now())) : std::nullopt;
}

} // namespace

void AssetConfig::Describe(engine::Type<AssetConfig>& type)
{
    type.Field("name", &AssetConfig::name);
    type.Field("a_g", &AssetConfig::a_g);
    type.Field("i_g", &AssetConfig::i_g);
}

void Multilingual::Describe(engine::Type<Multilingual>& type)
{
    using M = Multilingual;
    const std::pair<const char*, std::string M::*> members[] = { { "en", &M::en }, { "zh", &M::zh },
        { "zh_TW", &M::zh_TW }, { "ja", &M::ja }, { "ko", &M::ko }, { "fr", &M::fr }, { "de", &M::de },
        { "ru", &M::ru }, { "it", &M::it }, { "pt", &M::pt }, { "es", &M::es }, { "nl", &M::nl }, { "vi", &M::vi },
        { "tr", &M::tr }, { "id", &M::id }, { "pl", &M::pl }, { "ms", &M::ms }, { "th", &M::th }, { "el", &M::el },
        { "ar", &M::ar }, { "he", &M::he }, { "sv", &M::sv }, { "da", &M::da }, { "no", &M::no }, { "fi", &M::fi },
        { "_is", &M::_is }, { "fil", &M::fil }, { "pt_BR", &M::pt_BR }, { "cs", &M::cs }, { "uk", &M::uk } };
    for (const auto& [name, member] : members) {
        type.Field(name, member);
    }
}

void CoinLevelConfig::Describe(engine::Type<CoinLevelConfig>& type)
{
    type.Field("camera_pos_x", &CoinLevelConfig::camera_pos_x);
    type.Field("camera_pos_y", &CoinLevelConfig::camera_pos_y);
    type.Field("camera_size", &CoinLevelConfig::camera_size);
    type.Field("adapter", &CoinLevelConfig::adapter);
}

void LevelData::Describe(engine::Type<LevelData>& type)
{
    type.Field("map_id", &LevelData::map_id);
    type.Field("base_map", &LevelData::base_map);
    type.Field("base_scene", &LevelData::base_scene);
    type.Field("thumbnail", &LevelData::thumbnail);
    type.Field("has_waves", &LevelData::has_waves);
    type.Field("multilingual", &LevelData::multilingual);
    type.Field("difficulty", &LevelData::difficulty);
    type.Field("weight", &LevelData::weight);
    type.Field("findit_adapter", &LevelData::findit_adapter);
    type.Field("findit_treasure_pos", &LevelData::findit_treasure_pos);
    type.Field("match_adapter", &LevelData::match_adapter);
    type.Field("match_treasure_pos", &LevelData::match_treasure_pos);
    type.Field("coin_level_config", &LevelData::coin_level_config);
    type.Field("unlock_time", &LevelData::unlock_time);
}

std::string AssetConfig::GetAssetUrl() const
{
    return a_g.empty() ? name : name + "?generation=" + a_g;
}

bool LevelData::IsUnLock() const
{
    if (unlock_time.empty() || (SROptions::IsOpenCheat() && SROptions::Current().CheatClosePrognostic())) {
        return true;
    }
    const auto seconds = SecondsUntil(*this);
    return seconds && *seconds < 0;
}

bool LevelData::IsShowList() const
{
    const SROptions& options = SROptions::Current();
    if (unlock_time.empty()
        || (SROptions::IsOpenCheat()
            && (options.CheatClosePrognostic() || options.CheatEnableShowAllPrognosticLevel()))) {
        return true;
    }
    return SecondsUntil(*this).value_or(0) < ShowListDays * TimeUtil::DAY_TO_SECOND;
}

std::string LevelData::GetTimeString() const
{
    const auto until = SecondsUntil(*this);
    if (!until) {
        return {};
    }
    const auto seconds = std::max<std::int64_t>(0, static_cast<std::int64_t>(*until));
    const std::int64_t hours = seconds / TimeUtil::HOUR_TO_SECOND;
    return hours >= 24 ? engine::DurationText(hours / 24, static_cast<int>(hours % 24)) : TimeUtil::Countdown(seconds);
}

std::string LevelData::GetLevelName() const
{
    const std::string& name = NameIn(multilingual, ILUtil::CurrentLanguage());
    return name.empty() ? GetEnglishId() : name;
}

std::string LevelData::GetMapUrl() const
{
    return UrlOf(CDNConst::baseMapDir, base_map);
}
std::string LevelData::GetSceneUrl() const
{
    return UrlOf(CDNConst::baseSceneDir, base_scene);
}
std::string LevelData::GetFinditAdapterUrl() const
{
    return UrlOf(CDNConst::finditAdapterDir, findit_adapter);
}
std::string LevelData::GetFinditTreasurePos() const
{
    return UrlOf(CDNConst::finditTreasurePosDir, findit_treasure_pos);
}
std::string LevelData::GetMatchAdapterUrl() const
{
    return UrlOf(CDNConst::matchAdapterDir, match_adapter);
}
std::string LevelData::GetMatchTreasurePos() const
{
    return UrlOf(CDNConst::matchTreasurePosDir, match_treasure_pos);
}
std::string LevelData::GetCoinAdapterUrl() const
{
    return UrlOf(CDNConst::coinAdapterDir, coin_level_config.adapter);
}
std::string LevelData::GetThumbnailUrl() const
{
    return CDNConst::UrlBase() + "/assets/main_thumbnail_bundle/Android/" + thumbnail + ".bundle";
}
std::string LevelData::GetPictureAssetUrl() const
{
    return CDNConst::UrlBase() + "/assets/picture_bundle/Android/picture_" + map_id + ".bundle";
}

} // namespace vistoro
