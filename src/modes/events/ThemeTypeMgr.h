#pragma once

#include "core/Singleton.h"
#include "engine/types/EnumNames.h"

#include <string>
#include <vector>

namespace engine {
template <class T> class Type;
}

namespace vistoro {

/// What a day of events is about. Files carry the numbers, assets the names.
enum class EThemeType { none = 0, exercise, botany, anime, letter, vintage, animal, sweets };

/// What is remembered of the themes from day to day.
struct ThemeType {
    static void Describe(engine::Type<ThemeType>& type);

    EThemeType curDayType = EThemeType::none;
    EThemeType lastDayType = EThemeType::none; ///< ended the round before; avoided once
    std::vector<EThemeType> usedType; ///< in this round
};

/// Draws the theme of each events day. Every theme has its day before any comes again, and the
/// last one of a round doesn't open the next.
class ThemeTypeMgr : public Singleton<ThemeTypeMgr> {
public:
    void Init() override;

    EThemeType CurDayType(); ///< drawn now if there was none yet
    std::string CurDayName() { return engine::EnumName(CurDayType()); }
    void RefreshCurDayType(); ///< a new day
    void KeepCurDayType(EThemeType theme); ///< today's levels were drawn for this one; none: nobody knows

    // For developers.

    void SetCurDayType(EThemeType theme) { record.curDayType = theme; } ///< for this run
    void RefreshGivenType(EThemeType givenType); ///< for the whole day, with other levels

private:
    void Use(EThemeType theme);
    void SaveFile() const;

    ThemeType record;
};

} // namespace vistoro
