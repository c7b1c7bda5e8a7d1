#pragma once

#include "data/NativeDataBase.h"
#include "level/LevelAndUIBase.h"

#include <string>

namespace vistoro {

/// How long a map has been played in one mode since it was last passed.
class ModTimeData : public NativeDataBase<ModTimeData> {
public:
    static void Describe(engine::Type<ModTimeData>& type);

    float time = 0; ///< seconds
};

/// The shell of a level that players leave and come back to: it counts how long they have
/// played, over all visits.
class ResumableLevelAndUI : public LevelAndUIBase {
public:
    float LevelTimeCount() const override { return timeData ? timeData->time : 0; }
    void OnPassed() override; ///< the next play starts at 0
    void UnLoadLevel(engine::Action completion, bool hasLoadFailed) override;

protected:
    explicit ResumableLevelAndUI(std::string timeRecord) : timeRecord(std::move(timeRecord)) { }

    void OnOpenComplete() override;

private:
    void UpdateTime();

    std::string timeRecord; // its name
    std::shared_ptr<ModTimeData> timeData; // since the level was first opened in this run
    float sinceSaved = 0; // seconds
};

} // namespace vistoro
