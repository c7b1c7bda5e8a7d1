#pragma once

#include "hud/PictureLevelView.h"

namespace vistoro {

class AreaProgress;
class ItemComplete;
class MapLevelWhereIs;
struct WhereIsPassEvent;

/// The screen of a Where-is level: the bar shows whom to look for, and the steps which
/// quarters of the picture are done.
class WhereIsLevelView : public PictureLevelView {
public:
    static void Describe(engine::Type<WhereIsLevelView>& type);

    std::string ClassName() const override { return "WhereIsLevelView"; }

    void RefreshItems(const std::string& name, const engine::Vector2& place, engine::Action success, bool) override;
    void SetCompletemapText() override;
    void RefreshDataAtNext() override; ///< the next quarter begins

    void OnShow(const ViewDatas& datas) override;
    bool IsOver() const override;

private:
    MapLevelWhereIs& Level() const;
    void InstanceItems() override;
    const engine::TypeInfo& PauseView() const override;
    std::string Title() const override;
    void ShowMissing();
    void OnPass(const WhereIsPassEvent&);

    engine::Ref<AreaProgress> areaProgress;
    engine::Ref<ItemComplete> _itemComplete;
    int areaCount = 0; // quarters passed
};

} // namespace vistoro
