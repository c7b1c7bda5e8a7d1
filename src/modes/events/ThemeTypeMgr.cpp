#include "modes/events/ThemeTypeMgr.h"

#include "core/FileTools.h"
#include "core/SerializeTools.h"
#include "engine/app/Random.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/types/Type.h"
#include "modes/events/EventsLevelsDataMgr.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr int ThemeCount = static_cast<int>(EThemeType::sweets);

std::string FilePath()
{
    return engine::Folders::Persistent() + "/PlayerData/ThemeType.json";
}

} // namespace

void ThemeType::Describe(engine::Type<ThemeType>& type)
{
    type.Field("curDayType", &ThemeType::curDayType);
    type.Field("lastDayType", &ThemeType::lastDayType);
    type.Field("usedType", &ThemeType::usedType);
}

void ThemeTypeMgr::Init()
{
    if (engine::Files::Exists(FilePath())) {
        record = JsonParser::ToObject<ThemeType>(FileTools::ReadTextFile(FilePath())).value_or(ThemeType());
    }
}

EThemeType ThemeTypeMgr::CurDayType()
{
    if (record.curDayType == EThemeType::none) {
        RefreshCurDayType();
    }
    return record.curDayType;
}

void ThemeTypeMgr::RefreshCurDayType()
{
    std::vector<EThemeType> open;
    for (int i = 1; i <= ThemeCount; ++i) {
        if (std::ranges::find(record.usedType, static_cast<EThemeType>(i)) == record.usedType.end()) {
            open.push_back(static_cast<EThemeType>(i));
        }
    }
    std::size_t index = static_cast<std::size_t>(engine::Random::Whole(0, static_cast<int>(open.size())));
    if (index < open.size() && open[index] == record.lastDayType) {
        record.lastDayType = EThemeType::none;
        index = index == 0 ? 1 : index - 1;
    }
    if (index < open.size()) {
        Use(open[index]);
    } else {
        record.curDayType = EThemeType::botany; // only the theme to avoid was left
    }
    SaveFile();
}

void ThemeTypeMgr::KeepCurDayType(EThemeType theme)
{
    if (theme != EThemeType::none && theme != record.curDayType) {
        Use(theme);
        SaveFile();
    }
}

void ThemeTypeMgr::RefreshGivenType(EThemeType givenType)
{
    Use(givenType);
    SaveFile();
    EventsLevelsDataMgr::Instance().ForceRefreshTodayLevelData(); // the old ones belong to another theme
}

void ThemeTypeMgr::Use(EThemeType theme)
{
    record.curDayType = theme;
    if (std::ranges::find(record.usedType, theme) != record.usedType.end()) {
        return;
    }
    record.usedType.push_back(theme);
    if (static_cast<int>(record.usedType.size()) >= ThemeCount) {
        record.lastDayType = theme;
        record.usedType.clear();
    }
}

void ThemeTypeMgr::SaveFile() const
{
    FileTools::WriteTextFile(FilePath(), SerializeTools::JsonObjToString(record));
}

} // namespace vistoro
