#pragma once

#include "core/GameTypes.h"

#include <string>

namespace engine {
template <class T> class Type;
}

namespace vistoro {

/// Tells the first play of a map from later ones, for the events of its levels.
class AnalyticsData {
public:
    static void Describe(engine::Type<AnalyticsData>& type);

    GameType type = GameType::None;
    std::string mapID;
    bool isNewMap = true;
    bool hasPassed = false;

    /// What is kept of this map, or a new one. Only Find-it and Match levels are kept.
    static AnalyticsData GetAnalyticsData(GameType type, const std::string& mapID);
    bool GetHasPassed() const;
    void PassMap();
    void SaveData() const;

private:
    std::string Key() const; ///< empty: it isn't kept
};

} // namespace vistoro
