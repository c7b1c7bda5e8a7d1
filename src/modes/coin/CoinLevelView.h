#pragma once

#include "hud/TimedLevelView.h"

namespace vistoro {

class MapLevelCoin;

/// The screen of a coin level. The clock waits for the tutorial and its countdown.
class CoinLevelView : public TimedLevelView {
public:
    static void Describe(engine::Type<CoinLevelView>& type);
    /// That of the running coin level; none without one.
    static engine::Ref<CoinLevelView> Running();

    std::string ClassName() const override { return "CoinLevelView"; }
    MapLevelCoin& Level() const;
    static int LevelTime(); ///< seconds

    void RefreshItems(const std::string& name, const engine::Vector2& place, engine::Action success, bool) override;
    void SetCompletemapText() override;
    /// Pays what was found, and shows it. Nothing when the level has ended already.
    void End();

    void OnShow(const ViewDatas& datas) override;

protected:
    const engine::TypeInfo& ExitView() const override;
    void OnTimeOut() override;
    void OnComplete() override { End(); }
};

} // namespace vistoro
