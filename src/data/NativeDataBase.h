#pragma once

#include "engine/types/TypeInfo.h"

#include <string>

namespace engine {
template <class T> class Type;
}

namespace vistoro {

/// The part of `NativeDataBase` that does not depend on the record's class.
class INativeDataBase : public engine::Tracked {
public:
    /// Right after the record was made or loaded.
    virtual void Init() { }
    /// Now, or with the next batch: changes within a second cost one write.
    virtual void Save(bool isPromptly);

    const std::string& FileName() const { return fileName; }
    std::string FilePath() const;
    virtual const engine::TypeInfo& RecordType() const = 0;

private:
    friend class NativeDataManager;
    std::string fileName; // empty for a record that `NativeDataManager` did not make
};

/// Base of the records in which features keep their state: one object, one JSON file
/// under "/NativeData/". Get them from `NativeDataManager` only. What the file does not
/// name has the value that the constructor gives.
template <class T> class NativeDataBase : public INativeDataBase {
public:
    const engine::TypeInfo& RecordType() const final { return engine::TypeOf<T>(); }
};

} // namespace vistoro
