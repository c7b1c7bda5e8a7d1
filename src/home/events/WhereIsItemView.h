#pragma once

#include "engine/scene/Component.h"

#include <memory>

namespace engine {
class Button;
class Label;
} // namespace engine

namespace vistoro {

class CollectionSchedule;
class WhereIsAssetAndCard;

/// The entry to the Where-is levels, with the season of cards that they win.
class WhereIsItemView : public engine::Component {
public:
    static void Describe(engine::Type<WhereIsItemView>& type);

    void Show(); ///< prepares the next level
    void Close();

    void OnPlayButtonClick();
    void OnTipButtonClick();

    void OnCreate() override;

private:
    void ThisUpdate();

    engine::Ref<engine::Button> playButton, tipButton;
    engine::Ref<engine::Label> countDownText;
    engine::Ref<CollectionSchedule> schedule;
    std::shared_ptr<WhereIsAssetAndCard> whereIsAssetAndCard; // the next level
};

} // namespace vistoro
