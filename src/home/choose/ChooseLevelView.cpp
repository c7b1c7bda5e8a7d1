#include "home/choose/ChooseLevelView.h"

#include "content/ResourceSubstitutionManager.h"
#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "core/MusicManager.h"
#include "core/TextTools.h"
#include "core/TipView.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/AllConfigManager.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/MainMapListViewManager.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "engine/anim/Tween.h"
#include "engine/input/Touches.h"
#include "engine/render/Texture.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "home/choose/ChooseLevelConfig.h"
#include "home/choose/ChooseLevelModel.h"
#include "home/maps/MapName.h"
#include "home/maps/MapPicture.h"
#include "modes/MainLevel.h"
#include "modes/MapEntrances.h"
#include "modes/OpenLevel.h"
#include "services/Analytics.h"
#include "widgets/CoinLabelView.h"
#include "widgets/HalfPageAnimation.h"

#include <algorithm>

namespace vistoro {

using Act = Analytics::LevelChooseAct;

namespace {

/// Plays the chosen map in the next one's place. Until its files are here nothing is settled: the player may
/// not want to wait.
void PlayChosenMap(const std::string& next, const std::string& chosen)
{
    const auto settle = [next, chosen] {
        if (chosen != next) {
            MainMapListViewManager::Instance().ExchangeFreeMapPos(next, chosen);
        }
        ChooseLevelModel::Instance().EndOffer(chosen);
        PlayerDataMgr::Instance().SetLastSelectedFreeMapId(chosen);
        EventMgr::Instance().Raise(EventConfigUpdate(ELevelType::Find_It));
    };
    Analytics::SelectContent({ GameType::FindIt, EMainType::Free, chosen });
    if (const auto level = MainLevel::GetMainLevel(chosen, EMainType::Free)) {
        OpenLevel(FinditEntrance(*level), { .opening = settle });
    }
}

} // namespace

void ChooseLevelView::Side::Describe(engine::Type<Side>& type)
{
    type.Field("button", &Side::button);
    type.Field("outBox", &Side::outBox);
    type.Field("mapImage", &Side::mapImage);
    type.Field("mapNameText", &Side::mapNameText);
    type.Field("loading", &Side::loading);
}

void ChooseLevelView::Describe(engine::Type<ChooseLevelView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/ChooseLevelView"));
    type.Field("halfPageAnimation", &ChooseLevelView::halfPageAnimation);
    type.Field("closeButton", &ChooseLevelView::closeButton);
    type.Field("bgCloseButton", &ChooseLevelView::bgCloseButton);
    type.Field("playButton", &ChooseLevelView::playButton);
    type.Field("randomNextButton", &ChooseLevelView::randomNextButton);
    type.Field("left", &ChooseLevelView::left);
    type.Field("right", &ChooseLevelView::right);
    type.Field("choosePicMystery", &ChooseLevelView::choosePicMystery);
    type.Field("notCoinText", &ChooseLevelView::notCoinText);
    type.Field("coinText", &ChooseLevelView::coinText);
    type.Field("coinNumText", &ChooseLevelView::coinNumText);
    type.Field("refreshNextMapNeedCoinText", &ChooseLevelView::refreshNextMapNeedCoinText);
    type.Field("rightEffect", &ChooseLevelView::rightEffect);
    type.Field("playButtonEffect", &ChooseLevelView::playButtonEffect);
    type.Field("guide", &ChooseLevelView::guide);
}

void ChooseLevelView::OnInitView()
{
    halfPageAnimation->Init(this);
    closeButton->onClick.Add({ this, &ChooseLevelView::Back });
    bgCloseButton->onClick.Add({ this, &ChooseLevelView::Back });
    left.button->onClick.Add({ this, &ChooseLevelView::OnLeft });
    right.button->onClick.Add({ this, &ChooseLevelView::OnRight });
    playButton->onClick.Add({ this, &ChooseLevelView::OnPlay });
    randomNextButton->onClick.Add({ this, &ChooseLevelView::OnRandomNext });
}

void ChooseLevelView::OnShow(const ViewDatas& datas)
{
    halfPageAnimation->ShowAnimation();
    SwallowFirstTaps(WhileTapping); // or a second tap on the map's card draws another map, for coins
    EventMgr::Instance().Raise(CoinLabelViewToTop(true));
    leftMapId = datas.Get<std::string>(0);
    thisLevelNum = GameGlobalData::Instance().GetViewIndex(EMainType::Free, leftMapId) + 1;
    chooseLevelViewModel = NativeDataManager::GetNativeData<ChooseLevelViewModel>();
    ChooseLevelModel::Instance().BeginOffer(leftMapId);
    SetPicture(left, leftMapId);
    ShowMapName(left.mapNameText, leftMapId);
    RefreshView();
    Analytics::LevelChoose(thisLevelNum, Act::imp);
    if (!chooseLevelViewModel->mysteryMapId.empty()) {
        guide->TryBegin({ this, &ChooseLevelView::OnGuideStep });
    }
}

void ChooseLevelView::OnClose()
{
    EventMgr::Instance().Raise(CoinLabelViewToTop(false));
}

void ChooseLevelView::Back()
{
    if (!guide->IsRunning()) {
        halfPageAnimation->CloseAnimation();
    }
}

// What is shown.

void ChooseLevelView::SetPicture(Side& side, const std::string& map)
{
    if (std::exchange(side.mapId, map) == map) {
        return;
    }
    side.mapImage->SetTexture(nullptr);
    const auto files = ResourceSubstitutionManager::Instance().GetMapAsset(map);
    side.loading->SetActive(static_cast<bool>(files));
    if (files) {
        files->GetThumbnailAsset({ this, [&side, map](const engine::Ref<engine::Texture>& texture, const std::string&) {
                                      if (side.mapId == map) {
                                          side.mapImage->SetTexture(texture);
                                          side.loading->SetActive(false);
                                      }
                                  } });
    }
}

void ChooseLevelView::Select(bool isRight)
{
    isRightSelected = isRight;
    RefreshView();
}

void ChooseLevelView::RefreshView()
{
    const ChooseLevelViewModel& state = *chooseLevelViewModel;
    left.outBox->SetEnabled(!isRightSelected);
    right.outBox->SetEnabled(isRightSelected);
    const bool costs = isRightSelected && !state.isOpenMysteryMap;
    notCoinText->SetActive(!costs);
    coinText->SetActive(costs);
    revealPrice = GameConfig::GetConfig<ChooseLevelConfig>()->choose_gold_unlock_price;
    engine::LocalizedLabel::Write(coinNumText, [price = revealPrice] { return std::to_string(price); });
    playButton->SetInteractable(!isRightSelected || !state.mysteryMapId.empty());

    choosePicMystery->SetActive(!state.isOpenMysteryMap);
    if (state.isOpenMysteryMap) {
        ShowMapName(right.mapNameText, state.mysteryMapId);
        SetPicture(right, state.mysteryMapId);
    } else {
        engine::LocalizedLabel::Write(right.mapNameText, [] { return ILUtil::Translate("choose_level_option2"); });
    }
    RefreshNextMapButton();
}

void ChooseLevelView::RefreshNextMapButton()
{
    const auto price =
        GameConfig::GetConfig<ChooseLevelConfig>()->GetRefreshNextMapNeedCoin(chooseLevelViewModel->randomCount);
    randomNextButton->GetObject().SetActive(
        chooseLevelViewModel->isOpenMysteryMap && price.has_value() && RemainLevelCount() >= 2);
    redrawPrice = price.value_or(0);
    refreshNextMapNeedCoinText->SetText(std::to_string(redrawPrice));
}

/// Maps that follow, without those at the end that still wait for their day.
int ChooseLevelView::RemainLevelCount() const
{
    const std::vector<std::string>& maps = MainMapListViewManager::Instance().GetFreeViewList();
    const auto config = AllConfigManager::NormalAndPremiumConfige();
    int count = static_cast<int>(maps.size()) - thisLevelNum;
    for (auto map = maps.rbegin(); map != maps.rend() && count > 0; ++map, --count) {
        const LevelData* level = config->GetLevelData(config->GetLevelIndex(*map));
        if (level == nullptr || level->IsUnLock()) {
            break;
        }
    }
    return count;
}

// The mystery.

void ChooseLevelView::ShowRevealed()
{
    RefreshView();
    MusicManager::Instance()->PlayEffectMusic(ESoundType::mystery_revealed);
    right.mapImage->SetAlpha(0);
    engine::FadeTo(right.mapImage, 1, 0.5f);
    for (const engine::Ref<engine::Object>& sparks : { rightEffect, playButtonEffect }) {
        sparks->SetActive(false); // once more from the beginning
        sparks->SetActive(true);
    }
}

void ChooseLevelView::OnRandomNext()
{
    if (right.mapImage->Alpha() < 1) {
        return; // a second tap would pay for another map before the player has seen this one
    }
    switch (ChooseLevelModel::Instance().DrawAgain(leftMapId, redrawPrice)) {
    case ChooseLevelModel::Redraw::Done:
        Analytics::LevelChoose(thisLevelNum, Act::refresh);
        ShowRevealed();
        break;
    case ChooseLevelModel::Redraw::NotEnoughCoins:
        TipUtil::ShowTip(ILUtil::Translate("coin_not_enough"));
        break;
    case ChooseLevelModel::Redraw::NoOtherMap:
        TipUtil::ShowTip(ILUtil::Translate("home.comingSoon"));
        break;
    }
}

void ChooseLevelView::OnPlay()
{
    const ChooseLevelViewModel& state = *chooseLevelViewModel;
    if (!isRightSelected) {
        SelectMap(leftMapId, state.mysteryMapId);
    } else if (state.isOpenMysteryMap) {
        SelectMap(state.mysteryMapId, leftMapId);
    } else if (ChooseLevelModel::Instance().Reveal(revealPrice)) {
        Analytics::LevelChoose(thisLevelNum, Act::unlock);
        ShowRevealed();
    } else {
        TipUtil::ShowTip(ILUtil::Translate("coin_not_enough"));
    }
}

void ChooseLevelView::SelectMap(const std::string& selected, const std::string& other)
{
    if (chooseLevelViewModel->isOpenMysteryMap) {
        ViewMgr::Instance()->ShowView<ChooseTheMapView>(
            { .data = ViewDatas::Of(ChooseTheMapView::Choice { thisLevelNum, leftMapId, selected, other }) });
        return;
    }
    Analytics::LevelChoose(thisLevelNum, Act::enter, 1);
    PlayChosenMap(leftMapId, selected);
    CloseSelf();
}

void ChooseLevelView::OnGuideStep(int step)
{
    if (step == 0) {
        Select(true);
        engine::LocalizedLabel::Write(coinNumText, [] { return ILUtil::Translate("free"); });
    } else if (step == 1) {
        ChooseLevelModel::Instance().Reveal(0);
        ShowRevealed();
    } else { // the tap that ends the lesson also chooses the map that it hits
        const auto leftBox = engine::RectTransform::Of(&left.button->GetObject());
        Select(!leftBox->ContainsScreenPoint(engine::Touches::PointerPosition()));
    }
}

// The last question.

void ChooseTheMapView::Describe(engine::Type<ChooseTheMapView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/ChooseTheMapView"));
    type.Field("noButton", &ChooseTheMapView::noButton);
    type.Field("yesButton", &ChooseTheMapView::yesButton);
    type.Field("mainImage", &ChooseTheMapView::mainImage);
    type.Field("dowText", &ChooseTheMapView::dowText);
}

void ChooseTheMapView::OnInitView()
{
    noButton->onClick.Add({ this, &ChooseTheMapView::CloseSelf });
    yesButton->onClick.Add({ this, &ChooseTheMapView::OnClickYesButton });
}

void ChooseTheMapView::OnShow(const ViewDatas& datas)
{
    choice = datas.Get<Choice>(0);
    engine::LocalizedLabel::Write(dowText, [choice = choice] {
        const auto maps = AllConfigManager::NormalAndPremiumConfige();
        return engine::FormatLoaded(ILUtil::Translate("choose_level_notice_content1"),
            Coloured(maps->GetLevelNameText(choice.selectMapId)), choice.thisLevelNum,
            Coloured(maps->GetLevelNameText(choice.notSelectMapId)));
    });
    if (const auto files = ResourceSubstitutionManager::Instance().GetMapAsset(choice.selectMapId)) {
        ShowMapPicture(mainImage, files);
        files->TryDownLoadAssets(true); // the player is nearly there
    }
}

void ChooseTheMapView::OnClickYesButton()
{
    Analytics::LevelChoose(choice.thisLevelNum, Act::enter, choice.IsSelectLeft() ? 1 : 2);
    PlayChosenMap(choice.orMapId, choice.selectMapId);
    ViewMgr::Instance()->TryCloseView<ChooseLevelView>();
    CloseSelf();
}

} // namespace vistoro
