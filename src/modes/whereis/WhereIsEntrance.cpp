#include "modes/whereis/WhereIsEntrance.h"

#include "content/WhereIsAssetAndCard.h"
#include "modes/whereis/WhereIsLevelAndUI.h"

namespace vistoro {

namespace {

class Entrance : public LevelEntrance {
public:
    explicit Entrance(std::shared_ptr<WhereIsAssetAndCard> level)
        : LevelEntrance({ GameType::WhereIs, EMainType::Free, level->WhereIsAsset->MapId() }),
          level(std::move(level))
    {
    }

    bool IsAvailable() const override { return level->IsAvailable(); }
    float GetProgress() const override { return level->DownLoadProgress(); }
    void Fetch() override
    {
        level->TryDownLoad();
        level->TryMoveFirst();
    }
    std::shared_ptr<LevelAndUIBase> Shell() override
    {
        return std::make_shared<WhereIsLevelAndUI>(level->WhereIsAsset);
    }

private:
    const std::shared_ptr<WhereIsAssetAndCard> level;
};

} // namespace

std::shared_ptr<LevelEntrance> WhereIsEntrance(const std::shared_ptr<WhereIsAssetAndCard>& level)
{
    return std::make_shared<Entrance>(level);
}

} // namespace vistoro
