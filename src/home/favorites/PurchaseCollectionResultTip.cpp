#include "home/favorites/PurchaseCollectionResultTip.h"

#include "content/GameAssetMgr.h"
#include "core/BgTextLayout.h"
#include "core/EngineExtensions.h"
#include "engine/anim/Tween.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"

namespace vistoro {

using engine::Ref;

namespace {

// Seconds.
constexpr float AppearTime = 0.15f, VanishTime = 0.25f;
constexpr double ReadTime = 1.2;

} // namespace

void PurchaseCollectionResultTip::Describe(engine::Type<PurchaseCollectionResultTip>& type)
{
    type.Base<Component>();
    type.Field("describeText", &PurchaseCollectionResultTip::describeText);
    type.Field("bgTextLayout", &PurchaseCollectionResultTip::bgTextLayout);
    type.Field("canvasGroup", &PurchaseCollectionResultTip::canvasGroup);
    type.Field("loading", &PurchaseCollectionResultTip::loading);
    type.Field("get", &PurchaseCollectionResultTip::get);
    type.Field("fail", &PurchaseCollectionResultTip::fail);
}

void PurchaseCollectionResultTip::ShowPurchaseCollectionResultTip(
    AnimationType kind, std::string text, Ref<engine::Object> parent)
{
    const auto show = [kind, text = std::move(text), parent](const Ref<engine::Template>& source) {
        if (source && parent && parent->IsActiveInTree()) { // else the player has gone on
            engine::Instantiate(source, parent)->GetComponent<PurchaseCollectionResultTip>()->Show(kind, text);
        }
    };
    GameAssetMgr::Instance()->LoadAssetAsync<engine::Template>("PurchaseCollectionResultTip", show);
}

void PurchaseCollectionResultTip::Show(AnimationType kind, const std::string& text)
{
    describeText->SetText(text);
    EngineExtensions::UpdateActive(loading, kind == AnimationType::Loading);
    EngineExtensions::UpdateActive(get, kind == AnimationType::Get);
    EngineExtensions::UpdateActive(fail, kind == AnimationType::Fail);
    bgTextLayout->Refresh();
    canvasGroup->SetAlpha(0.65f);
    engine::FadeTo(canvasGroup, 1, AppearTime);
    if (kind != AnimationType::Loading) {
        EngineExtensions::StartDelayed(*this, ReadTime, { this, &PurchaseCollectionResultTip::Close });
    }
}

void PurchaseCollectionResultTip::Close()
{
    if (std::exchange(isClose, true)) {
        return;
    }
    engine::KillTweens(canvasGroup);
    engine::FadeTo(canvasGroup, 0, VanishTime).OnComplete([tip = Ref<engine::Object>(&GetObject())] {
        engine::Destroy(tip);
    });
}

} // namespace vistoro
