#pragma once

#include "core/ViewBase.h"
#include "services/analytics/LevelPlace.h"

#include <memory>

namespace engine {
class Image;
class Label;
class Sprite;
} // namespace engine

namespace vistoro {

class CollectionSchedule;
class WhereIsAssetAndCard;
class WonCard;

/// The character was found everywhere, and waves. That counts towards the next card.
class WhereIsSucceedView : public ViewBase {
public:
    static void Describe(engine::Type<WhereIsSucceedView>& type);

    std::string ClassName() const override { return "TobbleSettleView"; }
    std::string ViewName() const override { return "Tobble_settle"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnContinue(); ///< to the next level, whose files may have to come first
    void OnLeave();
    void Back() override;

    void OnShow(const ViewDatas& datas) override; ///< with the pictures of the character, waving
    void OnClose() override;

private:
    engine::Task<> Wave(std::vector<engine::Ref<engine::Sprite>> pictures);
    engine::Task<> GrowProgress(std::string wonCardName);
    engine::Task<> ShowButtons();
    void GoOn(const engine::Action& next); ///< after an ad, if it is time for one
    void OpenNext();
    void Leave(); ///< by its button
    void GoHome();
    LevelPlace NextPlace() const; ///< for analytics

    engine::Ref<engine::Object> buttons;
    engine::Ref<engine::Label> hint; ///< what the pass has won
    engine::Ref<CollectionSchedule> schedule;
    engine::Ref<WonCard> wonCard;
    engine::Ref<engine::Image> person;
    std::shared_ptr<WhereIsAssetAndCard> whereIsAssetAndCard; // the next level
    bool isAdDue = false;
};

} // namespace vistoro
