#include "modes/whereis/WhereIsDescriptionView.h"

#include "core/ILUtil.h"
#include "core/MusicManager.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/async/Task.h"
#include "engine/render/Texture.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "level/LoadingView.h"
#include "modes/whereis/MapLevelWhereIs.h"

namespace vistoro {

void WhereIsDescriptionView::Describe(engine::Type<WhereIsDescriptionView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/WhereIsDescriptionView"));
    type.Field("right", &WhereIsDescriptionView::right);
    type.Field("left", &WhereIsDescriptionView::left);
    type.Field("rightImage", &WhereIsDescriptionView::rightImage);
    type.Field("leftImage", &WhereIsDescriptionView::leftImage);
    type.Field("text", &WhereIsDescriptionView::text);
    type.Field("nameText", &WhereIsDescriptionView::nameText);
    type.Field("alldText", &WhereIsDescriptionView::alldText);
}

void WhereIsDescriptionView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    const auto speech = datas.Get<WhereIsDescription>(0);
    right->SetActive(speech.isRight);
    left->SetActive(!speech.isRight);
    (speech.isRight ? rightImage : leftImage)->SetSprite(speech.portrait);
    nameText->SetText(speech.name);
    text->SetText(ILUtil::Translate(alldText.at(static_cast<std::size_t>(speech.number - 1))));
    StartRoutine(Speak());
}

/// The level's curtain may still hide who speaks.
engine::Task<> WhereIsDescriptionView::Speak()
{
    constexpr double UntilSpeech = 0.2; // seconds
    co_await engine::Seconds(UntilSpeech);
    co_await engine::Until([] { return !ViewMgr::Instance()->IsViewShow<LoadingView>(); });
    MusicManager::Instance()->PlayEffectMusic(ESoundType::speech);
}

} // namespace vistoro
