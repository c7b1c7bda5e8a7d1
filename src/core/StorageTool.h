#pragma once

#include "core/SerializeTools.h"

#include <optional>
#include <string>

namespace vistoro {

/// An old store: one file for each name, with the suffix "_RELEASE.data". Nothing
/// is kept there any more; what old versions left behind is cleared away. The
/// files hold JSON and are read as the type that the caller asks for.
class StorageTool {
public:
    static bool FileExtsts(const std::string& name);
    static void SaveFileToLocal(const std::string& name, const std::string& text); ///< without waiting
    static std::optional<std::string> LoadFileFromLocal(const std::string& name);

    // Objects are named after their class.
    template <class T> static void SaveClassToLocal(const T& object)
    {
        SaveFileToLocal(engine::TypeOf<T>().Name(), SerializeTools::JsonObjToString(object));
    }
    /// False, with the object as it was, when there is none or it can't be read.
    template <class T> static bool LoadClassFromLocal(T& object)
    {
        try {
            const auto text = LoadFileFromLocal(engine::TypeOf<T>().Name());
            if (text) {
                object = SerializeTools::JsonStringToObj<T>(*text);
            }
            return text.has_value();
        } catch (...) {
            ReportUnreadable(std::current_exception());
            return false;
        }
    }
    template <class T> static void ClearLocalData() { DeleteLocal(engine::TypeOf<T>().Name()); }
    static void DeleteLocal(const std::string& name);

private:
    static void ReportUnreadable(const std::exception_ptr& failure);
};

} // namespace vistoro
