#include "hud/CollectShowBigImageTip.h"

#include "engine/app/App.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "widgets/LevelScreen.h"

namespace vistoro {

namespace {

constexpr double ShownSeconds = 3;

struct Loaded {
    engine::Ref<CollectShowBigImageTip> instance; // goes with its level's screen
};

} // namespace

void CollectShowBigImageTip::Describe(engine::Type<CollectShowBigImageTip>& type)
{
    type.Base<BottomItemTip>();
    type.Field("mainImage", &CollectShowBigImageTip::mainImage);
}

void CollectShowBigImageTip::ShowCollectShowBigImageTipAsync(
    const engine::Ref<engine::Sprite>& sprite, const Entry& entry)
{
    if (const auto& instance = engine::PerRun<Loaded>().instance) {
        instance->CollectShowBigImageTipGame(sprite, entry);
    } else {
        engine::Start(LoadAndShow(sprite, entry));
    }
}

engine::Task<> CollectShowBigImageTip::LoadAndShow(engine::Ref<engine::Sprite> sprite, Entry entry)
{
    const engine::AssetLoad load = engine::Assets::Load<engine::Template>("CollectShowBigImageTip");
    co_await load;
    const engine::Ref<LevelScreen> screen = LevelScreen::Current();
    if (!load.Succeeded() || !screen || !entry) {
        co_return;
    }
    auto& instance = engine::PerRun<Loaded>().instance;
    if (!instance) { // another tap may have been quicker
        instance = engine::Instantiate(load.Get<engine::Template>(), engine::Ref<engine::Object>(&screen->GetObject()))
                       ->GetComponent<CollectShowBigImageTip>();
    }
    instance->CollectShowBigImageTipGame(sprite, entry);
}

void CollectShowBigImageTip::CollectShowBigImageTipGame(const engine::Ref<engine::Sprite>& sprite, const Entry& entry)
{
    if (Open(entry)) {
        mainImage->SetSprite(sprite);
        Rise();
        appearing = StartRoutine(HideTipsByTime(ShownSeconds));
    }
}

} // namespace vistoro
