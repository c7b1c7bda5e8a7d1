#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

#include <string>

namespace engine {
class CanvasGroup;
class Label;
class LocalizedLabel;
} // namespace engine

namespace vistoro {

/// Leads from a store to the subscription offer.
class StoreSubscriptionPanel : public engine::Component {
public:
    static void Describe(engine::Type<StoreSubscriptionPanel>& type);

    /// `category`: the store, as analytics calls it.
    void Init(std::string category, engine::Action bought);
    void ShowRefreshTxt(); ///< the remote settings may have changed the daily coins
    void OnSubscribeBtnClick();

private:
    engine::Ref<engine::Label> description;
    std::string category;
    engine::Action bought;
};

/// Sells the end of all ads, and says what that means when asked.
class StoreRemoveAdsPanel : public engine::Component {
public:
    static void Describe(engine::Type<StoreRemoveAdsPanel>& type);

    void Init(engine::Action bought);
    void ShowRefreshTxt(); ///< the remote settings may have changed what is removed
    void OnBuyBtnClick();
    void ExplainButtonClick();

private:
    engine::Ref<engine::Label> price;
    engine::Ref<engine::LocalizedLabel> explanationText;
    engine::Ref<engine::CanvasGroup> explanation;
    engine::Action bought;
};

} // namespace vistoro
