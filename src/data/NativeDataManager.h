#pragma once

#include "data/NativeDataBase.h"

#include <memory>
#include <string>

namespace vistoro {

/// Keeps every record of the run: read from its file when first asked for, in memory
/// from then on, written at once or in a batch every second.
///
///     const auto energy = NativeDataManager::GetNativeData<EnergyData>();
///     energy->count -= 1;
///     energy->Save(true);
class NativeDataManager {
public:
    /// The record of this name; without one it is named after its class. `isNewData`
    /// begins it anew, whatever the file holds. The name becomes a file name, so it may
    /// hold only letters, digits and "._-": an `ArgumentFailure` for any other.
    template <class T> static std::shared_ptr<T> GetNativeData(std::string fileName = {}, bool isNewData = false)
    {
        return std::static_pointer_cast<T>(Get(engine::TypeOf<T>(), std::move(fileName), isNewData));
    }

    static void SaveData(const std::string& fileName);
    static void AddSaveDataList(const std::string& fileName);
    static void SaveWaitingData(); ///< the batch, now

    /// False when there is no such file.
    static bool DeleteData(const std::string& fileName);

    // Resets for developers.
    static void DeleteAllLevelData();
    static void DeleteAllMapAsset();

    static std::string PathOf(const std::string& fileName);
    /// Whether a name from outside may become part of a path.
    static bool IsSafeName(std::string_view name);

private:
    static std::shared_ptr<INativeDataBase> Get(const engine::TypeInfo& type, std::string fileName, bool isNewData);
    static void Init();
};

} // namespace vistoro
