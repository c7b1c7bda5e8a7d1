#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

#include <vector>

namespace engine {
class Button;
class CanvasGroup;
class Image;
class Label;
class LocalizedLabel;
class Template;
} // namespace engine

namespace vistoro {

class CoinPrice;
struct StoreProductCategory;

/// A shelf of a store: one prop in packs for money, and singly for coins.
class ProductCategoryView : public engine::Component {
public:
    static void Describe(engine::Type<ProductCategoryView>& type);

    void InitView(const StoreProductCategory& category, bool isHome, engine::Action bought);
    void ShowRefresh(); ///< prices, and how many the player has

private:
    void ExchangeBtnClick();
    void ShowProducts();
    void ShowCount();
    void OnBuySuccessCallback();
    void PlayTextAddAnim();

    engine::Ref<engine::LocalizedLabel> title;
    engine::Ref<engine::Object> grid;
    engine::Ref<engine::Template> cell;
    engine::Ref<engine::Image> exchangeIcon;
    engine::Ref<engine::Button> exchangeBtn;
    engine::Ref<CoinPrice> price;
    engine::Ref<engine::Label> remainText;
    engine::Ref<engine::CanvasGroup> plusOne; ///< rises where one was bought

    const StoreProductCategory* category = nullptr; // stays loaded
    bool isHome = false;
    engine::Action bought;
    float plusOneY = 0; // at rest
};

} // namespace vistoro
