#include "widgets/ShowItemEffectManager.h"

#include "engine/assets/Assets.h"
#include "engine/scene/Template.h"
#include "widgets/ShowItemEffect_Circle.h"

namespace vistoro {

using engine::AssetLoad;

void ShowItemEffectManager::ShowItemCircle(const engine::Ref<engine::Object>& target)
{
    if (m_showItemCircle) {
        m_showItemCircle->ShowCircle(target);
        return;
    }
    wanted = target;
    if (!isLoading) {
        isLoading = true;
        engine::Assets::Load<engine::Template>(ShowItemEffect_Circle::AssetName).OnEnd([](const AssetLoad& load) {
            Instance().OnLoaded(load);
        });
    }
}

void ShowItemEffectManager::HideItemCircle()
{
    wanted = {};
    if (m_showItemCircle) {
        m_showItemCircle->ResetPos();
    }
}

void ShowItemEffectManager::OnLoaded(const AssetLoad& load)
{
    isLoading = false;
    if (const auto target = std::exchange(wanted, {}); target && load.Succeeded()) {
        m_showItemCircle = engine::Instantiate(load.Get<engine::Template>())->GetComponent<ShowItemEffect_Circle>();
        m_showItemCircle->ShowCircle(target);
    }
}

} // namespace vistoro
