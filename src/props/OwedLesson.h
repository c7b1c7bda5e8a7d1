#pragma once

#include "level/LevelPopupView.h"

namespace vistoro {

/// A lesson whose moment comes once. It is owed until it has opened, if need be in a later visit.
class OwedLesson {
public:
    OwedLesson(const char* key, LevelPopSort rank, const engine::TypeInfo& view) : key(key), rank(rank), view(&view) { }

    void Owe() const; ///< its moment has come
    void QueueIfOwed() const; ///< in this level; at each find, if one likes

private:
    const char* key; // in the preferences, while it is owed
    LevelPopSort rank;
    const engine::TypeInfo* view;
};

} // namespace vistoro
