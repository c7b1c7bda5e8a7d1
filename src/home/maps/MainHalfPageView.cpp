#include "home/maps/MainHalfPageView.h"

#include "core/ILUtil.h"
#include "core/ScreenNamed.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/BeCommonRemoteConfig.h"
#include "data/CoinRemoteConfig.h"
#include "data/GameConfig.h"
#include "data/MapMainLevelData.h"
#include "data/MatchTreasuresData.h"
#include "data/PlayerDataMgr.h"
#include "engine/render/Texture.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Slider.h"
#include "home/maps/MapName.h"
#include "modes/MainLevel.h"
#include "modes/MapEntrances.h"
#include "modes/OpenLevel.h"
#include "services/Analytics.h"
#include "widgets/DiffusionEffect.h"
#include "widgets/HalfPageAnimation.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr float SmallestProgress = 0.045f; // a mode that was begun shows that
constexpr float NoCredit = 0.35f; // alpha

/// `all` may be 0 or less when little is needed.
float ShownProgress(int found, int all)
{
    const float part = static_cast<float>(found) / static_cast<float>(std::max(all, 1));
    return found == 0 ? 0 : std::clamp(part, SmallestProgress, 1.0f);
}

void ShowPasses(const engine::Ref<engine::Label>& label, int count)
{
    engine::LocalizedLabel::Write(
        label, [count] { return engine::FormatLoaded(ILUtil::Translate("bonus_time"), count); });
}

} // namespace

void MainHalfPageView::Mode::Describe(engine::Type<Mode>& type)
{
    type.Field("button", &Mode::button);
    type.Field("slider", &Mode::slider);
    type.Field("count", &Mode::count);
    type.Field("lock", &Mode::lock);
    type.Field("whatOpens", &Mode::whatOpens);
}

void MainHalfPageView::Mode::Lock(const char* neededMode, int passes) const
{
    lock->SetActive(neededMode != nullptr);
    if (neededMode != nullptr) {
        engine::LocalizedLabel::Write(whatOpens, [neededMode, key = passes > 0 ? "mode.again" : "premium_unlock"] {
            return engine::FormatLoaded(ILUtil::Translate(key), ILUtil::Translate(neededMode));
        });
    }
}

void MainHalfPageView::Credit::Describe(engine::Type<Credit>& type)
{
    type.Field("image", &Credit::image);
    type.Field("passCount", &Credit::passCount);
}

void MainHalfPageView::Describe(engine::Type<MainHalfPageView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/MainHalfPageView", true));
    type.Field("halfPageAnimation", &MainHalfPageView::halfPageAnimation);
    type.Field("closeButton", &MainHalfPageView::closeButton);
    type.Field("bgCloseButton", &MainHalfPageView::bgCloseButton);
    type.Field("bgImage", &MainHalfPageView::bgImage);
    type.Field("title", &MainHalfPageView::title);
    type.Field("findit", &MainHalfPageView::findit);
    type.Field("match", &MainHalfPageView::match);
    type.Field("coin", &MainHalfPageView::coin);
    type.Field("classicCredit", &MainHalfPageView::classicCredit);
    type.Field("matchCredit", &MainHalfPageView::matchCredit);
    type.Field("coinButtonOrigin", &MainHalfPageView::coinButtonOrigin);
}

void MainHalfPageView::OnInitView()
{
    halfPageAnimation->Init(this);
    for (const auto& button : { closeButton, bgCloseButton }) {
        button->onClick.Add({ this, &MainHalfPageView::Back });
    }
    findit.button->onClick.Add({ this, &MainHalfPageView::OnClickFindit });
    match.button->onClick.Add({ this, &MainHalfPageView::OnClickMatch });
    coin.button->onClick.Add({ this, &MainHalfPageView::OnClickCoin });
}

void MainHalfPageView::OnShow(const ViewDatas&)
{
    halfPageAnimation->ShowAnimation();
}

void MainHalfPageView::OnClose()
{
    coinButtonOrigin->CloseCoinButtonAnimation();
}

void MainHalfPageView::Back()
{
    halfPageAnimation->CloseAnimation();
}

void MainHalfPageView::SetData(const std::shared_ptr<MainLevel>& level)
{
    mainLevel = level;
    bgImage->SetTexture(nullptr);
    mainLevel->finditMapAsset->GetThumbnailAsset({ this, &MainHalfPageView::ShowPicture });
    RefreshUi();
}

void MainHalfPageView::ShowPicture(const engine::Ref<engine::Texture>& texture, const std::string& assetID)
{
    if (assetID == mainLevel->finditMapAsset->CurrentThumbnailAsset().AssetID()) {
        bgImage->SetTexture(texture);
    }
}

void MainHalfPageView::RefreshUi()
{
    const std::string& map = mainLevel->mapID;
    const PlayerData& player = *PlayerDataMgr::Instance().playerData;
    const int finditPasses = player.GetMapPassCount(ELevelType::Find_It, map);
    const int matchPasses = player.GetMapPassCount(ELevelType::Match, map);
    ShowMapName(title, map);

    const auto record = MapMainLevelData::Of(map);
    const int needed = GameConfig::GetConfig<BeCommonRemoteConfig>()->GetPassCount(
        map, mainLevel->eMainType, record->GetAllItemCount());
    findit.slider->SetValue(ShownProgress(record->FindAllCount(), needed));
    ShowPasses(findit.count, finditPasses);

    match.button->GetObject().SetActive(mainLevel->match != nullptr);
    match.button->SetInteractable(finditPasses > 0);
    match.Lock(finditPasses > 0 ? nullptr : "mode.findit");
    const auto pairs = MatchTreasuresData::Of(map);
    match.slider->SetValue(ShownProgress(pairs->GetAllFindCount(), pairs->GetAllNeedFindCount()));
    ShowPasses(match.count, matchPasses);

    const auto coins = GameConfig::GetConfig<CoinRemoteConfig>();
    const bool hasFindit = classicCredit.Show(player.MainAvailableCount(map), coins->findit_pass_count);
    const bool hasMatch = matchCredit.Show(player.MatchAvailableCount(map), coins->match_pass_count);
    const bool isCoinOpen = hasFindit && hasMatch;
    coin.button->GetObject().SetActive(mainLevel->coin != nullptr);
    coin.Lock(isCoinOpen ? nullptr : hasFindit ? "mode.match" : "mode.findit", hasFindit ? matchPasses : finditPasses);
    if (isCoinOpen) {
        coinButtonOrigin->ShowCoinButtonAnimation();
    } else {
        coinButtonOrigin->CloseCoinButtonAnimation();
    }
}

bool MainHalfPageView::Credit::Show(int left, int needed) const
{
    const bool isEnough = left >= needed;
    image->SetAlpha(isEnough ? 1 : NoCredit);
    passCount->SetEnabled(isEnough);
    passCount->SetText(engine::Format("X{}", left));
    return isEnough;
}

// The ways in.

void MainHalfPageView::Open(const std::shared_ptr<LevelEntrance>& level)
{
    if (level->IsAvailable()) {
        Analytics::SelectContent(level->Place());
    }
    OpenLevel(level, { .opened = { this, &MainHalfPageView::CloseSelf } });
}

void MainHalfPageView::OnClickFindit()
{
    Open(FinditEntrance(*mainLevel));
}

void MainHalfPageView::OnClickMatch()
{
    Open(MatchEntrance(*mainLevel));
}

void MainHalfPageView::OnClickCoin()
{
    if (coin.lock->IsActive()) {
        ViewMgr::Instance()->ShowView(ScreenNamed("CoinRuleView"));
    } else {
        Open(CoinEntrance(*mainLevel));
    }
}

} // namespace vistoro
