#pragma once

#include "level/LevelPopupView.h"

namespace vistoro {

/// A lesson whose moment comes once. It is owed until it has opened, since the player may leave before its turn.
class OwedLesson {
public:
    OwedLesson(const char* key, LevelPopSort rank, const engine::TypeInfo& view) : key(key), rank(rank), view(&view) { }

    void Owe() const; ///< its moment has come
    void QueueIfOwed() const; ///< in this level

private:
    const char* key; // in the preferences, while it is owed
    LevelPopSort rank;
    const engine::TypeInfo* view;
};

} // namespace vistoro
