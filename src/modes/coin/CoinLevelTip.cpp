#include "modes/coin/CoinLevelTip.h"

#include "core/ILUtil.h"
#include "core/TextTools.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "modes/coin/CoinLevelView.h"
#include "modes/coin/CountDownView.h"
#include "modes/coin/MapLevelCoin.h"

namespace vistoro {

void CoinLevelTip::Describe(engine::Type<CoinLevelTip>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/CoinLevelTip"));
    type.Field("text", &CoinLevelTip::text);
    type.Operation("Begin", &CoinLevelTip::Begin);
}

void CoinLevelTip::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    const engine::Ref<CoinLevelView> level = CoinLevelView::Running();
    const int all = level ? level->Level().AllCoinAmount() : 0;
    std::string line = Replace(ILUtil::Translate("bonus_star"), "200", std::to_string(all));
    text->SetText(Replace(line, "{0}", Emphasis(CoinLevelView::LevelTime())));
}

void CoinLevelTip::Begin()
{
    if (!PlayAniamtion()) {
        CloseSelf();
        ViewMgr::Instance()->ShowView<CountDownView>();
    }
}

} // namespace vistoro
