#pragma once

#include "core/ViewBase.h"
#include "progression/cards/CollectionCard.h"

#include <map>
#include <string>
#include <vector>

namespace engine {
class Label;
class Template;
} // namespace engine

namespace vistoro {

class CollectionSchedule;

/// The album of the cards that Where-is levels win: the won ones in front, then those to come.
class WhereIsCollectionView : public ViewBase {
public:
    static void Describe(engine::Type<WhereIsCollectionView>& type);

    std::string ClassName() const override { return "CardAtlasView"; }
    std::string ViewName() const override { return "card_atlas"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::MoveFade; }

    void OnTipButtonClick(); ///< a bubble explains the season for a moment

    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;

private:
    void LoadCard();
    void SortCard();
    void ThisUpdate();
    engine::Task<> ShowTip();

    engine::Ref<engine::Object> collectionCardFather;
    engine::Ref<engine::Template> orCollectionCard; ///< a `CollectionCard`
    engine::Ref<CollectionSchedule> collectionSchedule;
    engine::Ref<engine::Label> countDownText, tipText;
    engine::Ref<engine::Object> tipButton, tipBg;

    std::map<std::string, engine::Ref<CollectionCard>> allCollectionCard;
};

} // namespace vistoro
