#include "widgets/FlyCoinAtLevelView.h"

#include "core/EngineExtensions.h"
#include "engine/anim/Tween.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "widgets/AdapterSafeArea.h"
#include "widgets/CoinBar.h"
#include "widgets/LevelScreen.h"

namespace vistoro {

using engine::RectTransform;
using engine::Ref;

namespace {

constexpr float SlideTime = 0.3f; // seconds

Ref<FlyCoinAtLevelView> PanelOf(const Ref<LevelScreen>& screen)
{
    return screen ? screen->GetObject().FindComponent<FlyCoinAtLevelView>(true) : nullptr;
}

} // namespace

void FlyCoinAtLevelView::Describe(engine::Type<FlyCoinAtLevelView>& type)
{
    type.Base<Component>();
    type.Field("levelQuestCoinEndPos", &FlyCoinAtLevelView::levelQuestCoinEndPos);
}

engine::Task<Ref<FlyCoinAtLevelView>> FlyCoinAtLevelView::GetFlyCoinAtLevelViewAsync()
{
    if (!PanelOf(LevelScreen::Current())) {
        const engine::AssetLoad load = engine::Assets::Load<engine::Template>("FlyCoinAtLevelView");
        co_await load;
        // Meanwhile somebody else may have made it, or the level may have ended.
        const Ref<LevelScreen> screen = LevelScreen::Current();
        if (load.Succeeded() && screen && !PanelOf(screen)) {
            engine::Instantiate(load.Get<engine::Template>(), &screen->GetObject());
        }
    }
    co_return PanelOf(LevelScreen::Current());
}

void FlyCoinAtLevelView::ShowAnimation(
    const engine::Vector3& coinStartPos, int startCoinCount, int addCoinCount, engine::Action closeAction)
{
    if (++showCount == 1) {
        levelQuestCoinEndPos->SetCoinText(startCoinCount);
    }
    engine::KillTweens(GetTransform());
    engine::MoveWorld(GetTransform(), ShownPlace(), SlideTime);
    const engine::Action close { this, [this, closeAction] {
                                    OnFlightEnded();
                                    closeAction();
                                } };
    EngineExtensions::StartDelayed(*this, double { SlideTime }, [=, this] {
        levelQuestCoinEndPos->ShowAnimation(coinStartPos, startCoinCount, addCoinCount, close);
    });
}

engine::Vector3 FlyCoinAtLevelView::ShownPlace() const
{
    const Ref<engine::Object> screen = GetObject().Parent();
    const auto safeArea = screen->FindComponent<AdapterBannerSafeArea>();
    const Ref<RectTransform> area = RectTransform::Of(safeArea ? Ref<engine::Object>(&safeArea->GetObject()) : screen);
    const engine::Rect& rect = area->GetRect();
    return area->ToWorld({ rect.Center().x, rect.Top() - screen->GetComponent<LevelScreen>()->CoinCounterPlace() });
}

void FlyCoinAtLevelView::OnFlightEnded()
{
    if (--showCount == 0) {
        engine::KillTweens(GetTransform());
        engine::MoveAnchored(GetTransform(), { 0, 0 }, SlideTime); // out of sight
    }
}

} // namespace vistoro
