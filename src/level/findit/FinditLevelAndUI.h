#pragma once

#include "content/MapAsset.h"
#include "data/NativeDataBase.h"
#include "level/LevelAndUIBase.h"
#include "level/findit/MapLevelFindIt.h"

namespace vistoro {

/// How long a map has been played since it was last passed.
class FinditModTimeData : public NativeDataBase<FinditModTimeData> {
public:
    static void Describe(engine::Type<FinditModTimeData>& type);

    float time = 0; ///< seconds
};

/// The shell of a map's Find-it level. Nothing is loaded until it is opened.
class FinditLevelAndUI : public InternalLevelAndUIBase<MapLevelFindIt> {
public:
    FinditLevelAndUI(engine::Ref<MapAsset> files, EMainType eMainType);

    float LevelTimeCount() const { return timeData ? timeData->time : 0; } ///< seconds
    void UnLoadLevel(engine::Action completion, bool loadFail) override;

protected:
    std::shared_ptr<::vistoro::MapLevelBase> GetMapLevelBase() override;
    const char* ViewName() const override { return "LevelView"; }
    void OnOpenComplete() override;
    void OnOpenFail() override;

private:
    void UpdateTime();
    void OnPassFinditMod(const struct OnPassFinditModEvent&);

    engine::Ref<MapAsset> files;
    EMainType eMainType;
    std::shared_ptr<FinditModTimeData> timeData; // while the level is open
    float sinceSaved = 0; // seconds
};

} // namespace vistoro
