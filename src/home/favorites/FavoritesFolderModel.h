#pragma once

#include "core/Singleton.h"

#include <string>
#include <vector>

namespace vistoro {

/// A finished picture in the folder.
struct FavoritesItemData {
    std::string MapId;
    bool IsVipMap = false;
};

/// Which pictures the player has finished. Nothing of the folder is stored: it is the list of
/// passed maps.
class FavoritesFolderModel : public Singleton<FavoritesFolderModel> {
public:
    /// Premium maps first; of each kind, the later maps of its list first.
    static std::vector<FavoritesItemData> GetAllMapFavoritesDataList();
    static bool IsPassMap(const std::string& mapId);

    /// How far a large picture may be zoomed.
    float GetTouchScaleMaxValue() const { return m_maxTouchScaleValue > 1 ? m_maxTouchScaleValue : 2; }
    void SetTouchScaleMaxValue(float value) { m_maxTouchScaleValue = value; }

private:
    float m_maxTouchScaleValue = 2;
};

} // namespace vistoro
